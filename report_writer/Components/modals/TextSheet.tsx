import { type ReactNode, useState } from 'react';
import { StyleSheet } from 'react-native';
import { useAskBeforeLoss } from '@/components/hooks/useAskBeforeLoss';
import { PlainColorButton } from '../buttons/buttons';
import { TextInputWithLabel } from '../inputs/TextInputWithLabel';
import { CustomModal } from './CustomModal';

interface TextSheetProps {
  title: string;
  label: string;
  value: string;
  onChange: (text: string) => void;
  error?: string;
  /** The button's label. */
  action?: string;
  isSaving?: boolean;
  onSubmit: () => void;
  onClose: () => void;
  /** The owner shows the text again, so closing needs no question. */
  keepsText?: boolean;
  /** Under the field. */
  children?: ReactNode;
}

/** One text field and a button; its owner holds the text. It shows while it is mounted. */
export function TextSheet({
  title,
  label,
  value,
  onChange,
  error,
  action = 'DONE',
  isSaving,
  onSubmit,
  onClose,
  keepsText = false,
  children,
}: TextSheetProps) {
  const [opened] = useState(value);
  const { closeAfterAsking } = useAskBeforeLoss(value !== opened && !keepsText && !isSaving);
  return (
    <CustomModal
      isVisible
      title={title}
      onClose={() => closeAfterAsking(onClose)}
      footer={<PlainColorButton name={action} loading={isSaving} onItemClick={onSubmit} />}
    >
      <TextInputWithLabel {...{ label, value, onChange }} errorMsg={error} style={styles.field} />
      {children}
    </CustomModal>
  );
}

const styles = StyleSheet.create({ field: { marginTop: 8, marginHorizontal: 16 } });
