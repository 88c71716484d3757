/*
 * Switches between a start page and a full editor, depending on whether a file is picked. The
 * picked file's type chooses the photo or the video editor, and both get the same file, save,
 * close and error props. A save turns the edited file into a URL that can be displayed and keeps
 * it in state. The start page shows that result once closing the editor clears the pick.
 */
import { useState } from 'react';
import { Button, Image, StyleSheet, Switch, View } from 'react-native';
import { loadable } from '@/components/display/loadable';
import { PlainText } from '@/components/text/PlainText';
import { files } from '@/platform/files';
import type { Remembered } from '@/platform/ImageEditor/types';
import { pickers } from '@/platform/pickers';
import type { Picked } from '@/platform/pickers/types';
import { VideoPlayer } from '@/platform/VideoPlayer';

const ImageEditor = loadable(() => import('@/platform/ImageEditor'), 'ImageEditor');
const VideoEditor = loadable(() => import('@/platform/VideoEditor'), 'VideoEditor');

/** Edits a picked photo or video and shows the result. */
export function Editors() {
  const [picked, setPicked] = useState<Picked>();
  const [result, setResult] = useState<{ url: string; isVideo: boolean }>();
  // Held here rather than in the photo editor, so the tool and controls outlive its unmounting and
  // are passed to the next photo.
  const [remembered, setRemembered] = useState<Remembered>({ controls: {}, tool: 'arrow' });
  const [failsOnce, setFailsOnce] = useState(false);

  async function pick() {
    const answer = await pickers.media({ type: 'mixed', limit: 1 });
    // Any other kind of answer leaves the start page as it is.
    if (answer.kind === 'picked') setPicked(answer.files[0]);
  }

  if (picked) {
    // Judged by the type's prefix: "video/mp4" gives true, "image/png" false. The save handler
    // stores the same value with the result, which later picks the player or the image.
    const isVideo = picked.type.startsWith('video/');
    const editor = {
      file: picked.url,
      async onSave(edited: string) {
        // Resetting state does not change the value this call has captured. With the switch on,
        // the check below still sees true and throws, while the next render provides a handler
        // that sees false.
        setFailsOnce(false);
        if (failsOnce) throw new Error('The device is full');
        setResult({ url: await files.displayUrl(edited), isVideo });
      },
      onClose: () => setPicked(undefined),
      onError: console.warn,
    };
    return isVideo ? (
      <VideoEditor {...editor} />
    ) : (
      <ImageEditor {...editor} remembered={remembered} onRemember={setRemembered} />
    );
  }
  return (
    <View style={styles.fill}>
      <Button title="Edit a file" onPress={() => void pick()} />
      <View style={styles.row}>
        <Switch aria-label="The next save fails" value={failsOnce} onValueChange={setFailsOnce} />
        <PlainText>The next save fails</PlainText>
      </View>
      {result?.isVideo && <VideoPlayer url={result.url} style={styles.fill} />}
      {result?.isVideo === false && (
        <Image aria-label="Result" source={{ uri: result.url }} resizeMode="contain" style={styles.fill} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 }, row: { flexDirection: 'row', gap: 8, padding: 8 } });
