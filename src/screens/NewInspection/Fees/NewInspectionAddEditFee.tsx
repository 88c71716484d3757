import { useState } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { WideButton } from '@/components/buttons/WideButton';
import { LabelledInputText } from '@/components/inputs/LabelledInputText';
import { NOT_APPLICABLE_STRING } from '@/foundation/constants/texts';
import { showNegativePriceFormat } from '@/foundation/format/formatters';
import { ChoiceRow } from '@/screens/OrderSteps/ChoiceRow';
import { FeeSheetPage } from '@/screens/OrderSteps/Fees/FeeSheetPage';
import { couponValueText, type FeeEditorProps, useFeeEditor } from '@/screens/OrderSteps/Fees/useFeeEditor';
import { siteColors } from '@/styles/appColors';
import { Group } from '../Group';

/** Sets the price of one fee and chooses its coupons. */
export function NewInspectionAddEditFee({
  currencyLabel,
  ...props
}: FeeEditorProps & { currencyLabel: string }) {
  const editor = useFeeEditor(props, '');
  const [appliedKind, setAppliedKind] = useState<string>();
  return (
    <FeeSheetPage
      title={props.fee.name}
      onClose={props.onCancel}
      footer={
        <View style={styles.buttons}>
          {editor.isOnOrder && (
            <WideButton
              text="Remove Fee"
              onPress={editor.remove}
              buttonStyle={styles.remove}
              labelStyle={styles.removeLabel}
            />
          )}
          <WideButton
            text={editor.isOnOrder ? 'Update' : 'Add Fee'}
            disabled={!editor.canConfirm}
            onPress={editor.confirm}
          />
        </View>
      }
    >
      <LabelledInputText
        label={props.fee.name || 'Fee'}
        text={editor.text && currencyLabel + editor.text}
        placeholder={`${currencyLabel}0.00`}
        // the numeric keyboard of iOS has no minus
        keyboardType={Platform.OS === 'android' ? 'numeric' : 'numbers-and-punctuation'}
        onChangeText={(typed) => {
          editor.type(typed.replace(currencyLabel, ''));
          setAppliedKind(undefined);
        }}
      />
      {editor.suggestions.length > 0 && (
        <Group title="Calculated Fees">
          {editor.suggestions.map((suggestion) => (
            <ChoiceRow
              key={suggestion.kind}
              title={suggestion.label}
              value={showNegativePriceFormat(suggestion.amount, currencyLabel)}
              isChosen={suggestion.kind === appliedKind}
              onPress={() => {
                editor.apply(suggestion);
                setAppliedKind(suggestion.kind);
              }}
            />
          ))}
        </Group>
      )}
      {editor.coupons.length > 0 && (
        <Group title="Coupons">
          {editor.coupons.map((coupon) => (
            <ChoiceRow
              key={coupon.id}
              role="checkbox"
              title={coupon.name || NOT_APPLICABLE_STRING}
              value={couponValueText(coupon, currencyLabel)}
              isChosen={coupon.applied}
              onPress={() => editor.toggle(coupon.id)}
            />
          ))}
        </Group>
      )}
    </FeeSheetPage>
  );
}

const styles = StyleSheet.create({
  buttons: { flex: 1, gap: 8 },
  remove: { backgroundColor: siteColors.lighterRed },
  removeLabel: { color: siteColors.darkRed },
});
