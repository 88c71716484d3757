import type { ReactElement } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import type { MediaItem } from '../../document/types';

interface MediaGridProps {
  items: readonly MediaItem[];
  header: ReactElement;
  renderCell: (item: MediaItem, place: number) => ReactElement;
}

/** Two columns. Only the rows near the screen are drawn, and look for their thumbnails. */
export const MediaGrid = ({ items, header, renderCell }: MediaGridProps) => (
  <FlatList
    data={items}
    numColumns={2}
    keyExtractor={({ id }) => id}
    initialNumToRender={8}
    windowSize={7}
    keyboardShouldPersistTaps="handled"
    ListHeaderComponent={header}
    ListHeaderComponentStyle={styles.header}
    columnWrapperStyle={styles.row}
    contentContainerStyle={styles.content}
    renderItem={({ item, index }) => <View style={styles.cell}>{renderCell(item, index)}</View>}
  />
);

const styles = StyleSheet.create({
  content: { paddingVertical: 16 },
  header: { marginBottom: 10 },
  row: { paddingHorizontal: 10 },
  cell: { width: '50%', padding: 6 },
});
