import type { ComponentType } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import { QavText } from '@/components/text/QavText';
import { SUB_TITLE_REGULAR } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';

/** One action of a sheet: an icon and its label. */
export const ActionRow = ({
  label,
  icon: Drawing,
  onPress,
}: {
  label: string;
  icon: ComponentType;
  onPress: () => void;
}) => (
  <Pressable
    role="button"
    aria-label={label}
    onPress={onPress}
    style={({ pressed }) => [styles.row, pressed && styles.pressed]}
  >
    <Drawing />
    <QavText type={SUB_TITLE_REGULAR} selectable={false}>
      {label}
    </QavText>
  </Pressable>
);

const styles = StyleSheet.create({
  // The negative margin lets a row reach into the gaps above and below it, so that every press hits one.
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    paddingVertical: 12,
    marginVertical: -8,
    borderRadius: 5,
  },
  pressed: { backgroundColor: siteColors.lighterBlue },
});
