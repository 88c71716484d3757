import { type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { Platform, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Spinner } from '@/components/display/Spinner';
import { newUuid } from '@/platform/uuid';
import { WebPage } from '@/platform/WebPage';
import type { WebPageHandle } from '@/platform/WebPage/types';
import { Theme } from '../../Assets/theme';
import { isHiddenOption } from '../../document/inlineFields/dropdowns';
import type { NarrativeDropdown } from '../../document/types';
import type { FromPage, Order, PageSetup, ToPage } from './messages';
import { pageSource } from './pageSource';

export interface EditorPageHandle {
  /** Gives the page the focus and sends it the order. An order that comes before the page has its text waits. */
  order(order: Order): void;
  /** Replaces the text. The caret and what could be undone are gone. */
  load(text: string): void;
}

interface EditorPageProps {
  /** The stored text; read once. */
  initData: string;
  setup: PageSetup;
  dropdowns: readonly NarrativeDropdown[];
  iniFocus: boolean;
  onMessage(message: FromPage): void;
  style: StyleProp<ViewStyle>;
  ref: Ref<EditorPageHandle>;
}

/** The page keeps the last entry of an id. Here the first one counts, so the list is reversed. */
const selectionsOf = (dropdowns: readonly NarrativeDropdown[]): ToPage => ({
  type: 'selections',
  byId: dropdowns
    .map(({ dropdown_uuid, selected_value }): [string, string] => {
      const selected = String(selected_value ?? '');
      return [dropdown_uuid, isHiddenOption(selected) ? '' : selected];
    })
    .reverse(),
});

/** Key events in a frame do not reach the document around it, where Escape is the back key. */
function passOnEscape() {
  if (Platform.OS === 'web') document.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }));
}

/** The text, shown in a web page that is isolated from the app, because the markup may come from other programs. */
export function EditorPage({ initData, setup, dropdowns, iniFocus, onMessage, style, ref }: EditorPageProps) {
  const [html] = useState(() => pageSource(newUuid()));
  const [isLoaded, setLoaded] = useState(false);
  const page = useRef<WebPageHandle>(null);
  const lastText = useRef(initData);
  /** Undefined once the page has its text. */
  const waiting = useRef<Order[] | undefined>(iniFocus ? [{ type: 'focus' }] : []);

  const post = (message: ToPage) => page.current?.post(JSON.stringify(message));
  const load = (text: string) => {
    lastText.current = text;
    post({ type: 'load', text, setup });
  };
  const order = (next: Order) => {
    if (waiting.current) return void waiting.current.push(next);
    page.current?.focus();
    post(next);
  };
  useImperativeHandle(ref, () => ({ load, order }));

  const selections = JSON.stringify(selectionsOf(dropdowns));
  useEffect(() => {
    if (isLoaded) page.current?.post(selections);
  }, [selections, isLoaded]);

  const receive = (json: string) => {
    const message: FromPage = JSON.parse(json);
    // Also after a phone has loaded the page again.
    if (message.type === 'ready') {
      page.current?.post(selections);
      load(lastText.current);
    }
    if (message.type === 'loaded' && waiting.current) {
      const orders = waiting.current;
      waiting.current = undefined;
      setLoaded(true);
      for (const next of orders) order(next);
    }
    if (message.type === 'change') lastText.current = message.text;
    if (message.type === 'escape') passOnEscape();
    onMessage(message);
  };

  return (
    <View style={style}>
      <WebPage ref={page} title={setup.name} html={html} allowScripts onMessage={receive} />
      {!isLoaded && (
        <Spinner aria-label="Loading" size="large" color={Theme.SECONDARY_BLUE} style={styles.spinner} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ spinner: { position: 'absolute', top: 50, alignSelf: 'center' } });
