import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { WideButton } from '@/components/buttons/WideButton';
import { CheckBox } from '@/components/inputs/CheckBox';
import { FormScroll } from '@/components/inputs/FormScroll';
import { Sheet } from '@/components/overlays/Sheet';
import { QavText } from '@/components/text/QavText';
import { ORDER_DETAILS_CARD_VALUE } from '@/foundation/constants/componentTypes';
import type { ShownOrder } from '@/orders/requests/officeOrderId';
import { notices } from '@/platform/notices';
import { addNote, type NewNote } from '@/store/orders/changes/orderNotes';
import { useAppDispatch } from '@/store/selectors';
import { siteColors } from '@/styles/appColors';
import { NoteField } from './NoteField';

interface AddNoteOptionsProps {
  order: ShownOrder;
  isOpen: boolean;
  onClose: () => void;
}

const recipients = [
  { name: 'owner', label: 'Send email notification to owners' },
  { name: 'inspector', label: 'Send email notification to inspectors' },
  { name: 'manager', label: 'Send email notification to office managers' },
] as const;

const nothing: NewNote = { text: '', owner: false, inspector: false, manager: false };

/** Writes a note on an order. What was typed stays until the office has it. */
export function AddNoteOptions({ order, isOpen, onClose }: AddNoteOptionsProps) {
  const dispatch = useAppDispatch();
  const [note, setNote] = useState(nothing);

  const save = async () => {
    if (!note.text) return;
    const { success, message } = await dispatch(addNote(order, note));
    notices.toast(message, 'long');
    // After a failure the sheet keeps the text for another try.
    if (!success) return;
    setNote(nothing);
    onClose();
  };
  return (
    <Sheet title="Add Note" isOpen={isOpen} onClose={onClose} share={0.8}>
      <FormScroll contentContainerStyle={styles.column}>
        <NoteField text={note.text} onChange={(text) => setNote({ ...note, text })} />
        <View style={styles.recipients}>
          {recipients.map(({ name, label }) => (
            <CheckBox
              key={name}
              label={label}
              isChecked={note[name]}
              onChange={(isChecked) => setNote({ ...note, [name]: isChecked })}
            >
              <QavText type={ORDER_DETAILS_CARD_VALUE} selectable={false} style={styles.label}>
                {label}
              </QavText>
            </CheckBox>
          ))}
        </View>
      </FormScroll>
      <View style={styles.footer}>
        <WideButton text="Save" onPress={() => void save()} />
      </View>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  column: { gap: 16 },
  recipients: { marginTop: -10 },
  label: { flexShrink: 1 },
  footer: {
    marginHorizontal: -16,
    paddingTop: 16,
    paddingHorizontal: 16,
    borderTopWidth: 1,
    borderTopColor: siteColors.lighterGrey,
  },
});
