import { Pressable, StyleSheet, View } from 'react-native';
import { TextLink } from '@/components/buttons/TextLink';
import { FeeCouponTableRow, FeeTableRow } from '@/components/display/feeTableRows';
import { useCurrencyLabel } from '@/components/hooks/useCurrencyLabel';
import { QavText } from '@/components/text/QavText';
import { TitleAndContent } from '@/components/text/TitleAndContent';
import { PAC_FEE_NAME } from '@/foundation/constants/appConstants';
import { ORDER_DETAILS_CARD_KEY, SUB_BODY_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import { showNegativePriceFormat } from '@/foundation/format/formatters';
import { appliedCoupons, type FeeSummaryItem, feeTotal } from '@/orders/fees/priceHelpers';
import type { OrderStepKey } from '@/screens/OrderSteps/orderSteps';
import { siteColors } from '@/styles/appColors';
import type { SummaryBox } from './summarySections';

export function Box({
  step,
  columns,
  link,
  checkHTML,
  onPress,
}: SummaryBox & { onPress: (step: OrderStepKey) => void }) {
  if (step && link) return <TextLink text={link} onPress={() => onPress(step)} />;
  const content = columns.map(({ title, lines }) => (
    <TitleAndContent
      key={title}
      title={title}
      content={lines}
      checkHTML={checkHTML}
      titleStyle={styles.title}
      style={styles.column}
    />
  ));
  return step ? (
    <Pressable role="button" onPress={() => onPress(step)} style={[styles.box, styles.row]}>
      {content}
    </Pressable>
  ) : (
    <View style={[styles.box, styles.row]}>{content}</View>
  );
}

interface FeeBoxProps {
  fees: readonly FeeSummaryItem[];
  title?: string;
  onPress?: () => void;
}

/** The fees of a draft, what its coupons take off, and the total that will be booked. */
export function FeeBox({ fees, title = 'Fees', onPress }: FeeBoxProps) {
  const currencyLabel = useCurrencyLabel();
  const coupons = appliedCoupons(fees);
  return (
    <Pressable
      role={onPress && 'button'}
      tabIndex={onPress ? 0 : -1}
      disabled={!onPress}
      onPress={onPress}
      style={styles.box}
    >
      <QavText type={SUB_BODY_SEMI_BOLD} style={[styles.title, styles.label]}>
        {title}
      </QavText>
      {fees
        .filter(({ name, selectedAmount }) => selectedAmount !== 0 || name === PAC_FEE_NAME)
        .map(({ id, name, selectedAmount }) => (
          <FeeTableRow key={id} title={name} content={selectedAmount} currencyLabel={currencyLabel} />
        ))}
      {coupons.length > 0 && (
        <QavText type={SUB_BODY_SEMI_BOLD} style={[styles.title, styles.label, styles.apart]}>
          COUPONS
        </QavText>
      )}
      {coupons.map(({ fee, coupon, discount }) => (
        <FeeCouponTableRow
          key={`${fee.id} ${coupon.id}`}
          title={coupon.name ?? ''}
          discount={discount}
          currencyLabel={currencyLabel}
        />
      ))}
      <View style={[styles.row, styles.apart]}>
        <QavText type={ORDER_DETAILS_CARD_KEY} style={styles.column}>
          TOTAL FEES (excluding taxes)
        </QavText>
        <QavText type={ORDER_DETAILS_CARD_KEY}>
          {showNegativePriceFormat(feeTotal(fees), currencyLabel)}
        </QavText>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  box: { padding: 12, borderWidth: 1, borderColor: siteColors.lighterGrey, borderRadius: 9 },
  row: { flexDirection: 'row', gap: 8 },
  column: { flex: 1, marginTop: 0 },
  title: { color: siteColors.darkGrey, fontWeight: 'bold' },
  label: { marginBottom: 4 },
  apart: { marginTop: 12 },
});
