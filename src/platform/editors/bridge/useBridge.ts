import { useEffect, useState } from 'react';
import { Platform } from 'react-native';
import { device } from '../../device';
import { editorSession } from './editorSession';
import type { Bridge, EditorProps } from './types';

const webView = {
  style: { flex: 1 },
  scrollEnabled: false,
  bounces: false,
  allowsInlineMediaPlayback: true,
  mediaPlaybackRequiresUserAction: false,
  keyboardDisplayRequiresUserAction: false,
};

/** The properties that connect an editor's page to the app. */
export function useBridge(props: EditorProps): Bridge & { file: string; dom: typeof webView } {
  const [session] = useState(() => editorSession(props, Platform.OS !== 'web'));
  useEffect(() => session.setProps(props));
  useEffect(() => session.begin(), [session]);
  useEffect(
    () =>
      device.onBack(() => {
        void session.bridge.leave();
        return true;
      }),
    [session],
  );
  return { ...session.bridge, file: props.file, dom: webView };
}
