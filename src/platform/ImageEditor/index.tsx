import { View } from 'react-native';
import { useBridge } from '../editors/bridge/useBridge';
import PhotoPage from './PhotoPage';
import type { ImageEditorProps } from './types';

/** Large: import it with `import()`. */
export function ImageEditor({ remembered, onRemember, ...props }: ImageEditorProps) {
  const bridge = useBridge(props);
  return (
    <View style={{ flex: 1 }}>
      <PhotoPage key={props.file} {...bridge} remembered={remembered} onRemember={onRemember} />
    </View>
  );
}
