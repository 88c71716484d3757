import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { PlainColorButton } from '../buttons/buttons';
import { TextInputWithLabel } from '../inputs/TextInputWithLabel';
import { CustomModal } from '../modals/CustomModal';

interface NameSheetProps {
  title: string;
  label: string;
  /** What the field starts with. */
  name?: string;
  /** Shown for a name of blanks. */
  blankText?: string;
  /** The button's label. */
  action?: string;
  /** Gets the name as typed. After false the sheet stays, with its text. */
  onSave: (name: string) => boolean | Promise<boolean>;
  onClose: () => void;
}

/** Asks for the name of a template, category, line or location. It shows while it is mounted. */
export function NameSheet({
  title,
  label,
  name = '',
  blankText = 'Please fill the field',
  action = 'SAVE',
  onSave,
  onClose,
}: NameSheetProps) {
  const [text, setText] = useState(name);
  const [error, setError] = useState('');
  const [isSaving, setSaving] = useState(false);
  const save = async () => {
    if (!text.trim()) return setError(blankText);
    setError('');
    setSaving(true);
    if (await onSave(text)) onClose();
    else setSaving(false);
  };
  return (
    <CustomModal
      isVisible
      title={title}
      onClose={onClose}
      footer={<PlainColorButton name={action} loading={isSaving} onItemClick={save} />}
    >
      <TextInputWithLabel
        label={label}
        value={text}
        onChange={setText}
        errorMsg={error}
        style={styles.field}
      />
    </CustomModal>
  );
}

const styles = StyleSheet.create({ field: { marginTop: 8, marginHorizontal: 16 } });
