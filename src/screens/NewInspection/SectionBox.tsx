import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { FeeCouponTableRow, FeeTableRow } from '@/components/display/feeTableRows';
import { useCurrencyLabel } from '@/components/hooks/useCurrencyLabel';
import { AddSvg } from '@/components/icons/AddSvg';
import { Icon } from '@/components/icons/Icon';
import { GreyLabel } from '@/components/text/GreyLabel';
import { QavText } from '@/components/text/QavText';
import { PAC_FEE_NAME } from '@/foundation/constants/appConstants';
import { ORDER_DETAILS_CARD_KEY, ORDER_DETAILS_CARD_VALUE } from '@/foundation/constants/componentTypes';
import { showNegativePriceFormat } from '@/foundation/format/formatters';
import { appliedCoupons, type FeeSummaryItem, feeTotal } from '@/orders/fees/priceHelpers';
import { NOTHING } from '@/screens/OrderSteps/Property/PropertyInfoSecondaryView';
import { stepStyles } from '@/screens/shared/stepStyles';
import { siteColors } from '@/styles/appColors';

interface SectionBoxProps {
  title: string;
  isEmpty: boolean;
  onPress: () => void;
  children: ReactNode;
}

/** What a section holds so far; a tap opens its editor. */
export const SectionBox = ({ title, isEmpty, onPress, children }: SectionBoxProps) => (
  <Pressable
    role="button"
    onPress={onPress}
    style={({ pressed }) => [stepStyles.card, styles.box, pressed && styles.pressed]}
  >
    <View style={styles.fill}>
      <QavText type={ORDER_DETAILS_CARD_KEY} selectable={false}>
        {title}
      </QavText>
      {children}
    </View>
    {isEmpty ? (
      <AddSvg fill={siteColors.blue500} />
    ) : (
      <Icon name="MaterialIcons/navigate-next" color={siteColors.darkerGrey} />
    )}
  </Pressable>
);

export const LabelValueRow = ({ label, value }: { label?: string; value?: string | null }) => (
  <View style={styles.row}>
    {value && label ? <GreyLabel text={label} /> : null}
    <QavText type={ORDER_DETAILS_CARD_VALUE} selectable={false} numberOflines={1} style={styles.fill}>
      {value || NOTHING}
    </QavText>
  </View>
);

export function FeeRows({ fees }: { fees: readonly FeeSummaryItem[] }) {
  const currencyLabel = useCurrencyLabel();
  return (
    <>
      {fees
        .filter(({ name, selectedAmount }) => selectedAmount !== 0 || name === PAC_FEE_NAME)
        .map(({ id, name, selectedAmount }) => (
          <FeeTableRow key={id} title={name} content={selectedAmount} currencyLabel={currencyLabel} />
        ))}
      {appliedCoupons(fees).map(({ fee, coupon, discount }) => (
        <FeeCouponTableRow
          key={`${fee.id} ${coupon.id}`}
          title={coupon.name ?? ''}
          discount={discount}
          currencyLabel={currencyLabel}
        />
      ))}
      <View style={styles.row}>
        <QavText type={ORDER_DETAILS_CARD_KEY} selectable={false} style={styles.fill}>
          TOTAL FEES
        </QavText>
        <QavText type={ORDER_DETAILS_CARD_KEY} selectable={false}>
          {showNegativePriceFormat(feeTotal(fees), currencyLabel)}
        </QavText>
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  box: { gap: 8, backgroundColor: siteColors.white },
  pressed: { backgroundColor: siteColors.lighterBlue },
  fill: { flex: 1 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, paddingTop: 6 },
});
