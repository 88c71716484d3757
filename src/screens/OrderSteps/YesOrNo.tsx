import { ButtonGroup } from '@/components/buttons/ButtonGroup';
import { NO, YES } from '@/foundation/constants/appConstants';

const answers = [YES, NO].map((label) => ({ id: label, label, selected: false }));

interface YesOrNoProps {
  /** The question, for screen readers. */
  label: string;
  isYes: boolean;
  onChange: (isYes: boolean) => void;
}

export const YesOrNo = ({ label, isYes, onChange }: YesOrNoProps) => (
  <ButtonGroup
    aria-label={label}
    buttons={answers}
    defaultSelect={isYes ? YES : NO}
    onPress={(buttons) => onChange(buttons.some(({ id, selected }) => selected && id === YES))}
  />
);
