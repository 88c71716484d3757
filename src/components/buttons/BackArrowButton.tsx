import { Pressable, type StyleProp, type TextStyle } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { DEFAULT_ICON_HIT_SLOP } from '@/foundation/constants/appConstants';
import { siteColors } from '@/styles/appColors';

interface BackArrowButtonProps {
  onPress?: () => void;
  iconSize?: number;
  style?: StyleProp<TextStyle>;
}

/** The small arrow that leads back to the step before. */
export const BackArrowButton = ({ onPress, iconSize = 24, style }: BackArrowButtonProps) => (
  <Pressable role="button" aria-label="Back" hitSlop={DEFAULT_ICON_HIT_SLOP} onPress={onPress}>
    <Icon name="AntDesign/arrowleft" size={iconSize} color={siteColors.mediumGrey} style={style} />
  </Pressable>
);
