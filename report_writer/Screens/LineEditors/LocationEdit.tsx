/*
 * Edits the word columns of a template's location list, where words can be added, removed and
 * reordered within their column. The columns read from the document are not altered; a touched
 * column gets an entry in a map under its index, with its words before and after the edits.
 * Rendering prefers the edited words to the stored ones, and DONE passes the whole map on as one
 * edit.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedRef } from 'react-native-reanimated';
import { NameSheet } from '../../Components/actions/NameSheet';
import { useSaveAndLeave } from '../../Components/actions/useSaveAndLeave';
import { BorderLessButton } from '../../Components/buttons/buttons';
import { DragList } from '../../Components/DragList';
import { Page } from '../../Components/page/Page';
import { findTemplate } from '../../document/find';
import {
  addWord,
  type ColumnEdit,
  type LocationWord,
  locationColumns,
  orderWords,
  removeWord,
  updateLocationData,
} from '../../document/lines/locations';
import { useParams } from '../../navigation/hooks';
import { useDocument } from '../../store/hooks';
import { Tile } from './Tile';

/** The location words of a template. Nothing is written before DONE. */
export function LocationEdit() {
  const { at } = useParams<'LocationEdit'>();
  const stored = locationColumns(useDocument((report) => findTemplate(report, at)?.location_data));
  // A missing index means an untouched column. If only the second column was changed, the map is {
  // 1: { before, after } }.
  const [edits, setEdits] = useState<Partial<Record<number, ColumnEdit>>>({});
  // An entry stays once it is made, so adding a word and removing it again still counts as an
  // edit.
  const hasEdits = Object.keys(edits).length > 0;
  const { save, isSaving } = useSaveAndLeave('LocationEdit, updateLocationData', hasEdits);
  // Column 0 is a valid value, so the sheet is shown by comparing with undefined and not by
  // truthiness.
  const [addingTo, setAddingTo] = useState<number>();
  const scrollRef = useAnimatedRef<Animated.ScrollView>();

  const change = (index: number, next: (words: LocationWord[]) => LocationWord[]) =>
    setEdits((old) => {
      // The first change takes this from the stored column and later ones carry it over, so it
      // remains the starting list even if the document changes in between.
      const before = old[index]?.before ?? stored[index] ?? [];
      // Each step builds on the previous result: adding A to [X] and then removing X ends with
      // before [X] and after [A].
      return { ...old, [index]: { before, after: next(old[index]?.after ?? before) } };
    });

  return (
    <Page
      title="Edit location list"
      onPressDone={() => save(updateLocationData(at, edits))}
      isDoneDisabled={isSaving}
    >
      <Animated.ScrollView ref={scrollRef} contentContainerStyle={styles.columns}>
        {stored.map((column, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: always the same three columns
          <View key={index} role="group" aria-label={`Column ${index + 1}`} style={styles.column}>
            <DragList
              items={edits[index]?.after ?? column}
              keyOf={({ key }) => key}
              nameOf={({ entry }) => entry.value}
              renderItem={({ key, entry }, handle) => (
                <Tile
                  name={entry.value}
                  handle={handle}
                  onRemove={() => change(index, (words) => removeWord(words, key))}
                />
              )}
              onReorder={(keys) => change(index, (words) => orderWords(words, keys))}
              gap={8}
              scrollRef={scrollRef}
            />
            <BorderLessButton
              name="Add new location"
              icon="MaterialIcons/add-circle-outline"
              onItemClick={() => setAddingTo(index)}
              customStyle={styles.add}
              textStyle={styles.addText}
            />
          </View>
        ))}
      </Animated.ScrollView>
      {addingTo !== undefined && (
        <NameSheet
          title="Add location"
          label="Location name"
          action="DONE"
          onSave={(value) => {
            // This goes into local state only and has no write that could fail, so success is
            // reported straight away.
            change(addingTo, (words) => addWord(words, addingTo, value));
            return true;
          }}
          onClose={() => setAddingTo(undefined)}
        />
      )}
    </Page>
  );
}

const styles = StyleSheet.create({
  columns: { paddingHorizontal: 8, paddingVertical: 16, flexDirection: 'row', gap: 6 },
  column: { flex: 1 },
  add: { margin: 0, marginTop: 8, paddingHorizontal: 4, justifyContent: 'flex-start' },
  addText: { fontSize: 14, letterSpacing: 0, textAlign: 'left', textTransform: 'none' },
});
