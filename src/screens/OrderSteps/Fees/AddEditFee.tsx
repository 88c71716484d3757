import { useEffect, useState } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { CheckBox } from '@/components/inputs/CheckBox';
import { inputStyles, useFieldFocus } from '@/components/inputs/inputStyles';
import { QavInput } from '@/components/inputs/QavInput';
import { QavText } from '@/components/text/QavText';
import { CALCULATED_FEE, SUM_FEE } from '@/foundation/constants/appConstants';
import * as looks from '@/foundation/constants/componentTypes';
import { NOT_APPLICABLE_STRING } from '@/foundation/constants/texts';
import { showNegativePriceFormat } from '@/foundation/format/formatters';
import { siteColors } from '@/styles/appColors';
import { FeeSheetPage, SheetButton } from './FeeSheetPage';
import { ApplyButton } from './feeCards';
import { couponValueText, type FeeEditorProps, type Suggestion, useFeeEditor } from './useFeeEditor';

const APPLIED_SHOWN_MS = 2000;

const markers: Record<string, string> = {
  [SUM_FEE]: siteColors.darkYellow,
  [CALCULATED_FEE]: siteColors.mediumBlue,
};

interface AddEditFeeProps extends FeeEditorProps {
  currencyLabel: string;
  /** For a fee that has no suggestions and no coupons, and can't be removed. */
  isPriceOnly?: boolean;
}

/** Sets the price of one fee and chooses its coupons. */
export function AddEditFee({ currencyLabel, isPriceOnly, ...props }: AddEditFeeProps) {
  const editor = useFeeEditor(props);
  const focus = useFieldFocus();
  const [applied, setApplied] = useState<Suggestion>();
  useEffect(() => {
    if (!applied) return;
    const timer = setTimeout(() => setApplied(undefined), APPLIED_SHOWN_MS);
    return () => clearTimeout(timer);
  }, [applied]);
  const label = `Price(${currencyLabel})`;

  return (
    <FeeSheetPage
      title={props.fee.name}
      onClose={props.onCancel}
      footer={
        <>
          {editor.isOnOrder && !isPriceOnly && (
            <SheetButton type={looks.LINK} text="Remove Fee" onPress={editor.remove} />
          )}
          <SheetButton
            type={looks.SOLID}
            text={editor.isOnOrder || isPriceOnly ? 'UPDATE' : 'ADD FEE'}
            disabled={!editor.canConfirm}
            onPress={editor.confirm}
          />
        </>
      }
    >
      <View style={[inputStyles.box, styles.price, focus.boxStyle]}>
        <QavText type={looks.ORDER_DETAILS_CARD_KEY}>{label}</QavText>
        <View style={styles.row}>
          <QavText style={inputStyles.value}>{currencyLabel}</QavText>
          <QavInput
            aria-label={label}
            value={editor.text}
            onChangeText={editor.type}
            onFocus={focus.onFocus}
            onBlur={() => {
              focus.onBlur();
              editor.endEditing();
            }}
            // the numeric keyboard of iOS has no minus
            keyboardType={Platform.OS === 'android' ? 'numeric' : 'numbers-and-punctuation'}
            returnKeyType="done"
            selectTextOnFocus
            style={[inputStyles.bare, inputStyles.value, styles.wide]}
          />
        </View>
      </View>
      {!isPriceOnly && (
        <>
          <View style={styles.divider} />
          {editor.suggestions.length > 0 && <Heading text="CALCULATED FEES" />}
          {editor.suggestions.map((suggestion) => (
            <View key={suggestion.kind} style={styles.row}>
              <View
                style={[
                  styles.marker,
                  { backgroundColor: markers[suggestion.kind] ?? siteColors.lighterGrey },
                ]}
              />
              <View style={styles.wide}>
                <QavText type={looks.BODY_REGULAR}>{suggestion.label}</QavText>
                <QavText type={looks.ORDER_DETAILS_CARD_KEY}>
                  {showNegativePriceFormat(suggestion.amount, currencyLabel)}
                </QavText>
              </View>
              <ApplyButton
                what={suggestion.label}
                isApplied={applied?.kind === suggestion.kind}
                onPress={() => {
                  editor.apply(suggestion);
                  setApplied(suggestion);
                }}
              />
            </View>
          ))}
          <Heading text="COUPONS" />
          <View>
            {editor.coupons.map((coupon) => (
              <View key={coupon.id} style={styles.row}>
                <CheckBox
                  label={coupon.name || NOT_APPLICABLE_STRING}
                  isChecked={coupon.applied}
                  onChange={() => editor.toggle(coupon.id)}
                />
                <QavText type={looks.ORDER_DETAILS_CARD_VALUE} style={styles.wide}>
                  {coupon.name || NOT_APPLICABLE_STRING}
                </QavText>
                <QavText type={looks.ORDER_DETAILS_CARD_KEY}>
                  {couponValueText(coupon, currencyLabel)}
                </QavText>
              </View>
            ))}
          </View>
        </>
      )}
    </FeeSheetPage>
  );
}

const Heading = ({ text }: { text: string }) => (
  <QavText role="heading" type={looks.LABEL_BODY}>
    {text}
  </QavText>
);

const styles = StyleSheet.create({
  price: { paddingVertical: 8, paddingHorizontal: 12 },
  row: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  wide: { flex: 1, minWidth: 0 },
  divider: { height: 1, backgroundColor: siteColors.lighterGrey },
  marker: { width: 12, height: 12, marginRight: 6, borderRadius: 2 },
});
