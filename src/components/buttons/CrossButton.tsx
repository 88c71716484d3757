import { Pressable } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { DEFAULT_ICON_HIT_SLOP } from '@/foundation/constants/appConstants';
import { siteColors } from '@/styles/appColors';

interface CrossButtonProps {
  onPress?: () => void;
  iconSize?: number;
}

/** The small cross that closes a sheet or a screen. */
export const CrossButton = ({ onPress, iconSize = 24 }: CrossButtonProps) => (
  <Pressable role="button" aria-label="Close" hitSlop={DEFAULT_ICON_HIT_SLOP} onPress={onPress}>
    <Icon name="AntDesign/close" size={iconSize} color={siteColors.mediumGrey} />
  </Pressable>
);
