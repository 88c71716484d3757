import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { GreyLabel } from '@/components/text/GreyLabel';
import { QavText } from '@/components/text/QavText';
import { PAC_FEE_NAME } from '@/foundation/constants/appConstants';
import { ORDER_DETAILS_CARD_VALUE } from '@/foundation/constants/componentTypes';
import { showNegativePriceFormat } from '@/foundation/format/formatters';
import { siteColors } from '@/styles/appColors';
import { PayAtCloseLabel } from './PayAtCloseLabel';

export const isPayAtCloseFee = (title: string) => title.toLowerCase() === PAC_FEE_NAME.toLowerCase();

interface RowProps {
  label: string;
  amount: string;
  badge: ReactNode;
}

const Row = ({ label, amount, badge }: RowProps) => (
  <View style={styles.row}>
    <GreyLabel text={label} />
    {badge}
    <QavText type={ORDER_DETAILS_CARD_VALUE} style={styles.amount}>
      {amount}
    </QavText>
  </View>
);

interface FeeTableRowProps {
  title: string;
  content: number | string;
  currencyLabel?: string;
}

/** A fee or a tax in a list of amounts. */
export const FeeTableRow = ({ title, content, currencyLabel = '$' }: FeeTableRowProps) => (
  <Row
    label={title}
    amount={showNegativePriceFormat(content, currencyLabel)}
    badge={isPayAtCloseFee(title) && <PayAtCloseLabel />}
  />
);

interface FeeCouponTableRowProps {
  /** The coupon's name. */
  title: string;
  /** The money that it takes off. */
  discount: number;
  currencyLabel?: string;
}

/** A percentage off a negative fee adds to the total. */
export const discountText = (discount: number, currencyLabel: string): string =>
  `${discount < 0 ? '+' : '-'}${currencyLabel}${Math.abs(discount).toFixed(2)}`;

/** What a coupon takes off. */
export const FeeCouponTableRow = ({ title, discount, currencyLabel = '$' }: FeeCouponTableRowProps) => (
  <Row
    label={`Coupon  (${title})`}
    amount={discountText(discount, currencyLabel)}
    badge={
      isPayAtCloseFee(title) && (
        <Icon name="MaterialIcons/local-atm" size={20} color={siteColors.mediumGreen} />
      )
    }
  />
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 6, paddingVertical: 5 },
  amount: { flexGrow: 1, marginLeft: 8, textAlign: 'right' },
});
