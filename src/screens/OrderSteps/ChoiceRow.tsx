import { StyleSheet, View } from 'react-native';
import { PressableChoice } from '@/components/buttons/PressableChoice';
import { AddSvg } from '@/components/icons/AddSvg';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { ORDER_DETAILS_CARD_KEY, ORDER_DETAILS_CARD_VALUE } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';

interface ChoiceRowProps {
  title: string | null | undefined;
  /** A second line. */
  value?: string;
  /** "checkbox" where several rows can be chosen at once. */
  role?: 'radio' | 'checkbox';
  isChosen: boolean;
  disabled?: boolean;
  onPress: () => void;
}

/** A row with a plus, which is highlighted and ticked while it is chosen. */
export const ChoiceRow = ({ title, value, role = 'radio', isChosen, disabled, onPress }: ChoiceRowProps) => (
  <PressableChoice
    role={role}
    aria-checked={isChosen}
    disabled={disabled}
    onPress={onPress}
    style={[styles.row, isChosen && styles.chosen]}
  >
    <View style={styles.lines}>
      <QavText type={ORDER_DETAILS_CARD_VALUE} selectable={false} style={isChosen && styles.chosenTitle}>
        {title}
      </QavText>
      {value ? (
        <QavText type={ORDER_DETAILS_CARD_KEY} selectable={false}>
          {value}
        </QavText>
      ) : null}
    </View>
    {isChosen ? (
      <Icon name="MaterialIcons/check" color={siteColors.darkBlue} />
    ) : (
      <AddSvg fill={siteColors.darkerGrey} />
    )}
  </PressableChoice>
);

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    padding: 14,
    borderWidth: 1,
    borderColor: siteColors.transparent,
    borderBottomColor: siteColors.borderGreyE9,
  },
  chosen: {
    borderRadius: 8,
    borderColor: siteColors.blue500,
    borderBottomColor: siteColors.blue500,
    backgroundColor: siteColors.veryLightBlue,
  },
  lines: { flex: 1 },
  chosenTitle: { color: siteColors.darkBlue },
});
