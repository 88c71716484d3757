import { useImperativeHandle, useLayoutEffect, useRef } from 'react';
import { Text, View } from 'react-native';
import { links } from '../links';
import { outsideAddress } from './outsideAddress';
import type { WebPageProps } from './types';

const frame = { border: 0, flex: 1, width: '100%', minHeight: 0 } as const;
const link = { padding: 12, textAlign: 'center', fontSize: 14, color: '#1F5FA8' } as const;

export function WebPage({
  url,
  html,
  allowScripts = false,
  onMessage,
  title = '',
  style,
  ref,
}: WebPageProps) {
  const view = useRef<HTMLIFrameElement>(null);
  // `html` in its sandbox has no origin that could be given here.
  useImperativeHandle(ref, () => ({
    post: (message) => view.current?.contentWindow?.postMessage(message, '*'),
    focus: () => view.current?.focus({ preventScroll: true }),
  }));

  // Not `useEffect`, which could run after the page's first message.
  useLayoutEffect(() => {
    if (!onMessage) return;
    const received = ({ source, data }: MessageEvent) => {
      if (source === view.current?.contentWindow && typeof data === 'string') onMessage(data);
    };
    window.addEventListener('message', received);
    return () => window.removeEventListener('message', received);
  }, [onMessage]);

  const address = outsideAddress(url);
  return (
    <View style={[{ flex: 1 }, style]}>
      {html === undefined ? (
        <iframe ref={view} title={title} src={address} style={frame} />
      ) : (
        <iframe
          ref={view}
          title={title}
          srcDoc={html}
          sandbox={allowScripts ? 'allow-scripts' : ''}
          style={frame}
        />
      )}
      {address && html === undefined && (
        // some sites refuse to be shown inside another page
        <Text allowFontScaling={false} role="link" style={link} onPress={() => void links.open(address)}>
          Open in browser
        </Text>
      )}
    </View>
  );
}
