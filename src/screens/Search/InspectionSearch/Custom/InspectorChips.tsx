import { ScrollView, StyleSheet } from 'react-native';
import { PressableChoice } from '@/components/buttons/PressableChoice';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { BODY_REGULAR } from '@/foundation/constants/componentTypes';
import type { Inspector } from '@/orders/search/inspectors';
import { siteColors } from '@/styles/appColors';

const looks = {
  solid: { backgroundColor: siteColors.blue500, color: siteColors.white },
  light: { backgroundColor: siteColors.blue100, color: siteColors.blue700 },
  off: { backgroundColor: siteColors.fastSearchBackground, color: siteColors.darkerGrey },
};

interface InspectorChipsProps {
  users: readonly Inspector[];
  lookOf: (userId: number) => keyof typeof looks;
  /** What a press does. Without it the chips can't be pressed. */
  action?: 'switch' | 'remove';
  onPress: (userId: number) => void;
}

export function InspectorChips({ users, lookOf, action, onPress }: InspectorChipsProps) {
  if (users.length === 0) return null;
  return (
    <ScrollView horizontal style={styles.bar} contentContainerStyle={styles.chips}>
      {users.map(({ intId, name, shortName }) => {
        const look = lookOf(intId);
        const { backgroundColor, color } = looks[look];
        return (
          <PressableChoice
            key={intId}
            {...(action === 'switch'
              ? { role: 'checkbox', 'aria-checked': look !== 'off' }
              : { role: 'button' })}
            aria-label={`${action === 'remove' ? 'Remove ' : ''}${shortName}, ${name}`}
            disabled={!action}
            onPress={() => onPress(intId)}
            style={[styles.chip, { backgroundColor }]}
          >
            <QavText type={BODY_REGULAR} selectable={false} style={{ color }}>
              {shortName}
            </QavText>
            {action === 'remove' && <Icon name="MaterialIcons/close" size={16} color={color} />}
          </PressableChoice>
        );
      })}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  bar: { flexGrow: 0, flexShrink: 0 },
  chips: { gap: 8, paddingHorizontal: 16, paddingVertical: 10 },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    height: 36,
    paddingHorizontal: 12,
    borderRadius: 18,
  },
});
