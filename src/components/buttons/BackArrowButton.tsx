import { Pressable } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { DEFAULT_ICON_HIT_SLOP } from '@/foundation/constants/appConstants';
import { siteColors } from '@/styles/appColors';

interface BackArrowButtonProps {
  onPress?: () => void;
}

/** The small arrow that leads back to the step before. */
export const BackArrowButton = ({ onPress }: BackArrowButtonProps) => (
  <Pressable role="button" aria-label="Back" hitSlop={DEFAULT_ICON_HIT_SLOP} onPress={onPress}>
    <Icon name="AntDesign/arrowleft" size={24} color={siteColors.mediumGrey} />
  </Pressable>
);
