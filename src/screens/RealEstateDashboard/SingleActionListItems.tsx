import { FlatList, StyleSheet, View } from 'react-native';
import { QavButton } from '@/components/buttons/QavButton';
import { NothingFound } from '@/components/display/NothingFound';
import { QavText } from '@/components/text/QavText';
import { ORDER_DETAILS_CARD_VALUE, OUTLINE } from '@/foundation/constants/componentTypes';
import { siteColors } from '@/styles/appColors';

interface Named {
  id: string;
  first: string | null;
  last: string | null;
}

interface SingleActionListItemsProps<Item> {
  items: readonly Item[];
  onPress: (item: Item) => void;
  actionLabel: string;
}

const ROW_HEIGHT = 64;

/** A list of people with one button for each. */
export const SingleActionListItems = <Item extends Named>({
  items,
  onPress,
  actionLabel,
}: SingleActionListItemsProps<Item>) => (
  <FlatList
    data={items}
    keyExtractor={({ id }) => id}
    getItemLayout={(_, index) => ({ length: ROW_HEIGHT, offset: ROW_HEIGHT * index, index })}
    keyboardShouldPersistTaps="handled"
    ListEmptyComponent={<NothingFound text="No record found." />}
    renderItem={({ item }) => {
      const names = [item.first ?? '', item.last ?? ''];
      return (
        <View style={styles.row}>
          <QavText type={ORDER_DETAILS_CARD_VALUE} numberOflines={1} style={styles.name}>
            {names.join('  ')}
          </QavText>
          <View style={styles.action}>
            <QavButton
              type={OUTLINE}
              aria-label={`${actionLabel} ${names.join(' ')}`}
              buttonStyle={styles.button}
              onPress={() => onPress(item)}
            >
              {actionLabel}
            </QavButton>
          </View>
        </View>
      );
    }}
  />
);

const styles = StyleSheet.create({
  row: {
    height: ROW_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 20,
    borderBottomWidth: 1,
    borderBottomColor: siteColors.lightGrey,
  },
  name: { flex: 1 },
  action: { width: 90 },
  button: { width: '100%', height: 40 },
});
