/*
 * Collects deletions on the screen and writes them to the report in one edit. A tap adds an id to
 * local state, which hides the item and lowers the count in the title, while the document stays as
 * it is. Both ways out pass through one function, which asks first when something was removed;
 * "DONE" also hands it the edit to run on consent.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { notices } from '@/platform/notices';
import { DeleteTile } from '../../Components/media/DeleteTile';
import { announce, labelOf, withCount } from '../../Components/media/mediaTexts';
import { Page } from '../../Components/page/Page';
import { Title } from '../../Components/text/titles';
import { deleteMedia } from '../../document/media/items';
import { useParams, useReportNavigation } from '../../navigation/hooks';
import { useEdit } from '../../store/hooks';
import { MediaGrid } from './MediaGrid';
import { useListedMedia } from './useListedMedia';

/** Items leave the grid at a tap, and the report when "DONE" is confirmed. */
export function DeleteMedia() {
  const { target, mode } = useParams<'DeleteMedia'>();
  const navigation = useReportNavigation();
  const edit = useEdit('DeleteMedia, Deleted');
  const [removed, setRemoved] = useState<string[]>([]);
  // Filters the live list, so an item that arrives while the screen is open appears here and is
  // not among the ids to delete.
  const items = useListedMedia(target, mode).filter(({ id }) => !removed.includes(id));

  const remove = (id: string) => {
    // The updater form keeps both ids when two tiles are tapped before the next render.
    setRemoved((ids) => [...ids, id]);
    announce(target, 'File Deleted.');
  };
  const leaveAfterAsking = (title: string, message: string, confirmed?: () => void) => {
    // With no tap there is nothing to lose or to delete, so there is no question and no edit.
    if (removed.length === 0) return navigation.goBack();
    const onPress = () => {
      confirmed?.();
      navigation.goBack();
    };
    notices.alert(title, message, [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Ok', style: 'destructive', onPress },
    ]);
  };

  return (
    <Page
      title={withCount(labelOf(target), items.length)}
      goBack={() =>
        leaveAfterAsking(
          'Discard Changes',
          'Are you sure you want to discard your changes? This action cannot be undone.',
        )
      }
      onPressDone={() =>
        leaveAfterAsking(
          'Permanently Delete Media',
          'Are you sure you want to delete this media? This action cannot be undone.',
          () => void edit(deleteMedia(target, removed)),
        )
      }
    >
      <MediaGrid
        items={items}
        header={<Title name="Delete Media" customStyle={styles.heading} />}
        renderCell={(item, index) => (
          <DeleteTile item={item} index={index} onDelete={() => remove(item.id)} />
        )}
      />
    </Page>
  );
}

const styles = StyleSheet.create({
  heading: { marginTop: 8, marginBottom: 0 },
});
