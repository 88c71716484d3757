import { type ReactNode, useState } from 'react';
import { TextSheet } from '../modals/TextSheet';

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
  /** Under the field. */
  children?: ReactNode;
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
  children,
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
    <TextSheet
      {...{ title, label, error, action, isSaving, onClose }}
      value={text}
      onChange={setText}
      onSubmit={save}
    >
      {children}
    </TextSheet>
  );
}
