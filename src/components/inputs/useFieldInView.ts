import { createContext, type RefObject, use, useRef, useState } from 'react';
import type { HostInstance, ScrollViewInstance, ScrollViewProps } from 'react-native';
import { focusedField } from './focusedField';

const MARGIN = 16;

type Reveal = (view: HostInstance | null) => void;

const OfForm = createContext<Reveal>(() => {});
export const RevealInForm = OfForm.Provider;

/**
 * For a field in a web view, such as the text editor. React Native does not know when it has the focus, so it must call
 * this function with its view then.
 */
export const useReveal = () => use(OfForm);

type Scrolling = Pick<ScrollViewProps, 'onScroll' | 'onLayout' | 'scrollEventThrottle'>;

/**
 * When the keyboard makes a scroll view lower, the field that has the focus stays in view. `given` holds further
 * listeners of the scroll view.
 */
export function useFieldInView(
  scroll: RefObject<ScrollViewInstance | null>,
  given: Scrolling = {},
): [Scrolling, Reveal] {
  const offset = useRef(0);
  const room = useRef(0);
  const webField = useRef<HostInstance>(null);

  const [reveal] = useState(() => () => {
    const content = scroll.current?.getInnerViewRef();
    if (!content) return;
    (focusedField(content) ?? webField.current)?.measureLayout(
      content,
      (_x, top, _width, height) => {
        // A field that is taller than the room shows its start.
        const least = Math.min(top, top + height + MARGIN - room.current);
        if (least > offset.current) scroll.current?.scrollTo({ y: least });
      },
      // The focused field is on another page.
      () => {},
    );
  });
  const [revealWebField] = useState(
    (): Reveal => (view) => {
      webField.current = view;
      reveal();
    },
  );
  return [
    {
      scrollEventThrottle: given.scrollEventThrottle ?? 100,
      onScroll(event) {
        offset.current = event.nativeEvent.contentOffset.y;
        given.onScroll?.(event);
      },
      onLayout(event) {
        const { height } = event.nativeEvent.layout;
        const hasGrown = room.current > 0 && height > room.current;
        room.current = height;
        // The keyboard has closed. The web view has no focus any more, and the user may have scrolled away from a field.
        if (hasGrown) webField.current = null;
        else reveal();
        given.onLayout?.(event);
      },
    },
    revealWebField,
  ];
}
