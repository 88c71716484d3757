import { Pressable, StyleSheet } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { siteColors } from '@/styles/appColors';

const MenuIcon = ({ size, color }: { size?: number; color?: string }) => (
  <Icon name="MaterialCommunityIcons/menu" size={size} color={color} />
);

interface HamburgerProps {
  onPress: () => void;
  /** The menu is open: a cross stands in place of the lines. */
  isOpen?: boolean;
}

/** Opens the menu at the side. */
export const Hamburger = ({ onPress, isOpen = false }: HamburgerProps) => (
  <Pressable
    role="button"
    aria-label="Menu"
    aria-expanded={isOpen}
    onPress={onPress}
    style={({ pressed }) => [styles.area, pressed && styles.pressed]}
  >
    {isOpen ? (
      <Icon name="Ionicons/close" size={28} color={siteColors.white} />
    ) : (
      <MenuIcon size={24} color={siteColors.white} />
    )}
  </Pressable>
);

const styles = StyleSheet.create({
  area: {
    width: 44,
    height: 44,
    marginLeft: -10,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
  },
  pressed: { backgroundColor: siteColors.underlayGrey },
});
