import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { fromBase64, toBase64 } from '@/platform/base64';
import type { Bridge } from '@/platform/editors/bridge/types';
import PhotoPage from '@/platform/ImageEditor/PhotoPage';

const SIZE = { width: 1200, height: 800 };

/** Grey, with a green square of 200 pixels in its top left corner. */
function samplePhoto(): Uint8Array<ArrayBuffer> {
  const canvas = Object.assign(document.createElement('canvas'), SIZE);
  const context = canvas.getContext('2d')!;
  context.fillStyle = '#808080';
  context.fillRect(0, 0, SIZE.width, SIZE.height);
  context.fillStyle = '#00ff00';
  context.fillRect(0, 0, 200, 200);
  return fromBase64(canvas.toDataURL('image/jpeg').split(',')[1]!);
}

/** What a phone's app does for the page: only texts pass. Here the photo and the result lie in memory. */
function bridgeInMemory(onSaved: (address: string) => void): Bridge {
  const photo = samplePhoto();
  let result = new Uint8Array();
  return {
    isInWebView: true,
    sizeOf: async () => photo.length,
    read: async (_file, start, end) => toBase64(photo.subarray(start, end)),
    pick: async () => [],
    download: async () => '',
    async beginResult() {
      result = new Uint8Array();
    },
    async writeResult(position, piece) {
      const bytes = fromBase64(String(piece));
      const longer = new Uint8Array(Math.max(result.length, position + bytes.length));
      longer.set(result);
      longer.set(bytes, position);
      result = longer;
    },
    dropResult: async () => {},
    saveResult: async () => onSaved(`data:image/jpeg;base64,${toBase64(result)}`),
    setHasChanges: async () => {},
    leave: async () => {},
    reportFailure: async (text, cause) => console.warn(text, cause),
  };
}

/** The photo editor as it runs on phones, in any browser and without stored files. It shows the result. */
export function PhotoInWebView() {
  const [result, setResult] = useState<string>();
  const [bridge] = useState(() => bridgeInMemory(setResult));
  if (result)
    return <Image aria-label="Result" source={{ uri: result }} resizeMode="contain" style={styles.fill} />;
  return (
    <View style={styles.fill}>
      <PhotoPage
        {...bridge}
        file="photo.jpg"
        remembered={{ controls: {}, tool: 'arrow' }}
        onRemember={async () => {}}
      />
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
