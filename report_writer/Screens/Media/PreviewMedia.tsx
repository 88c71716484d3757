import { useState } from 'react';
import { ActivityIndicator, StyleSheet } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { VideoPlayer } from '@/platform/VideoPlayer';
import { Theme } from '../../Assets/theme';
import { useMediaUrl } from '../../Components/media/useMediaUrl';
import { Page } from '../../Components/page/Page';
import { findMedia } from '../../document/media/items';
import { useParams } from '../../navigation/hooks';
import { useDocument } from '../../store/hooks';

export function PreviewMedia() {
  const { target, id } = useParams<'PreviewMedia'>();
  const item = useDocument((report) => findMedia(report, target, id));
  const url = useMediaUrl(item, 'full');
  const [hasFailed, setFailed] = useState(false);
  return (
    <Page title="Media Player" backgroundColor="black" bodyStyle={styles.body}>
      {url === undefined ? (
        <ActivityIndicator aria-label="Loading" size="large" color={Theme.White} />
      ) : url && !hasFailed ? (
        <VideoPlayer url={url} isPlaying onError={() => setFailed(true)} style={styles.player} />
      ) : (
        <PlainText role="alert" style={styles.text}>
          This video can't be played.
        </PlainText>
      )}
    </Page>
  );
}

const styles = StyleSheet.create({
  body: { justifyContent: 'center' },
  player: { flex: 1 },
  text: { fontSize: 16, textAlign: 'center', color: Theme.White },
});
