import { Pressable, StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { siteColors } from '@/styles/appColors';
import { fontSize } from '@/styles/fontSize';

interface ListSectionProps {
  title: string;
  rows: readonly { label: string; onPress: () => void }[];
}

/** A heading with the rows that lead on from it. */
export const ListSection = ({ title, rows }: ListSectionProps) => (
  <View>
    <QavText role="heading" style={styles.title}>
      {title}
    </QavText>
    {rows.map(({ label, onPress }) => (
      <Pressable
        key={label}
        role="link"
        aria-label={label}
        onPress={onPress}
        style={({ pressed }) => [styles.row, pressed && styles.pressed]}
      >
        <QavText selectable={false} style={styles.label}>
          {label}
        </QavText>
        <Icon name="MaterialIcons/chevron-right" color={siteColors.mediumGrey} />
      </Pressable>
    ))}
  </View>
);

const styles = StyleSheet.create({
  title: {
    paddingTop: 24,
    paddingBottom: 8,
    paddingHorizontal: 20,
    fontSize: fontSize.heading11,
    fontWeight: '700',
    color: siteColors.mediumGrey,
  },
  row: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 20,
  },
  pressed: { backgroundColor: siteColors.lightGrey },
  label: { flexShrink: 1, fontSize: fontSize.heading8, color: siteColors.black },
});
