import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PressableChoice } from '@/components/buttons/PressableChoice';
import { WideButton } from '@/components/buttons/WideButton';
import { Icon } from '@/components/icons/Icon';
import { FormScroll } from '@/components/inputs/FormScroll';
import { Sheet } from '@/components/overlays/Sheet';
import { QavText } from '@/components/text/QavText';
import { DEFAULT_ICON_HIT_SLOP } from '@/foundation/constants/appConstants';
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
    onClose();
    const { success, message } = await dispatch(addNote(order, note));
    if (success) setNote(nothing);
    notices.toast(message, 'long');
  };
  return (
    <Sheet title="Add Note" isOpen={isOpen} onClose={onClose} share={0.8}>
      <FormScroll contentContainerStyle={styles.column}>
        <NoteField text={note.text} onChange={(text) => setNote({ ...note, text })} />
        {recipients.map(({ name, label }) => (
          <View key={name} style={styles.recipient}>
            <PressableChoice
              role="checkbox"
              aria-label={label}
              aria-checked={note[name]}
              hitSlop={DEFAULT_ICON_HIT_SLOP}
              onPress={() => setNote({ ...note, [name]: !note[name] })}
            >
              <Icon
                name={note[name] ? 'MaterialIcons/check-box' : 'MaterialIcons/check-box-outline-blank'}
                color={note[name] ? siteColors.blue500 : siteColors.darkGrey}
              />
            </PressableChoice>
            <QavText type={ORDER_DETAILS_CARD_VALUE} style={styles.label}>
              {label}
            </QavText>
          </View>
        ))}
      </FormScroll>
      <View style={styles.footer}>
        <WideButton text="Save" onPress={() => void save()} />
      </View>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  column: { gap: 16 },
  recipient: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  label: { flexShrink: 1 },
  footer: {
    marginHorizontal: -16,
    paddingTop: 16,
    paddingHorizontal: 16,
    borderTopWidth: 1,
    borderTopColor: siteColors.lighterGrey,
  },
});
