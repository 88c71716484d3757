/*
 * Lets the user drag a target's media into a new order. A drop puts the ids into local state,
 * which is laid over the listed items for display and also starts a timer. The timer and "DONE"
 * end in the same save, which clears that state and writes the order to the document. While the
 * state is undefined, the stored order is shown and nothing waits to be saved.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { Theme } from '../../Assets/theme';
import { ScrollingDragList } from '../../Components/DragList';
import { ImageViewer } from '../../Components/media/ImageViewer';
import { announce, labelOf, nameOfItem, withCount } from '../../Components/media/mediaTexts';
import { Page } from '../../Components/page/Page';
import { Title } from '../../Components/text/titles';
import { inOrder } from '../../document/inOrder';
import { orderMedia } from '../../document/media/items';
import { useParams, useReportNavigation } from '../../navigation/hooks';
import { useEdit } from '../../store/hooks';
import { useListedMedia } from './useListedMedia';

const SAVE_AFTER_MS = 7000;

/** The order is saved by "DONE", or by itself a while after the last drop. The back arrow stores nothing. */
export function ReorderMedia() {
  const { target } = useParams<'ReorderMedia'>();
  const navigation = useReportNavigation();
  const edit = useEdit('ReorderMedia, UpdateTemplate');
  const listed = useListedMedia(target);
  const [unsaved, setUnsaved] = useState<string[]>();
  const items = unsaved ? inOrder(listed, unsaved, 0, ({ id }) => id) : listed;

  const save = async () => {
    if (!unsaved) return;
    // Cleared before the edit, so the next render drops the timer and this order is not saved a
    // second time. The ids to store are still held by this call's own variable.
    setUnsaved(undefined);
    if (await edit(orderMedia(target, unsaved))) announce(target, 'Media order changed.');
  };
  // Runs the save of the latest render, without being a dependency that would restart the timer at
  // other renders.
  const saveLater = useEffectEvent(save);
  // Each drop clears the old timer and starts a new one: drops at 0 and 5 seconds are saved
  // together at 12. Unmounting clears it too, which is why going back stores nothing.
  useEffect(() => {
    if (!unsaved) return;
    const timer = setTimeout(() => void saveLater(), SAVE_AFTER_MS);
    return () => clearTimeout(timer);
  }, [unsaved]);

  return (
    <Page
      title={withCount(labelOf(target), items.length)}
      onPressDone={() => {
        void save();
        navigation.goBack();
      }}
    >
      <ScrollingDragList
        items={items}
        keyOf={({ id }) => id}
        nameOf={(item) => nameOfItem(item, items.indexOf(item))}
        columns={2}
        gap={12}
        onReorder={setUnsaved}
        contentStyle={styles.content}
        header={
          <>
            <Title name="Change Media Order" customStyle={styles.heading} />
            <PlainText style={styles.note}>
              Drag and drop photos to place them in the order you'd like them to appear.
            </PlainText>
          </>
        }
        renderItem={(item, handle) => (
          <ImageViewer item={item} imageStyle={styles.picture}>
            <View style={styles.handle}>{handle}</View>
          </ImageViewer>
        )}
      />
    </Page>
  );
}

const styles = StyleSheet.create({
  content: { paddingHorizontal: 16, paddingBottom: 40 },
  heading: { marginHorizontal: 0, marginTop: 24, marginBottom: 8 },
  note: { marginBottom: 20, fontSize: 15, color: Theme.DISABLED },
  picture: { aspectRatio: 1.2, borderRadius: 4 },
  handle: {
    position: 'absolute',
    top: 6,
    left: 6,
    borderRadius: 6,
    backgroundColor: 'rgba(255, 255, 255, 0.92)',
  },
});
