import { Pressable, StyleSheet } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { siteColors } from '@/styles/appColors';
import { fontSize } from '@/styles/fontSize';
import type { DrawerItem } from './drawerItems';

interface DrawerRowProps extends Pick<DrawerItem, 'label' | 'icon' | 'iconSize'> {
  onPress: () => void;
}

export const DrawerRow = ({ label, icon, iconSize, onPress }: DrawerRowProps) => (
  <Pressable
    role="link"
    aria-label={label}
    onPress={onPress}
    style={({ pressed }) => [styles.row, pressed && styles.pressed]}
  >
    <Icon name={icon} size={iconSize} color={siteColors.mediumGrey} style={styles.icon} />
    <QavText selectable={false} numberOflines={1} style={styles.label}>
      {label}
    </QavText>
  </Pressable>
);

const styles = StyleSheet.create({
  row: {
    height: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 20,
    paddingHorizontal: 12,
    borderRadius: 8,
  },
  pressed: { backgroundColor: siteColors.lightGrey },
  icon: { width: 26, textAlign: 'center' },
  label: { flexShrink: 1, fontSize: fontSize.heading8, color: siteColors.black },
});
