import { StyleSheet } from 'react-native';
import { PressableChoice } from '@/components/buttons/PressableChoice';
import { Icon } from '@/components/icons/Icon';
import { QavText } from '@/components/text/QavText';
import { ORDER_DETAILS_CARD_VALUE } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';

interface FilterCardListProps {
  item: { id: string; title: string };
  onPress: (id: string) => void;
  /** A list where several options can be chosen at once. */
  selectedTypeId?: string | readonly string[];
}

/** One option of a filter. */
export function FilterCardList({ item: { id, title }, onPress, selectedTypeId }: FilterCardListProps) {
  const isChosen = [selectedTypeId].flat().includes(id);
  return (
    <PressableChoice
      role={Array.isArray(selectedTypeId) ? 'checkbox' : 'radio'}
      aria-label={title}
      aria-checked={isChosen}
      onPress={() => onPress(id)}
      style={({ pressed }) => [styles.row, (isChosen || pressed) && styles.chosen]}
    >
      <QavText type={ORDER_DETAILS_CARD_VALUE} selectable={false} style={styles.title}>
        {title}
      </QavText>
      {isChosen && <Icon name="MaterialIcons/check" size={20} color={siteColors.blue500} />}
    </PressableChoice>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 52,
    paddingHorizontal: 16,
    borderWidth: 1,
    borderColor: siteColors.white,
    borderBottomColor: siteColors.borderGreyE9,
    backgroundColor: siteColors.white,
  },
  chosen: {
    borderColor: siteColors.darkBlue,
    borderBottomColor: siteColors.darkBlue,
    backgroundColor: siteColors.veryLightBlue,
  },
  title: { flex: 1 },
});
