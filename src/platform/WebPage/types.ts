import type { Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export interface WebPageHandle {
  /** The page gets it as a `message` event of its window. */
  post(message: string): void;
  /** Sends the keys to the page. Only then can its script put the caret somewhere. */
  focus(): void;
}

export interface WebPageProps {
  /** An outside page. */
  url?: string;
  /** A page of ours in place of an address. It is cut off from the app and its data. A phone may load it again at any time. */
  html?: string;
  /** Whether scripts run in `html`; an outside page always runs its own. */
  allowScripts?: boolean;
  /**
   * Gets what the page sends: with `ReactNativeWebView.postMessage(text)` where that object exists (Android's
   * fallback bridge takes no second argument), else with `parent.postMessage(text, '*')`.
   */
  onMessage?(message: string): void;
  /** Read by screen readers. */
  title?: string;
  style?: StyleProp<ViewStyle>;
  ref?: Ref<WebPageHandle>;
}
