import { Pressable, StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { ORDER_DETAILS_CARD_VALUE, SUB_TITLE_SEMI_BOLD } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';

interface PersonBoxProps {
  heading: string;
  /** Absent while nobody is chosen. */
  name?: string;
  addLabel: string;
  onPress: () => void;
}

/** The person who has a role in an order, or a dashed box that asks for one. */
export function PersonBox({ heading, name, addLabel, onPress }: PersonBoxProps) {
  const isEmpty = name === undefined;
  return (
    <View role="group" aria-label={heading} style={styles.section}>
      <QavText role="heading" type={SUB_TITLE_SEMI_BOLD}>
        {heading}
      </QavText>
      <Pressable
        role="button"
        onPress={onPress}
        style={({ pressed }) => [styles.box, isEmpty && styles.empty, pressed && styles.pressed]}
      >
        <Icon
          name={isEmpty ? 'MaterialIcons/add-circle-outline' : 'MaterialIcons/person'}
          color={isEmpty ? siteColors.blue500 : siteColors.darkerGrey}
        />
        <QavText
          type={ORDER_DETAILS_CARD_VALUE}
          selectable={false}
          style={isEmpty ? styles.link : styles.name}
        >
          {name ?? addLabel}
        </QavText>
        {!isEmpty && (
          <QavText type={ORDER_DETAILS_CARD_VALUE} selectable={false} style={styles.link}>
            Edit
          </QavText>
        )}
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  section: { gap: 8 },
  box: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 16,
    borderWidth: 1,
    borderColor: siteColors.lighterGrey,
    borderRadius: 8,
  },
  empty: { justifyContent: 'center', borderStyle: 'dashed', borderColor: siteColors.mediumGrey },
  pressed: { backgroundColor: siteColors.lighterBlue },
  name: { flex: 1 },
  link: { color: siteColors.blue500 },
});
