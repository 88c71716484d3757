import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { View } from 'react-native';
import { FooterButton } from '@/components/buttons/FooterButton';
import { useCurrencyLabel } from '@/components/hooks/useCurrencyLabel';
import { QavText } from '@/components/text/QavText';
import { TITLE } from '@/foundation/constants/componentTypes';
import { ANCILLARY_SUMMARY } from '@/foundation/constants/routeNames';
import { moveTo, type Navigation } from '@/navigation/moves';
import { type FeeSummaryItem, feeTotal } from '@/orders/fees/priceHelpers';
import { AddEditFee } from '@/screens/OrderSteps/Fees/AddEditFee';
import { FeeCard } from '@/screens/OrderSteps/Fees/feeCards';
import { type FeeSheet, FeeSheets } from '@/screens/OrderSteps/Fees/feeSheets';
import { stepStyles } from '@/screens/shared/stepStyles';
import { Subtitle } from '@/screens/shared/summaryParts';
import { createAncillary } from '@/store/orders/drafts/draftSlices';
import { useAppDispatch, useCreateAncillary } from '@/store/selectors';

/** The price step of an ancillary service: a single fee, named after the service. */
export function AncillaryFee() {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const currencyLabel = useCurrencyLabel();
  const { service: name = '' } = useCreateAncillary().ANCILLARY_SERVICE;
  const [fees, setFees] = useState<FeeSummaryItem[]>([
    { id: 'id', feeId: 0, name, selectedAmount: 0, coupons: [] },
  ]);
  const [sheet, setSheet] = useState<FeeSheet>();
  const finish = () => {
    dispatch(createAncillary({ ancillaryStep: 'ANCILLARY_FEE', data: fees }));
    moveTo(navigation, ANCILLARY_SUMMARY);
  };
  return (
    <View style={stepStyles.page}>
      <View style={stepStyles.content}>
        <QavText role="heading" type={TITLE}>
          Fees
        </QavText>
        <Subtitle text="Applicable fees" />
        {fees.map((fee) => (
          <FeeCard
            key={fee.id}
            fee={fee}
            currencyLabel={currencyLabel}
            onPress={(feeId) => setSheet({ feeId })}
          />
        ))}
      </View>
      <FooterButton label="Next" action={finish} totalFee={feeTotal(fees)} currencyLabel={currencyLabel} />
      <FeeSheets
        {...{ sheet, setSheet, fees, setFees, currencyLabel }}
        renderEditor={(editor) => <AddEditFee {...editor} isPriceOnly currencyLabel={currencyLabel} />}
      />
    </View>
  );
}
