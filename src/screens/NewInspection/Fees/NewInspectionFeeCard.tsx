import { Pressable, StyleSheet, View } from 'react-native';
import { AddSvg } from '@/components/icons/AddSvg';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import * as looks from '@/foundation/constants/componentTypes';
import { showNegativePriceFormat } from '@/foundation/format/formatters';
import { type FeeSummaryItem, getSelectedPrice } from '@/orders/fees/priceHelpers';
import { FeeName } from '@/screens/OrderSteps/Fees/feeCards';
import { stepStyles } from '@/screens/shared/stepStyles';
import { siteColors } from '@/styles/appColors';

interface FeeCardProps {
  fee: FeeSummaryItem;
  currencyLabel: string;
  packageFeeApplied: boolean;
  onPress: (id: string) => void;
}

/** Blue for a fee on the order, green when the package sets its price. */
export function NewInspectionFeeCard({ fee, currencyLabel, packageFeeApplied, onPress }: FeeCardProps) {
  const price = getSelectedPrice(fee);
  const isOnOrder = price !== 0;
  const isOfPackage = packageFeeApplied && Number(fee.packageAmount) > 0;
  return (
    <Pressable
      role="button"
      onPress={() => onPress(fee.id)}
      style={[stepStyles.card, isOnOrder && styles.blue, isOfPackage && styles.green]}
    >
      <View style={styles.lines}>
        <FeeName name={fee.name} type={looks.ORDER_DETAILS_CARD_KEY} />
        {isOnOrder ? (
          <View style={styles.row}>
            <QavText type={looks.ORDER_DETAILS_CARD_VALUE} selectable={false}>
              {showNegativePriceFormat(price, currencyLabel)}
            </QavText>
            {isOfPackage && (
              <QavText type={looks.BODY_SEMI_BOLD} selectable={false} style={[styles.chip, styles.badge]}>
                Package
              </QavText>
            )}
          </View>
        ) : (
          <View style={[styles.row, styles.chip]}>
            <AddSvg width={16} height={16} fill={siteColors.darkBlue} />
            <QavText type={looks.BODY_SEMI_BOLD} selectable={false} style={styles.add}>
              Add Fee
            </QavText>
          </View>
        )}
      </View>
      {isOnOrder && (
        <Icon name="MaterialIcons/check-box" color={isOfPackage ? siteColors.green900 : siteColors.blue500} />
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  blue: { borderColor: siteColors.mediumBlue, backgroundColor: siteColors.veryLightBlue },
  green: { borderColor: siteColors.mediumGreen, backgroundColor: siteColors.green50 },
  lines: { flex: 1, gap: 4 },
  row: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-start', gap: 6 },
  chip: { paddingVertical: 2, paddingHorizontal: 8, borderRadius: 5, backgroundColor: siteColors.blue100 },
  badge: { color: siteColors.green900, backgroundColor: siteColors.green100 },
  add: { color: siteColors.darkBlue },
});
