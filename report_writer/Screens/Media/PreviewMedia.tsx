/*
 * Finds one item by target and id in the current document and starts playing it as the current
 * page; when the item is not found, the titled page stays with an empty body.
 */
import { StyleSheet } from 'react-native';
import { MediaPage } from '../../Components/media/MediaPager';
import { Page } from '../../Components/page/Page';
import { findMedia } from '../../document/media/items';
import { useParams } from '../../navigation/hooks';
import { useDocument } from '../../store/hooks';

/** Plays one item at once. */
export function PreviewMedia() {
  const { target, id } = useParams<'PreviewMedia'>();
  const item = useDocument((report) => findMedia(report, target, id));
  return (
    <Page title="Media Player" bodyStyle={styles.body}>
      {item && <MediaPage item={item} isCurrent startsPlaying />}
    </Page>
  );
}

const styles = StyleSheet.create({ body: { backgroundColor: '#000000' } });
