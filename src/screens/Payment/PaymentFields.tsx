import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { TextLink } from '@/components/buttons/TextLink';
import { useCurrencyLabel } from '@/components/hooks/useCurrencyLabel';
import { useNow } from '@/components/hooks/useNow';
import { Icon } from '@/components/icons/Icon';
import { DateSheet } from '@/components/inputs/DateSheet';
import { LabelledField } from '@/components/inputs/LabelledField';
import { LabelledInputText } from '@/components/inputs/LabelledInputText';
import { toCents } from '@/foundation/format/cents';
import { LONG_DATE_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs, type Moment } from '@/foundation/format/dates';
import { centsText, readAmount, typedAmount } from '@/orders/documents/amounts';
import type { PaymentSheet } from './usePaymentSheet';

/** Amount, date and notes. `totalDue` is in cents. */
export function PaymentFields({ sheet, totalDue = 0 }: { sheet: PaymentSheet; totalDue?: number }) {
  const { input, isLocked, change } = sheet;
  const currencyLabel = useCurrencyLabel();
  const today = useNow('day');
  const [picked, setPicked] = useState<Moment>();
  const offersTotal = totalDue > 0 && !isLocked && toCents(readAmount(input.amount)) !== totalDue;
  return (
    <>
      <LabelledField
        label="Amount Due"
        placeholder={`${currencyLabel}0.00`}
        keyboardType="decimal-pad"
        value={input.amount && currencyLabel + input.amount}
        onChangeText={(text) => {
          const amount = typedAmount(text.replace(currencyLabel, ''));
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
      <DateSheet
        name="Payment Date"
        isOpen={picked !== undefined}
        links={['Cancel', 'Confirm']}
        value={picked ?? today}
        onChange={setPicked}
        onDismiss={() => setPicked(undefined)}
        onConfirm={() => {
          change({ date: picked });
          setPicked(undefined);
        }}
      />
    </>
  );
}

const styles = StyleSheet.create({
  beside: { marginRight: 8 },
});
