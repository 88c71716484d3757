import { Icon } from '@/components/icons/Icon';
import { siteColors } from '@/styles/appColors';
import { SmallButton } from './SmallButton';

interface BackArrowButtonProps {
  onPress?: () => void;
}

/** The small arrow that leads back to the step before. */
export const BackArrowButton = ({ onPress }: BackArrowButtonProps) => (
  <SmallButton aria-label="Back" onPress={onPress}>
    <Icon name="AntDesign/arrowleft" size={24} color={siteColors.mediumGrey} />
  </SmallButton>
);
