import { StyleSheet } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { Theme } from '../../Assets/theme';
import { FloatingList, type ListOptions } from './FloatingList';
import { labelOf } from './listRules';

interface DropdownProps<Item, Key extends keyof Item> extends Omit<ListOptions<Item, Key>, 'AddNewButton'> {
  value: Item[Key] | null | undefined;
  /** Also when the chosen item is pressed again. */
  onChange: (item: Item) => void;
  /** Of the row below the others, which leaves the panel open. */
  addOptionTitle?: string;
}

/** A single choice: the field shows the chosen item's label. */
export function Dropdown<Item, Key extends keyof Item>({
  value,
  onChange,
  addOptionTitle = '+ Add new',
  ...list
}: DropdownProps<Item, Key>) {
  const isSelected = (item: Item) => value != null && item[list.valueField] === value;
  const chosen = list.data?.find(isSelected);
  return (
    <FloatingList
      {...list}
      isSelected={isSelected}
      closesOn={() => true}
      onPick={onChange}
      staysOpenOnAdd
      AddNewButton={() => <PlainText style={styles.add}>{addOptionTitle}</PlainText>}
    >
      {chosen && (
        <PlainText aria-hidden numberOfLines={1} style={styles.chosen}>
          {labelOf(chosen, list)}
        </PlainText>
      )}
    </FloatingList>
  );
}

const styles = StyleSheet.create({
  chosen: { flex: 1, fontSize: 16, color: Theme.BLACK, pointerEvents: 'none' },
  add: { fontSize: 15, color: Theme.PRIMARY_GREY },
});
