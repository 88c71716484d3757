import { Pressable, StyleSheet } from 'react-native';
import { siteColors } from '@/styles/appColors';
import { Icon } from './Icon';

export const MenuIcon = ({ size, color }: { size?: number; color?: string }) => (
  <Icon name="MaterialCommunityIcons/menu" size={size} color={color} />
);

/** Opens the menu at the side. */
export const Hamburger = ({ onPress }: { onPress: () => void }) => (
  <Pressable
    role="button"
    aria-label="Menu"
    onPress={onPress}
    style={({ pressed }) => [styles.area, pressed && styles.pressed]}
  >
    <MenuIcon size={24} color={siteColors.white} />
  </Pressable>
);

const styles = StyleSheet.create({
  area: { margin: -10, padding: 10, borderRadius: 22 },
  pressed: { backgroundColor: siteColors.underlayGrey },
});
