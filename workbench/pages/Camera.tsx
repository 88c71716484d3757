/*
 * Puts a camera preview, its captures and the last recording on one page, with buttons that drive
 * the preview through a ref. Access is asked for once after mounting, and the preview is drawn
 * only when the camera was granted. Photos and finished recordings both end in one list of file
 * names, while a recording also becomes the source of the player. Failures of the view, a photo, a
 * recording or the player replace the status text.
 */
import { useEffect, useRef, useState } from 'react';
import { Button, StyleSheet, View } from 'react-native';
import { PlainText } from '@/components/text/PlainText';
import { CameraView } from '@/platform/CameraView';
import type { CameraHandle, Recording } from '@/platform/CameraView/types';
import { camera } from '@/platform/camera';
import type { CameraAccess } from '@/platform/camera/types';
import { files } from '@/platform/files';
import { VideoPlayer } from '@/platform/VideoPlayer';

/** The camera's port without the report writer. It lists its captures and plays the last recording. */
export function Camera() {
  const view = useRef<CameraHandle>(null);
  // Kept in a ref because Stop needs the running recording, yet nothing drawn depends on it.
  // Before the first Record it is undefined, and Stop does nothing.
  const recording = useRef<Recording>(undefined);
  // Undefined until the answer arrives, so "Refused" shows only for an explicit false, which then
  // hides any other status.
  const [access, setAccess] = useState<CameraAccess>();
  const [isActive, setActive] = useState(true);
  const [status, setStatus] = useState('Starting');
  const [captures, setCaptures] = useState<string[]>([]);
  const [video, setVideo] = useState<string>();
  useEffect(() => void camera.requestAccess().then(setAccess), []);

  const fail = (error: Error) => setStatus(error.message);
  // Appends to the latest list, as a photo or recording may finish after other captures have been
  // added.
  const list = (file: string) => setCaptures((all) => [...all, file]);
  const record = () => {
    // Without a mounted camera view this gives undefined, and the rest of the chain is skipped.
    recording.current = view.current?.record('on');
    recording.current?.finished.then(async (file) => {
      list(file);
      setVideo(await files.displayUrl(file));
    }, fail);
  };

  return (
    <View style={styles.fill}>
      {access?.camera && (
        <CameraView
          ref={view}
          isActive={isActive}
          hasSound={access.microphone}
          onReady={() => setStatus('Ready')}
          onUnavailable={fail}
          style={styles.fill}
        />
      )}
      {video && <VideoPlayer url={video} isPlaying onError={fail} style={styles.fill} />}
      <PlainText role="status">{access?.camera === false ? 'Refused' : status}</PlainText>
      {captures.map((file) => (
        <PlainText key={file} role="listitem">
          {file}
        </PlainText>
      ))}
      <View style={styles.row}>
        <Button title="Photo" onPress={() => void view.current?.takePhoto('auto').then(list, fail)} />
        <Button title="Zoom" onPress={() => view.current?.setZoom(2)} />
        <Button title="Record" onPress={record} />
        <Button title="Stop" onPress={() => recording.current?.stop()} />
        <Button title={isActive ? 'Rest' : 'Wake'} onPress={() => setActive(!isActive)} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 }, row: { flexDirection: 'row', gap: 4 } });
