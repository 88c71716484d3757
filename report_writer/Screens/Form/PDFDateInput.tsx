/*
 * Shows a form element's date as text that opens a date picker in a modal, with a button to clear
 * it. The stored value is parsed on each drawing, and the picker works on a separate draft,
 * `picked`, which also decides whether the modal is open. Confirm converts the draft and stores
 * it; Cancel just drops it.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { DatePicker } from '@/components/inputs/DatePicker';
import { PlainText } from '@/components/text/PlainText';
import { dayjs, type Moment } from '@/foundation/format/dates';
import { device } from '@/platform/device';
import { Theme } from '../../Assets/theme';
import { AddButton, ButtonRow, PlainColorButton } from '../../Components/buttons/buttons';
import { IconButton } from '../../Components/buttons/IconButton';
import { Touchable } from '../../Components/buttons/Touchable';
import { CustomModal } from '../../Components/modals/CustomModal';
import { DATE_FORMAT, readDate, storedDate } from '../../document/forms/inputs';
import { FieldFrame } from './FieldFrame';
import { useValue, type WidgetProps } from './formContext';

/**
 * Stands in for a missing date both on screen and in the opener's accessible name.
 */
const EMPTY = 'mm/dd/yyyy';

export function PDFDateInput({ element }: WidgetProps) {
  const [value, store] = useValue(element);
  // The day that the open picker shows.
  const [picked, setPicked] = useState<Moment>();
  // Without a date from `readDate`, the placeholder is shown and the clear button is left out.
  const date = readDate(value);
  const shown = date?.format(DATE_FORMAT);
  // Uses `||`, so an empty label also falls back to 'Date' for the modal's title and the button
  // names.
  const name = element.label || 'Date';
  // Starts the draft at the stored date, or at the present day if there is none. Opening stores
  // nothing, so an empty field stays empty until Confirm.
  const open = () => {
    device.dismissKeyboard();
    setPicked(date ?? dayjs());
  };
  const close = () => setPicked(undefined);
  return (
    <FieldFrame label={element.label} isFocused={picked !== undefined}>
      <Touchable aria-label={`${name}: ${shown ?? EMPTY}`} onPress={open} style={styles.opener}>
        <PlainText style={[styles.text, !shown && styles.placeholder]}>{shown ?? EMPTY}</PlainText>
      </Touchable>
      {date && (
        <IconButton
          icon="MaterialIcons/close"
          label={`Clear ${name}`}
          size={16}
          onPress={() => store(null)}
          style={styles.clear}
        />
      )}
      {picked && (
        <CustomModal
          isVisible
          title={name}
          onClose={close}
          footer={
            <ButtonRow>
              <AddButton name="Cancel" onItemClick={close} />
              <PlainColorButton
                name="Confirm"
                onItemClick={() => {
                  // Confirm stores the draft even if the day wasn't touched, so opening an empty
                  // field and confirming at once stores today.
                  store(storedDate(picked));
                  close();
                }}
              />
            </ButtonRow>
          }
        >
          <View style={styles.picker}>
            <DatePicker value={picked} onChange={setPicked} />
          </View>
        </CustomModal>
      )}
    </FieldFrame>
  );
}

const styles = StyleSheet.create({
  opener: { flex: 1, paddingHorizontal: 10, justifyContent: 'center' },
  text: { fontSize: 16, color: Theme.PRIMARY_GREY },
  placeholder: { color: Theme.DISABLED },
  clear: { height: 38 },
  picker: { paddingHorizontal: 16 },
});
