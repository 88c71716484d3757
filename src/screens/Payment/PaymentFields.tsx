import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { TextLink } from '@/components/buttons/TextLink';
import { Icon } from '@/components/icons/Icon';
import { DatePicker } from '@/components/inputs/DatePicker';
import { LabelledField } from '@/components/inputs/LabelledField';
import { LabelledInputText } from '@/components/inputs/LabelledInputText';
import { SlideUpModal } from '@/components/overlays/SlideUpModal';
import { LONG_DATE_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs, type Moment } from '@/foundation/format/dates';
import { centsText, readAmount, toCents, typedAmount } from '@/orders/documents/amounts';
import type { PaymentSheet } from './usePaymentSheet';

/** Amount, date and notes. `totalDue` is in cents. */
export function PaymentFields({ sheet, totalDue = 0 }: { sheet: PaymentSheet; totalDue?: number }) {
  const { input, isLocked, change } = sheet;
  const [picked, setPicked] = useState<Moment>();
  const offersTotal = totalDue > 0 && !isLocked && toCents(readAmount(input.amount)) !== totalDue;
  return (
    <>
      <LabelledField
        label="Amount Due"
        placeholder="$0.00"
        keyboardType="decimal-pad"
        value={input.amount && `$${input.amount}`}
        onChangeText={(text) => {
          const amount = typedAmount(text);
          if (amount !== undefined) change({ amount });
        }}
        tapFocuses={false}
        isReadOnly={isLocked}
        right={
          offersTotal && (
            <View style={styles.beside}>
              <TextLink text="Apply Total Due" onPress={() => change({ amount: centsText(totalDue) })} />
            </View>
          )
        }
      />
      <LabelledField
        label="Payment Date"
        value={input.date?.format(LONG_DATE_FORMAT) ?? '---'}
        tapFocuses={false}
        isReadOnly
        onClick={() => !isLocked && setPicked(input.date ?? dayjs())}
        right={
          <Icon
            name={input.date ? 'MaterialIcons/navigate-next' : 'MaterialIcons/add'}
            style={styles.beside}
          />
        }
      />
      <LabelledInputText
        label="Notes"
        placeholder="---"
        text={input.notes}
        disableTouch={isLocked}
        onChangeText={(notes) => change({ notes })}
      />
      <SlideUpModal
        aria-label="Payment Date"
        visible={picked !== undefined}
        onDismiss={() => setPicked(undefined)}
      >
        <View style={styles.picker}>
          <View style={styles.buttons}>
            <TextLink text="Cancel" onPress={() => setPicked(undefined)} />
            <TextLink
              text="Confirm"
              onPress={() => {
                change({ date: picked });
                setPicked(undefined);
              }}
            />
          </View>
          {picked && <DatePicker value={picked} onChange={setPicked} />}
        </View>
      </SlideUpModal>
    </>
  );
}

const styles = StyleSheet.create({
  beside: { marginRight: 8 },
  picker: { paddingHorizontal: 16, paddingBottom: 16 },
  buttons: { flexDirection: 'row', justifyContent: 'space-between' },
});
