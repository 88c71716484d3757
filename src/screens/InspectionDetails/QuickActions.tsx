import { Pressable, StyleSheet, View } from 'react-native';
import { SvgIcon } from '@/components/icons/SvgIcon';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';
import { svgIcons } from '@/styles/icons';

interface QuickAction {
  label: string;
  icon: keyof typeof svgIcons;
  onPress: () => void;
  isShown?: boolean;
}

/** What is often done with an order, as cards with an icon. */
export const QuickActions = ({ actions }: { actions: readonly QuickAction[] }) => (
  <View style={styles.cards}>
    {actions
      .filter(({ isShown = true }) => isShown)
      .map(({ label, icon, onPress }) => (
        <Pressable
          key={label}
          role="button"
          aria-label={label}
          onPress={onPress}
          style={({ pressed }) => [styles.card, pressed && styles.pressed]}
        >
          <SvgIcon xml={svgIcons[icon]} width={20} height={20} />
          <QavText type={BODY_REGULAR} selectable={false} style={styles.label}>
            {label}
          </QavText>
        </Pressable>
      ))}
  </View>
);

const styles = StyleSheet.create({
  cards: { flexDirection: 'row', flexWrap: 'wrap', gap: 8, paddingHorizontal: 16 },
  card: {
    flexGrow: 1,
    flexBasis: 160,
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    padding: 12,
    borderWidth: 1,
    borderColor: siteColors.borderGreyE9,
    borderRadius: 8,
  },
  pressed: { backgroundColor: siteColors.lighterBlue },
  label: { flex: 1, lineHeight: 18 },
});
