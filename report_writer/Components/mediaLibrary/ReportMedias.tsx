/*
 * Shows library entries as a grid under the filter bar and reports presses to its owner. The
 * filter lives here, while the choice belongs to the owner and comes in as keys. An entry has to
 * pass the filter and then the rule on failed uploads before it gets a cell. The failed ids follow
 * the upload queue, so cells can appear, vanish or change their label while the grid is open.
 */
import { FlashList } from '@shopify/flash-list';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Icon } from '@/components/icons/Icon';
import { PlainText } from '@/components/text/PlainText';
import { Theme } from '../../Assets/theme';
import type { LibraryEntry } from '../../document/mediaLibrary/entries';
import { filtered, type LibraryFilter, uploadersOf } from '../../document/mediaLibrary/filters';
import { Touchable } from '../buttons/Touchable';
import { ImageViewer } from '../media/ImageViewer';
import { nameOfItem } from '../media/mediaTexts';
import { FilterBar } from './FilterBar';
import { useFailedUploads } from './useFailedUploads';

interface ReportMediasProps {
  entries: readonly LibraryEntry[];
  numColumns: number;
  /** What the grid starts on. */
  selectedFilter?: LibraryFilter['usage'];
  /** Without it, a placed photo whose upload has failed is left out. The library's own files always show. */
  showFailed?: boolean;
  /** The keys of the chosen entries. With it the cells are check boxes. */
  selectedData?: readonly string[];
  /**
   * Also gets the filter in force at the time of the press.
   */
  onPress: (entry: LibraryEntry, filter: LibraryFilter) => void;
}

/**
 * Has one entry for each kind of the filter and completes the text of the empty grid, as in 'No
 * videos are in the report library.'
 */
const NOUNS = { All: 'images or videos', Images: 'images', Videos: 'videos' };

/** The grid of the report's media library, under its filters. */
export function ReportMedias(props: ReportMediasProps) {
  const { entries, numColumns, selectedFilter = 'All', showFailed = false, selectedData, onPress } = props;
  // `selectedFilter` is only the starting value. A later change of the prop does not move the
  // filter.
  const [filter, setFilter] = useState<LibraryFilter>({ kind: 'All', usage: selectedFilter, sort: 'Newest' });
  const failedIds = useFailedUploads();
  // An original that was made from its edit has the edit's id, but not its failure.
  const hasFailed = ({ item, source }: LibraryEntry) => source !== 'original' && failedIds.has(item.id);
  // Take three entries with a failed id: the one with source 'file' stays, the one with source
  // 'original' stays because it never counts as failed, and one with another source goes unless
  // `showFailed` is set.
  const shown = filtered(entries, filter).filter(
    (entry) => showFailed || entry.source === 'file' || !hasFailed(entry),
  );

  // Without `selectedData` the selection is undefined, not false, so the cell is a plain button
  // with no checked state. The index is the place in the shown list, not in `entries`.
  const renderCell = ({ item: entry, index }: { item: LibraryEntry; index: number }) => {
    const isSelected = selectedData?.includes(entry.key);
    return (
      <Touchable
        role={selectedData ? 'checkbox' : 'button'}
        aria-label={nameOfItem(entry.item, index) + (hasFailed(entry) ? ', upload failed' : '')}
        aria-checked={isSelected}
        onPress={() => onPress(entry, filter)}
        style={styles.cell}
      >
        <ImageViewer
          item={entry.item}
          isSelected={isSelected}
          hasFailedUpload={hasFailed(entry)}
          imageStyle={styles.picture}
        >
          {isSelected && <View style={[StyleSheet.absoluteFill, styles.chosen]} />}
        </ImageViewer>
      </Touchable>
    );
  };

  // Uploaders are taken from all entries of the kind, not from those shown. Otherwise picking one
  // user would remove the others from the menu. The list's key reads like 'All,Unused,Newest', so
  // a change in any of the three mounts a new list.
  return (
    <View style={styles.fill}>
      <FilterBar filter={filter} uploaders={uploadersOf(entries, filter.kind)} onChange={setFilter} />
      {shown.length === 0 ? (
        <View style={styles.empty}>
          <Icon name="MaterialCommunityIcons/cancel" size={40} color={Theme.MILD_GREY} />
          <PlainText
            style={styles.emptyText}
          >{`No ${NOUNS[filter.kind]} are in the\n report library.`}</PlainText>
        </View>
      ) : (
        <FlashList
          // Another filter or order begins at its top.
          key={Object.values(filter).join()}
          data={shown}
          numColumns={numColumns}
          keyExtractor={({ key }) => key}
          maintainVisibleContentPosition={{ disabled: true }}
          contentContainerStyle={styles.grid}
          renderItem={renderCell}
        />
      )}
    </View>
  );
}

/**
 * The frame of a chosen cell is laid over the picture, so choosing does not shift or shrink
 * anything.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  grid: { paddingHorizontal: 11, paddingBottom: 11 },
  cell: { margin: 5, borderRadius: 6 },
  picture: { aspectRatio: 1, borderRadius: 6 },
  chosen: { borderWidth: 3, borderRadius: 6, borderColor: Theme.SECONDARY_BLUE },
  empty: { flex: 1, padding: 24, alignItems: 'center', justifyContent: 'center', gap: 10 },
  emptyText: { fontSize: 16, textAlign: 'center', color: Theme.DISABLED },
});
