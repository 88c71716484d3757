import { renderHook } from '@testing-library/react';
import type {
  LayoutChangeEvent,
  NativeScrollEvent,
  NativeSyntheticEvent,
  ScrollViewInstance,
} from 'react-native';
import { expect, it, vi } from 'vitest';
import { useFieldInView } from './useFieldInView';

it('scrolls to the focused field when the keyboard opens, and leaves the user alone when it closes', () => {
  const field = document.body.appendChild(document.createElement('input'));
  const measureLayout = (_: unknown, tell: (...box: number[]) => void) => tell(0, 1500, 100, 40);
  Object.assign(field, { measureLayout });
  const scrollTo = vi.fn();
  const scroll = {
    current: { getInnerViewRef: () => document.body, scrollTo } as unknown as ScrollViewInstance,
  };
  const [listeners] = renderHook(() => useFieldInView(scroll)).result.current;
  const becomes = (height: number) =>
    listeners.onLayout?.({ nativeEvent: { layout: { height } } } as LayoutChangeEvent);
  const scrollsTo = (y: number) =>
    listeners.onScroll?.({
      nativeEvent: { contentOffset: { y } },
    } as NativeSyntheticEvent<NativeScrollEvent>);

  becomes(1000);
  field.focus();
  becomes(400);
  expect(scrollTo.mock.calls).toEqual([[{ y: 1156 }]]);
  scrollsTo(0);
  // Android's back key closes the keyboard, and the field keeps the focus.
  becomes(1000);
  expect(scrollTo).toHaveBeenCalledOnce();
});
