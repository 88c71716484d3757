import { View } from 'react-native';
import type { EditorProps } from '../editors/bridge/types';
import { useBridge } from '../editors/bridge/useBridge';
import { settings } from '../settings';
import VideoPage from './VideoPage';

/** The result is H.264 in MP4. Large: import it with `import()`. */
export function VideoEditor(props: EditorProps) {
  const bridge = useBridge(props);
  return (
    <View style={{ flex: 1 }}>
      <VideoPage key={props.file} {...bridge} soundTracks={settings.soundTracks.filter(Boolean)} />
    </View>
  );
}
