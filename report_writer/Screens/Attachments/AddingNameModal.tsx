/*
 * Shows a form with one field for an attachment's title and hands the result to `onSave`. The
 * typed text and the error are local state. Saving and closing both end in a callback, so the
 * parent has to unmount the modal.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { useAskBeforeLoss } from '@/components/hooks/useAskBeforeLoss';
import { PlainText } from '@/components/text/PlainText';
import { Theme } from '../../Assets/theme';
import { PlainColorButton } from '../../Components/buttons/buttons';
import { TextBoxWithLabel } from '../../Components/inputs/TextBoxWithLabel';
import { CustomModal } from '../../Components/modals/CustomModal';

interface AddingNameModalProps {
  fileName: string;
  /** What the field starts with. */
  title: string;
  isRetry?: boolean;
  onSave: (title: string) => void;
  onClose: () => void;
}

/** Asks for the title of a new attachment, or for the new title of an old one. It shows while it is mounted. */
export function AddingNameModal({ fileName, title, isRetry, onSave, onClose }: AddingNameModalProps) {
  // Takes `title` at mount only; a later value does not replace what is in the field.
  const [text, setText] = useState(title);
  const [error, setError] = useState('');
  // A retry asks before closing even if the text is untouched. Otherwise any difference counts,
  // even an added space.
  const { closeAfterAsking } = useAskBeforeLoss(isRetry || text !== title);
  // Spaces alone count as no title and set the error, while " Roof " is saved as "Roof".
  const save = () => (text.trim() ? onSave(text.trim()) : setError('Please add attachment title'));
  return (
    <CustomModal
      isVisible
      title="Add attachment"
      isNetworkModal={isRetry}
      onClose={() => closeAfterAsking(onClose)}
      footer={<PlainColorButton name="DONE" onItemClick={save} />}
    >
      <TextBoxWithLabel
        label="File Name"
        placeholder="Enter attachment name"
        value={text}
        onChangeText={(typed) => {
          // Typing removes the error at once; the text is checked again on the next "DONE".
          setText(typed);
          setError('');
        }}
        errorMsg={error}
        style={styles.field}
      />
      <PlainText style={styles.file}>{fileName}</PlainText>
    </CustomModal>
  );
}

const styles = StyleSheet.create({
  field: { marginTop: 8, marginHorizontal: 16 },
  file: { marginTop: 10, marginHorizontal: 16, fontSize: 14, color: Theme.DISABLED },
});
