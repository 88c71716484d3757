/*
 * Keeps the focused field and the scroll position in refs, so neither causes a redraw, and
 * compares positions in the window at each new layout of the scroll view.
 */
import { type ComponentRef, useCallback, useRef } from 'react';
import type { ScrollView, ScrollViewProps } from 'react-native';
import type { InputHandle } from '@/components/inputs/QavInput';

const MARGIN = 12;

/** The keyboard makes a page's scroll view lower. This scrolls it so far that the focused field still shows. */
export function useFieldInView() {
  const list = useRef<ComponentRef<typeof ScrollView>>(null);
  const focused = useRef<InputHandle | null>(null);
  // `scrollTo` takes an absolute position, so the hidden part has to be added to this.
  const offset = useRef(0);

  const keepInView = useCallback((field: InputHandle | null) => {
    focused.current = field;
  }, []);
  const reveal = () =>
    list.current?.getNativeScrollRef()?.measureInWindow((_x, top, _width, room) =>
      focused.current?.measureInWindow((_x, y, _width, height) => {
        // A field at 500 that is 40 high, in a view from 100 to 500, gives 500 + 40 + 12 - 500 =
        // 52 to scroll.
        const hidden = y + height + MARGIN - (top + room);
        if (hidden > 0) list.current?.scrollTo({ y: offset.current + hidden });
      }),
    );
  const onScroll: ScrollViewProps['onScroll'] = (event) => {
    offset.current = event.nativeEvent.contentOffset.y;
  };
  return { keepInView, scrollProps: { ref: list, onLayout: reveal, onScroll, scrollEventThrottle: 100 } };
}
