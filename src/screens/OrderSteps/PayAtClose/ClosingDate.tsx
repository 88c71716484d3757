import { useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { DateSheet } from '@/components/inputs/DateSheet';
import { inputStyles } from '@/components/inputs/inputStyles';
import { QavText } from '@/components/text/QavText';
import { LABEL_BODY, ORDER_DETAILS_CARD_KEY } from '@/foundation/constants/componentTypes';
import { SelectDatePlaceHolder } from '@/foundation/constants/texts';
import { DATE_IN_A_SENTENCE_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs, type Moment, type MomentInput } from '@/foundation/format/dates';

interface ClosingDateProps {
  date: MomentInput;
  /** Null after "Clear". */
  onChange?: (date: Moment | null) => void;
  /** At every turn of the picker, before the sheet closes. */
  onPick?: (date: Moment) => void;
  min?: Moment;
}

/** A box with the day of the closing, and the sheet that picks it. */
export function ClosingDate({ date, onChange, onPick, min }: ClosingDateProps) {
  const [isOpen, setOpen] = useState(false);
  const [picked, setPicked] = useState(() => dayjs(date || undefined));
  const label = date ? dayjs(date).format(DATE_IN_A_SENTENCE_FORMAT) : SelectDatePlaceHolder;
  const close = (chosen: Moment | null) => {
    setOpen(false);
    onChange?.(chosen);
  };
  return (
    <>
      <Pressable
        role="button"
        aria-label={`Closing Date, ${label}`}
        onPress={() => setOpen(true)}
        style={[inputStyles.box, styles.row, styles.box]}
      >
        <View>
          <QavText type={LABEL_BODY} selectable={false}>
            {'Closing Date '}
          </QavText>
          <QavText type={ORDER_DETAILS_CARD_KEY} selectable={false}>
            {label}
          </QavText>
        </View>
        <Icon name="MaterialIcons/calendar-today" />
      </Pressable>
      <DateSheet
        name="Closing Date"
        isOpen={isOpen}
        links={['Clear', 'Done']}
        value={picked}
        min={min}
        onChange={(day) => {
          setPicked(day);
          onPick?.(day);
        }}
        onDismiss={() => setOpen(false)}
        onClear={() => close(null)}
        onConfirm={() => close(picked)}
      />
    </>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  box: { paddingVertical: 8, paddingHorizontal: 12 },
});
