import { useImperativeHandle, useRef, useState } from 'react';
import { View } from 'react-native';
import { WebView } from 'react-native-webview';
import { outsideAddress } from './outsideAddress';
import type { WebPageProps } from './types';

const ownPage = {
  // Another page in its place could send messages as if it were ours.
  onShouldStartLoadWithRequest: ({ url }: { url: string }) => url === 'about:blank',
  keyboardDisplayRequiresUserAction: false,
  nestedScrollEnabled: true,
};

export function WebPage({ url, html, allowScripts = false, onMessage, title, style, ref }: WebPageProps) {
  const view = useRef<WebView>(null);
  useImperativeHandle(ref, () => ({
    post: (message) =>
      view.current?.injectJavaScript(
        `window.dispatchEvent(new MessageEvent('message', { data: ${JSON.stringify(message)} })); true;`,
      ),
    focus: () => view.current?.requestFocus(),
  }));
  // The system may end a web view's process; the view is then blank until it is made anew.
  const [generation, setGeneration] = useState(0);
  const restart = () => setGeneration(generation + 1);
  const address = outsideAddress(url);
  return (
    <View style={[{ flex: 1 }, style]}>
      <WebView<object>
        key={generation}
        ref={view}
        onContentProcessDidTerminate={restart}
        onRenderProcessGone={restart}
        {...(html !== undefined && ownPage)}
        accessibilityLabel={title}
        source={html === undefined ? { uri: address ?? 'about:blank' } : { html }}
        originWhitelist={html === undefined ? ['http://*', 'https://*', 'about:*'] : ['*']}
        javaScriptEnabled={html === undefined || allowScripts}
        onMessage={onMessage && (({ nativeEvent }) => onMessage(nativeEvent.data))}
      />
    </View>
  );
}
