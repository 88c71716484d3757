import { FlashList } from '@shopify/flash-list';
import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import type { MediaItem } from '../../document/types';

interface MediaGridProps {
  items: readonly MediaItem[];
  header: ReactElement;
  renderCell: (item: MediaItem, index: number) => ReactElement;
}

/**
 * Two columns. Only the rows near the screen are drawn, and look for their thumbnails. A tile that moves up after a
 * deletion stays mounted, which a `FlatList` with columns can't do: all pictures would blink.
 */
export const MediaGrid = ({ items, header, renderCell }: MediaGridProps) => (
  <FlashList
    data={items}
    numColumns={2}
    keyExtractor={({ id }) => id}
    maintainVisibleContentPosition={{ disabled: true }}
    keyboardShouldPersistTaps="handled"
    ListHeaderComponent={header}
    ListHeaderComponentStyle={styles.header}
    contentContainerStyle={styles.content}
    renderItem={({ item, index }) => <View style={styles.cell}>{renderCell(item, index)}</View>}
  />
);

const styles = StyleSheet.create({
  content: { paddingVertical: 16, paddingHorizontal: 10 },
  // Reaches over the padding of the cells.
  header: { marginBottom: 10, marginHorizontal: -10 },
  cell: { padding: 6 },
});
