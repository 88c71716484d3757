import { StyleSheet, View } from 'react-native';
import { PayAtCloseLabel } from '@/components/display/PayAtCloseLabel';
import { PlainText } from '@/components/text/PlainText';
import { PAC_FEE_NAME } from '@/foundation/constants/appConstants';
import { siteColors } from '@/styles/appColors';
import { PressableChoice } from './PressableChoice';

export interface Titled<Id> {
  id: Id;
  title: string;
}

interface TitleCardListProps<Id> {
  /** What screen readers call the choice. */
  label: string;
  items: readonly Titled<Id>[];
  selectedTypeId?: Id;
  isDisabled?: boolean;
  onPress: (id: Id) => void;
}

/** Cards of which one is chosen by its name. */
export const TitleCardList = <Id extends string | number>({
  label,
  items,
  selectedTypeId,
  isDisabled,
  onPress,
}: TitleCardListProps<Id>) => (
  <View role="radiogroup" aria-label={label} style={styles.list}>
    {items.map(({ id, title }) => (
      <TitleCard
        key={id}
        title={title}
        isSelected={id === selectedTypeId}
        isDisabled={isDisabled}
        onPress={() => onPress(id)}
      />
    ))}
  </View>
);

interface TitleCardProps {
  title: string;
  isSelected: boolean;
  isDisabled?: boolean;
  onPress: () => void;
}

const TitleCard = ({ title, isSelected, isDisabled, onPress }: TitleCardProps) => (
  <PressableChoice
    role="radio"
    aria-checked={isSelected}
    disabled={isDisabled}
    onPress={onPress}
    style={({ pressed }) => [
      styles.card,
      (isSelected || pressed) && styles.selected,
      isDisabled && styles.faint,
    ]}
  >
    <PlainText selectable={false} style={styles.title}>
      {title}
    </PlainText>
    {title.toLowerCase() === PAC_FEE_NAME.toLowerCase() && <PayAtCloseLabel />}
  </PressableChoice>
);

const styles = StyleSheet.create({
  list: { gap: 8 },
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    padding: 14,
    borderWidth: 1,
    borderColor: siteColors.lighterGrey,
    borderRadius: 9,
    backgroundColor: siteColors.white,
  },
  selected: { borderColor: siteColors.darkBlue, backgroundColor: siteColors.veryLightBlue },
  faint: { opacity: 0.4 },
  title: { flexShrink: 1, color: siteColors.black, fontSize: 16, textAlign: 'center' },
});
