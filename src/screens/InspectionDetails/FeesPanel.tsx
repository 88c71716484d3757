import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { FeeCouponTableRow, FeeTableRow } from '@/components/display/feeTableRows';
import { QavText } from '@/components/text/QavText';
import { ORDER_DETAILS_CARD_KEY } from '@/foundation/constants/componentTypes';
import { FEES } from '@/foundation/constants/stepKeys';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import { getFeesWithCoupon } from '@/orders/fees/getFeesWithCoupon';
import { taxRowsOf } from '@/orders/fees/orderTaxes';
import { appliedCoupons } from '@/orders/fees/priceHelpers';
import { siteColors } from '@/styles/appColors';
import { Card, PressArea } from './Card';

interface FeesPanelProps {
  inspectionDetail: Pick<
    InspectionDetail,
    'orderFees' | 'orderCoupons' | 'grandTotal' | 'hasTax' | 'orderTaxesDetails'
  >;
  countryCurrencyLabel?: string;
  /** Edits the fees. */
  onBoxClick?: (step: typeof FEES) => void;
}

/** An order's fees, what coupons take off, its taxes and the total. */
export const FeesPanel = memo(function FeesPanel({
  inspectionDetail,
  countryCurrencyLabel = '$',
  onBoxClick,
}: FeesPanelProps) {
  const fees = getFeesWithCoupon(inspectionDetail);
  const onPress = onBoxClick && (() => onBoxClick(FEES));
  const amounts = (
    <>
      {fees.map(({ id, feeId, name, selectedAmount }, index) => (
        <FeeTableRow
          // biome-ignore lint/suspicious/noArrayIndexKey: fees that the phone does not know are alike
          key={`${id || feeId} ${index}`}
          title={name}
          content={selectedAmount}
          currencyLabel={countryCurrencyLabel}
        />
      ))}
      {appliedCoupons(fees).map(({ fee, coupon, discount }) => (
        <FeeCouponTableRow
          key={`${fee.feeId} ${coupon.id}`}
          title={coupon.name ?? ''}
          discount={discount}
          currencyLabel={countryCurrencyLabel}
        />
      ))}
      {taxRowsOf(inspectionDetail).map(({ id, title, amount }) => (
        <FeeTableRow key={id} title={title} content={amount} currencyLabel={countryCurrencyLabel} />
      ))}
      <View style={styles.total}>
        <QavText type={ORDER_DETAILS_CARD_KEY}>Total Fees</QavText>
        <QavText type={ORDER_DETAILS_CARD_KEY}>
          {countryCurrencyLabel + (inspectionDetail.grandTotal || 0).toFixed(2)}
        </QavText>
      </View>
    </>
  );
  return fees.length > 0 ? (
    <Card title="Fees" onPress={onPress}>
      {amounts}
    </Card>
  ) : (
    <PressArea isButton={Boolean(onPress)} onPress={onPress}>
      {amounts}
    </PressArea>
  );
});

const styles = StyleSheet.create({
  total: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    marginTop: 8,
    paddingTop: 12,
    borderTopWidth: 1,
    borderTopColor: siteColors.lighterGrey,
  },
});
