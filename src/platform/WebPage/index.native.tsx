import { useImperativeHandle, useRef } from 'react';
import { View } from 'react-native';
import { WebView } from 'react-native-webview';
import { outsideAddress } from './outsideAddress';
import type { WebPageProps } from './types';

export function WebPage({ url, html, allowScripts = false, onMessage, title, style, ref }: WebPageProps) {
  const view = useRef<WebView>(null);
  useImperativeHandle(ref, () => ({
    post: (message) =>
      view.current?.injectJavaScript(
        `window.dispatchEvent(new MessageEvent('message', { data: ${JSON.stringify(message)} })); true;`,
      ),
  }));
  const address = outsideAddress(url);
  return (
    <View style={[{ flex: 1 }, style]}>
      <WebView<object>
        ref={view}
        accessibilityLabel={title}
        source={html === undefined ? { uri: address ?? 'about:blank' } : { html }}
        originWhitelist={html === undefined ? ['http://*', 'https://*', 'about:*'] : ['*']}
        javaScriptEnabled={html === undefined || allowScripts}
        onMessage={onMessage && (({ nativeEvent }) => onMessage(nativeEvent.data))}
      />
    </View>
  );
}
