import { FlashList, type FlashListRef } from '@shopify/flash-list';
import { useRef, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { NothingFound } from '@/components/display/NothingFound';
import { AddSvg } from '@/components/icons/AddSvg';
import { Icon } from '@/components/icons/Icon';
import { SearchBar } from '@/components/inputs/SearchBar';
import { QavText } from '@/components/text/QavText';
import { LABEL_REGULAR, ORDER_DETAILS_CARD_VALUE } from '@/foundation/constants/componentTypes';
import type { ChosenUser } from '@/orders/drafts/drafts';
import { filterByName } from '@/people/filterByName';
import { nameOf } from '@/people/personValues';
import { siteColors } from '@/styles/appColors';

type Listed = ChosenUser & { email?: string | null; mobilePhone?: string | null };

/** By UUID, what tells apart those who have the same name. */
function detailsOf(people: readonly Listed[]): Map<ChosenUser['id'], string> {
  const first = new Map<string, Listed>();
  const details: Map<ChosenUser['id'], string> = new Map();
  const tell = ({ id, email, mobilePhone }: Listed) =>
    details.set(id, [email, mobilePhone].filter(Boolean).join(', '));
  for (const person of people) {
    const namesake = first.get(nameOf(person));
    if (namesake) for (const each of [namesake, person]) tell(each);
    else first.set(nameOf(person), person);
  }
  return details;
}

interface PeopleSearchProps<Somebody> {
  /** Already in the order in which they are shown. */
  people: readonly Somebody[];
  /** "clients" */
  kind: string;
  placeholder?: string;
  chosenId?: string | null;
  onChoose: (person: Somebody) => void;
}

/** A list of names to choose from, of any length, under its search field. */
export function PeopleSearch<Somebody extends Listed>({
  people,
  kind,
  placeholder,
  chosenId,
  onChoose,
}: PeopleSearchProps<Somebody>) {
  const [wanted, setWanted] = useState('');
  const found = filterByName(people, wanted);
  const details = detailsOf(people);
  const list = useRef<FlashListRef<Somebody>>(null);
  // A new search starts at the top of the list. The list is not remounted for that: building its rows takes too long
  // to do at each key.
  const search = (text: string) => {
    list.current?.scrollToOffset({ offset: 0, animated: false });
    setWanted(text);
  };
  return (
    <View style={styles.fill}>
      <SearchBar
        placeholder={placeholder ?? `Search for ${kind} (Min 3 characters)`}
        onSearch={search}
        style={styles.bar}
      />
      <FlashList
        ref={list}
        maintainVisibleContentPosition={{ disabled: true }}
        data={found}
        extraData={chosenId}
        keyboardShouldPersistTaps="handled"
        ListEmptyComponent={NoRecord}
        renderItem={({ item }) => (
          <PersonRow
            name={nameOf(item)}
            detail={details.get(item.id)}
            isChosen={Boolean(chosenId) && item.id === chosenId}
            onPress={() => onChoose(item)}
          />
        )}
      />
    </View>
  );
}

const NoRecord = () => <NothingFound text="No record found." />;

export const PersonRow = ({
  name,
  detail,
  isChosen,
  onPress,
}: {
  name: string;
  detail?: string;
  isChosen: boolean;
  onPress: () => void;
}) => (
  <Pressable
    role="button"
    aria-label={[name, detail, isChosen && 'chosen'].filter(Boolean).join(', ')}
    onPress={onPress}
    style={({ pressed }) => [styles.row, pressed && styles.pressed]}
  >
    <QavText type={ORDER_DETAILS_CARD_VALUE} selectable={false} style={styles.fill}>
      {name}
      {detail && <QavText type={LABEL_REGULAR}>{`\n${detail}`}</QavText>}
    </QavText>
    {isChosen ? (
      <Icon name="MaterialIcons/check-circle" color={siteColors.qavGreen} />
    ) : (
      <AddSvg fill={siteColors.blue500} />
    )}
  </Pressable>
);

const styles = StyleSheet.create({
  fill: { flex: 1 },
  bar: { marginVertical: 12, marginHorizontal: 16 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingVertical: 12,
    paddingHorizontal: 16,
    borderBottomWidth: 1,
    borderBottomColor: siteColors.borderGreyE9,
  },
  pressed: { backgroundColor: siteColors.lighterBlue },
});
