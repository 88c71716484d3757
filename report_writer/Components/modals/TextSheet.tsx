import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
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
  /** Under the field. */
  children?: ReactNode;
}

/** One text field and a button; its owner holds the text. It shows while it is mounted. */
export const TextSheet = ({
  title,
  label,
  value,
  onChange,
  error,
  action = 'DONE',
  isSaving,
  onSubmit,
  onClose,
  children,
}: TextSheetProps) => (
  <CustomModal
    isVisible
    title={title}
    onClose={onClose}
    footer={<PlainColorButton name={action} loading={isSaving} onItemClick={onSubmit} />}
  >
    <TextInputWithLabel {...{ label, value, onChange }} errorMsg={error} style={styles.field} />
    {children}
  </CustomModal>
);

const styles = StyleSheet.create({ field: { marginTop: 8, marginHorizontal: 16 } });
