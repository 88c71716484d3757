/*
 * Shows the two drag lists with the same row drawing but different owners of the order.
 * `StoredLines` reads its items from the report and sends each move back as an edit, so the new
 * order returns through the document. `PhotoGrid` keeps its order in local state, and it is lost
 * when the grid unmounts.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { Theme } from '../../report_writer/Assets/theme';
import { DragList, ScrollingDragList } from '../../report_writer/Components/DragList';
import { changeCategory } from '../../report_writer/document/change';
import { findCategory, live } from '../../report_writer/document/find';
import { inOrder } from '../../report_writer/document/inOrder';
import { useDocument, useEdit } from '../../report_writer/store/hooks';

/**
 * Names the category by template and name. Reading and editing must use the same pair, or a move
 * would be saved to a category other than the one shown.
 */
export const ROOF = { template: 'Home', category: 'Roof' };

/**
 * The list supplies the handle and the row only places it. The name takes the free width, which
 * pushes the handle to the end.
 */
const drawRow = (name: string, handle: ReactNode) => (
  <View style={styles.row}>
    <PlainText style={styles.name}>{name}</PlainText>
    {handle}
  </View>
);

/** The lines of the stored report: each move is saved. */
export function StoredLines() {
  // The category may not be found, hence the optional access before `live`.
  const lines = useDocument((report) => live(findCategory(report, ROOF)?.lines));
  const edit = useEdit('StoredLines, reorder');
  const [saves, setSaves] = useState(0);
  // The keys are the `uuid` values that `keyOf` returns, in the order after the move.
  const reorder = async (keys: string[]) => {
    // The change is a function of the category it is handed, so it orders `roof.lines` as they are
    // at that point and not the `lines` of this render, which have been through `live`.
    const isSaved = await edit(
      changeCategory(ROOF, (roof) => ({ ...roof, lines: inOrder(roof.lines, keys, 0) })),
    );
    // Only an edit reported as saved counts. The updater form matters after the wait, when a count
    // read earlier could be out of date.
    if (isSaved) setSaves((count) => count + 1);
  };
  return (
    <View style={styles.list}>
      <DragList
        items={lines}
        keyOf={({ uuid }) => uuid}
        nameOf={({ prompt }) => prompt}
        gap={8}
        renderItem={({ prompt }, handle) => drawRow(prompt, handle)}
        onReorder={(keys) => void reorder(keys)}
      />
      <PlainText>{`Saved ${saves}: ${lines.map(({ prompt }) => prompt).join(', ')}`}</PlainText>
    </View>
  );
}

export function PhotoGrid() {
  // The initialiser function runs only on the first render. Items are their own keys through
  // `String`, so they must be unique, and the reordered keys can be stored directly as the new
  // items.
  const [photos, setPhotos] = useState(() => Array.from({ length: 40 }, (_, index) => `Photo ${index + 1}`));
  return (
    <ScrollingDragList
      items={photos}
      keyOf={String}
      nameOf={String}
      columns={2}
      gap={8}
      contentStyle={styles.list}
      renderItem={drawRow}
      onReorder={setPhotos}
    />
  );
}

const styles = StyleSheet.create({
  list: { gap: 8, paddingHorizontal: 16, paddingBottom: 16 },
  row: {
    paddingLeft: 14,
    flexDirection: 'row',
    alignItems: 'center',
    borderWidth: 1,
    borderRadius: 8,
    borderColor: Theme.LIGHT_GREY,
    backgroundColor: Theme.White,
  },
  name: { flex: 1, fontSize: 16 },
});
