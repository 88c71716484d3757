import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { FooterButton } from '@/components/buttons/FooterButton';
import { TextLink } from '@/components/buttons/TextLink';
import { BlankComponent } from '@/components/display/BlankComponent';
import { SpokenBox } from '@/components/display/SpokenBox';
import { useCurrencyLabel } from '@/components/hooks/useCurrencyLabel';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import * as looks from '@/foundation/constants/componentTypes';
import { getPrice } from '@/orders/fees/priceHelpers';
import { siteColors } from '@/styles/appColors';
import { stepStyles } from '../../shared/stepStyles';
import type { OrderStepProps } from '../useOrderStep';
import { AddEditFee } from './AddEditFee';
import { AppliedCoupons, FeeCard, PackagePricingCard } from './feeCards';
import { type FeeSheet, FeeSheets } from './feeSheets';
import { useFeeList } from './useFeeList';

export const FEES_OFFLINE =
  'Fees cannot be set while offline. You can continue booking and set fees when you’re back online.';

const NOT_LOADED = 'The fees could not be loaded. If you continue, they stay as they are.';

export const FeesNotLoaded = ({ onRetry }: { onRetry: () => void }) => (
  <SpokenBox message={NOT_LOADED}>
    <QavText type={looks.ORDER_DETAILS_CARD_VALUE} style={styles.failure}>
      {NOT_LOADED}
    </QavText>
    <TextLink text="Try again" onPress={onRetry} />
  </SpokenBox>
);

/** The step that sets the fees of an order. */
export function Fee(props: OrderStepProps) {
  const list = useFeeList(props);
  const currencyLabel = useCurrencyLabel();
  const [sheet, setSheet] = useState<FeeSheet>();
  const { fees, packagePricing } = list;
  const priced = fees.filter((fee) => getPrice(fee) !== 0);
  if (list.isHidden) return <BlankComponent />;

  return (
    <View style={stepStyles.page}>
      <ScrollView contentContainerStyle={stepStyles.content}>
        {packagePricing && <PackagePricingCard {...packagePricing} currencyLabel={currencyLabel} />}
        <QavText role="heading" type={looks.TITLE}>
          Fees
        </QavText>
        <View>
          <QavText role="heading" type={looks.SUB_TITLE_SEMI_BOLD}>
            Applicable fees
          </QavText>
          <QavText type={looks.LABEL_REGULAR_ITALIC}>Fees and coupons based on your settings</QavText>
        </View>
        {list.isLoading && <BlankComponent />}
        {list.hasFailed && <FeesNotLoaded onRetry={list.retry} />}
        <View style={stepStyles.cards}>
          {priced.map((fee) => (
            <FeeCard
              key={fee.id}
              fee={fee}
              currencyLabel={currencyLabel}
              onPress={(feeId) => setSheet({ feeId })}
            />
          ))}
          {priced.length < fees.length && (
            <TextLink
              text=" Add additional fee"
              icon={<Icon name="MaterialIcons/add-circle-outline" color={siteColors.blue500} />}
              onPress={() => setSheet({ isAdding: true })}
            />
          )}
        </View>
        <AppliedCoupons fees={fees} currencyLabel={currencyLabel} onPress={setSheet} />
      </ScrollView>
      <FooterButton
        label={list.isEdit ? 'Done' : 'Next'}
        disabled={list.isLoading}
        action={list.finish}
        totalFee={list.isLoading ? undefined : list.total}
        currencyLabel={currencyLabel}
        offlineMessage={FEES_OFFLINE}
      />
      <FeeSheets
        sheet={sheet}
        setSheet={setSheet}
        fees={fees}
        setFees={list.setFees}
        currencyLabel={currencyLabel}
        renderEditor={(editor) => <AddEditFee {...editor} currencyLabel={currencyLabel} />}
      />
    </View>
  );
}

const styles = StyleSheet.create({ failure: { color: siteColors.darkRed } });
