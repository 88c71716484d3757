import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { WideButton } from '@/components/buttons/WideButton';
import { FormScroll } from '@/components/inputs/FormScroll';
import { Sheet } from '@/components/overlays/Sheet';
import type { InspectionNote } from '@/orders/details/inspectionDetail';
import type { ShownOrder } from '@/orders/requests/officeOrderId';
import { notices } from '@/platform/notices';
import { updateNote } from '@/store/orders/changes/orderNotes';
import { useAppDispatch } from '@/store/selectors';
import { NoteField } from './NoteField';

interface EditNoteOptionsProps {
  order: ShownOrder;
  /** The sheet is open while this is set. */
  note: InspectionNote | undefined;
  setNote: (note: InspectionNote | undefined) => void;
}

/** Changes the text of a note. */
export function EditNoteOptions({ order, note, setNote }: EditNoteOptionsProps) {
  const dispatch = useAppDispatch();
  const [text, setText] = useState('');
  useEffect(() => setText(note?.text ?? ''), [note]);

  const isChanged = text !== (note?.text ?? '');
  const close = () => setNote(undefined);
  const save = async () => {
    if (!note || !isChanged) return close();
    const { success, message } = await dispatch(updateNote(order, note, text));
    if (message) notices.toast(message, 'long');
    // After a failure the sheet keeps the text for another try.
    if (success) close();
  };
  return (
    <Sheet title="Edit Note" isOpen={note !== undefined} onClose={close} share={0.7}>
      <FormScroll>
        <NoteField text={text} onChange={setText} />
      </FormScroll>
      <View style={styles.footer}>
        <WideButton text={isChanged ? 'Update' : 'Save'} onPress={() => void save()} />
      </View>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  footer: { marginTop: 'auto' },
});
