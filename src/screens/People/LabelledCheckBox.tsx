import { CheckBox } from '@/components/inputs/CheckBox';
import { QavText } from '@/components/text/QavText';
import { ORDER_DETAILS_CARD_VALUE } from '@/foundation/constants/componentTypes';

interface LabelledCheckBoxProps {
  label: string;
  isChecked: boolean;
  /** Without it the box only shows its value. */
  onChange?: (isChecked: boolean) => void;
}

export const LabelledCheckBox = ({ label, isChecked, onChange }: LabelledCheckBoxProps) => (
  <CheckBox label={label} isChecked={isChecked} isDisabled={!onChange} onChange={(next) => onChange?.(next)}>
    <QavText type={ORDER_DETAILS_CARD_VALUE} selectable={false} style={{ flexShrink: 1 }}>
      {label}
    </QavText>
  </CheckBox>
);
