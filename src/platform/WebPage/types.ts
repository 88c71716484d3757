import type { Ref } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

export interface WebPageHandle {
  /** The page gets it as a `message` event of its window. */
  post(message: string): void;
  /** Gives the page the keyboard's focus. Only then can its script place the caret. */
  focus(): void;
}

export interface WebPageProps {
  /** An outside page. */
  url?: string;
  /**
   * The app's own page instead of an address. It has no access to the app and its data. A phone may load it again at
   * any time.
   */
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
