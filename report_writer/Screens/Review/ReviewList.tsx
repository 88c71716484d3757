/*
 * Flattens groups of review items into the rows of one virtualised list, so that long groups stay
 * cheap to scroll. Each group gives a heading row followed by its item rows, and the row's `item`
 * field alone decides which of the two is drawn. The caller supplies the drawing of an item
 * through `renderItem`, for which the card at the end, a tappable row with a chevron, can serve.
 */
import { FlashList } from '@shopify/flash-list';
import type { ReactElement, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { Fonts, Theme } from '../../Assets/theme';
import { Touchable } from '../../Components/buttons/Touchable';
import { Page } from '../../Components/page/Page';

interface ReviewGroup<Item> {
  /**
   * Must differ between groups, as the row keys are built from it.
   */
  key: string;
  /**
   * An empty string leaves the text out, but the row with its mark and padding stays.
   */
  heading: string;
  /** Stands beside the heading. */
  mark?: ReactNode;
  /**
   * Items must be truthy, since a row without one is drawn as a heading. An empty array still
   * gives the heading row.
   */
  items: readonly Item[];
}

interface ReviewListProps<Item> {
  title: string;
  /** The first line. */
  count?: string;
  groups: readonly ReviewGroup<Item>[];
  renderItem(item: Item): ReactElement;
}

/** The frame of the overview's four lists. Headings and items are rows of one list, which draws only those in sight. */
export function ReviewList<Item>({ title, count, groups, renderItem }: ReviewListProps<Item>) {
  // A group with key "roof" and two items gives the keys "roof", "roof 0" and "roof 1". Item keys
  // follow position, so a removed item shifts the keys after it.
  const rows = groups.flatMap<{ key: string; group: ReviewGroup<Item>; item?: Item }>((group) => [
    { key: group.key, group },
    ...group.items.map((item, index) => ({ key: `${group.key} ${index}`, group, item })),
  ]);
  return (
    <Page title={title}>
      <FlashList
        data={rows}
        keyExtractor={({ key }) => key}
        getItemType={({ item }) => (item ? 'item' : 'heading')}
        ListHeaderComponent={count ? <PlainText style={styles.count}>{count}</PlainText> : null}
        contentContainerStyle={styles.list}
        renderItem={({ item: { group, item } }) =>
          item ? (
            renderItem(item)
          ) : (
            <View style={styles.group}>
              {group.heading ? (
                <PlainText role="heading" style={styles.heading}>
                  {group.heading}
                </PlainText>
              ) : null}
              {group.mark}
            </View>
          )
        }
      />
    </Page>
  );
}

/** An item that leads to its line. */
export const LineCard = ({
  name,
  onPress,
  children,
}: {
  /**
   * Turns semibold when there are children, to stand out from the text below it.
   */
  name: string;
  onPress(): void;
  children?: ReactNode;
}) => (
  <Touchable onPress={onPress} style={styles.card}>
    <View style={styles.top}>
      <PlainText style={[styles.name, Boolean(children) && styles.strong]}>{name}</PlainText>
      <Icon name="MaterialIcons/chevron-right" size={24} color={Theme.MIDGREY} />
    </View>
    {children}
  </Touchable>
);

const styles = StyleSheet.create({
  list: { paddingBottom: 24 },
  count: { marginHorizontal: 16, marginTop: 16, fontSize: 15, color: Theme.PRIMARY_GREY },
  group: {
    marginHorizontal: 16,
    paddingTop: 22,
    paddingBottom: 8,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
  },
  heading: { flexShrink: 1, fontFamily: Fonts.SemiBold, fontSize: 19, color: Theme.BLACK },
  card: {
    marginHorizontal: 16,
    paddingVertical: 12,
    borderTopWidth: 1,
    borderColor: Theme.LIGHT_GREY_BORDER,
  },
  top: { flexDirection: 'row', alignItems: 'center' },
  name: { flex: 1, fontSize: 16, color: Theme.BLACK },
  strong: { fontFamily: Fonts.SemiBold },
});
