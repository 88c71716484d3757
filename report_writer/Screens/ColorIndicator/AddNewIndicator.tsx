/*
 * Asks for the name and colour of a new indicator in a modal and hands both to the caller. Nothing
 * is stored here: the two values live in local state until ADD passes them to `onSave`. Closing
 * the modal any other way goes through a check for a typed name.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useAskBeforeLoss } from '@/components/hooks/useAskBeforeLoss';
import { PlainText } from '@/components/text/PlainText';
import { Theme } from '../../Assets/theme';
import { PlainColorButton } from '../../Components/buttons/buttons';
import { TextInputWithLabel } from '../../Components/inputs/TextInputWithLabel';
import { CustomModal } from '../../Components/modals/CustomModal';
import { ColorPickerBox, FIRST_COLOR } from './ColorPicker';

/** An indicator's name may be as long as a text field allows, and may be empty. */
const NAME_FIELD = { multiline: false, maxLength: 2 ** 31 - 1 };

interface AddNewIndicatorProps {
  onSave: (name: string, color: string) => void;
  onClose: () => void;
}

export function AddNewIndicator({ onSave, onClose }: AddNewIndicatorProps) {
  const [name, setName] = useState('');
  const [color, setColor] = useState(FIRST_COLOR);
  // Only the name counts as something to lose. A picked colour with an empty name closes without a
  // question.
  const { closeAfterAsking } = useAskBeforeLoss(name !== '');
  // Calls `onClose` directly, not through `closeAfterAsking`, so ADD doesn't raise the question.
  // `name` and `color` are this drawing's values, so closing first doesn't lose them.
  const add = () => {
    onClose();
    onSave(name, color);
  };
  return (
    <CustomModal
      isVisible
      title="Add new option"
      onClose={() => closeAfterAsking(onClose)}
      footer={<PlainColorButton name="ADD" onItemClick={add} />}
    >
      <View style={styles.row}>
        <TextInputWithLabel
          {...NAME_FIELD}
          label="Name"
          value={name}
          onChange={setName}
          style={styles.name}
        />
        <View>
          <PlainText style={styles.label}>Color</PlainText>
          <ColorPickerBox label="Color" color={color} onChange={setColor} />
        </View>
      </View>
    </CustomModal>
  );
}

const styles = StyleSheet.create({
  row: { marginTop: 8, marginHorizontal: 16, flexDirection: 'row', gap: 10 },
  name: { flex: 1 },
  label: { marginBottom: 6, fontSize: 14, color: Theme.DARK_GREY },
});
