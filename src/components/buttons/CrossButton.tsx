import { Icon } from '@/components/icons/Icon';
import { siteColors } from '@/styles/appColors';
import { SmallButton } from './SmallButton';

interface CrossButtonProps {
  onPress?: () => void;
  iconSize?: number;
}

/** The small cross that closes a sheet or a screen. */
export const CrossButton = ({ onPress, iconSize = 24 }: CrossButtonProps) => (
  <SmallButton aria-label="Close" onPress={onPress}>
    <Icon name="AntDesign/close" size={iconSize} color={siteColors.mediumGrey} />
  </SmallButton>
);
