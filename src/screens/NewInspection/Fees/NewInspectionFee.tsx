import { useState } from 'react';
import { View } from 'react-native';
import { TextLink } from '@/components/buttons/TextLink';
import { BlankComponent } from '@/components/display/BlankComponent';
import { useCurrencyLabel } from '@/components/hooks/useCurrencyLabel';
import { AddSvg } from '@/components/icons/AddSvg';
import { getPrice } from '@/orders/fees/priceHelpers';
import { FEES_OFFLINE, FeesNotLoaded } from '@/screens/OrderSteps/Fees/Fee';
import { AppliedCoupons, PackagePricingCard } from '@/screens/OrderSteps/Fees/feeCards';
import { type FeeSheet, FeeSheets } from '@/screens/OrderSteps/Fees/feeSheets';
import { useFeeList } from '@/screens/OrderSteps/Fees/useFeeList';
import type { OrderStepProps } from '@/screens/OrderSteps/useOrderStep';
import { StepPage } from '@/screens/shared/StepPage';
import { stepStyles } from '@/screens/shared/stepStyles';
import { siteColors } from '@/styles/appColors';
import { NewInspectionAddEditFee } from './NewInspectionAddEditFee';
import { NewInspectionFeeCard } from './NewInspectionFeeCard';

/** The section that sets the fees of an order. */
export function NewInspectionFee(props: OrderStepProps) {
  const list = useFeeList(props);
  const currencyLabel = useCurrencyLabel();
  const [sheet, setSheet] = useState<FeeSheet>();
  const { fees, packagePricing, isEdit } = list;
  const priced = fees.filter((fee) => getPrice(fee) !== 0);
  return (
    <StepPage
      title="Fees"
      above={
        packagePricing &&
        !packagePricing.isApplied && (
          <PackagePricingCard {...packagePricing} currencyLabel={currencyLabel} isPlain />
        )
      }
      isEdit={isEdit}
      canFinish={!list.isLoading}
      offlineMessage={FEES_OFFLINE}
      onFinish={list.finish}
    >
      {list.isLoading && <BlankComponent />}
      {list.hasFailed && <FeesNotLoaded onRetry={list.retry} />}
      <View style={stepStyles.cards}>
        {(isEdit ? fees : priced).map((fee) => (
          <NewInspectionFeeCard
            key={fee.id}
            fee={fee}
            currencyLabel={currencyLabel}
            packageFeeApplied={Boolean(packagePricing?.isApplied)}
            onPress={(feeId) => setSheet({ feeId })}
          />
        ))}
        {priced.length < fees.length && (
          <TextLink
            text=" Add Fee"
            icon={<AddSvg fill={siteColors.blue500} />}
            onPress={() => setSheet({ isAdding: true })}
          />
        )}
      </View>
      <AppliedCoupons fees={fees} currencyLabel={currencyLabel} onPress={setSheet} />
      <FeeSheets
        sheet={sheet}
        setSheet={setSheet}
        fees={fees}
        setFees={list.setFees}
        currencyLabel={currencyLabel}
        renderEditor={(editor) => <NewInspectionAddEditFee {...editor} currencyLabel={currencyLabel} />}
      />
    </StepPage>
  );
}
