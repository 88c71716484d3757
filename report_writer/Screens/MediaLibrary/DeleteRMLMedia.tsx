/*
 * Lists library entries in two columns, each with a way to delete it. A press asks for
 * confirmation and, on consent, edits the report at once, after which the list is gathered again
 * from the changed document. No deletions are collected on the screen, so "DONE" merely goes back,
 * unlike on the deletion screen of a single target, where it is the step that stores them.
 */
import { FlashList } from '@shopify/flash-list';
import { StyleSheet, View } from 'react-native';
import { notices } from '@/platform/notices';
import { DeleteTile } from '../../Components/media/DeleteTile';
import { Page } from '../../Components/page/Page';
import { NoData } from '../../Components/text/NoData';
import { Title } from '../../Components/text/titles';
import { deleteMediaFile } from '../../document/mediaLibrary/changes';
import { deleteListOf, type LibraryEntry } from '../../document/mediaLibrary/entries';
import { useReportNavigation } from '../../navigation/hooks';
import { useEdit } from '../../store/hooks';
import { useGathered } from './useGathered';

const WHAT_GOES = 'It will also be removed from every place in the report that uses it.';

/** Deletes photos and videos from the library, and with that from every place in the report. */
export function DeleteRMLMedia() {
  const navigation = useReportNavigation();
  const edit = useEdit('DeleteRMLMedia, Deleted');
  // Takes the module's own function: an arrow written here would be new at each render and make
  // the hook walk the report again each time.
  const entries = useGathered(deleteListOf);
  const askToDelete = (entry: LibraryEntry) =>
    notices.alert('Are you sure you want to delete the media item?', WHAT_GOES, [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Delete', style: 'destructive', onPress: () => void edit(deleteMediaFile(entry)) },
    ]);
  return (
    <Page title="Media" onPressDone={() => navigation.goBack()} top={<Title name="Delete" />}>
      <FlashList
        data={entries}
        numColumns={2}
        keyExtractor={({ key }) => key}
        maintainVisibleContentPosition={{ disabled: true }}
        contentContainerStyle={styles.grid}
        ListEmptyComponent={<NoData />}
        renderItem={({ item: entry, index }) => (
          <View style={styles.cell}>
            <DeleteTile item={entry.item} index={index} onDelete={() => askToDelete(entry)} />
          </View>
        )}
      />
    </Page>
  );
}

const styles = StyleSheet.create({
  grid: { paddingHorizontal: 10, paddingBottom: 16 },
  cell: { padding: 6 },
});
