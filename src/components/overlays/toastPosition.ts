import { NavigationContext } from '@react-navigation/native';
import { type ComponentRef, type RefObject, use, useEffect, useRef } from 'react';
import type { View } from 'react-native';
import type { Span } from './lowestFreeEdge';

interface Bar {
  view: RefObject<ComponentRef<typeof View> | null>;
  isShown(): boolean;
}

const bars = new Set<Bar>();

/**
 * For the tabs, footers, sheets and main buttons at the foot of the window. While the view is shown, toasts lie above
 * it. Gives the view's `ref`.
 */
export function useKeptClear() {
  const view: Bar['view'] = useRef(null);
  const navigation = use(NavigationContext);
  useEffect(() => {
    const bar = { view, isShown: () => navigation?.isFocused() ?? true };
    bars.add(bar);
    return () => void bars.delete(bar);
  }, [navigation]);
  return view;
}

const measure = ({ view }: Bar) =>
  new Promise<Span>((resolve) => {
    if (!view.current) return resolve({ top: 0, bottom: 0 });
    view.current.measureInWindow((_x, top, _width, height) => resolve({ top, bottom: top + height }));
  });

export const measureBars = (): Promise<Span[]> =>
  Promise.all([...bars].filter((bar) => bar.isShown()).map(measure));
