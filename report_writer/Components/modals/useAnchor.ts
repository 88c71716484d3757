import { type ComponentRef, useEffect, useRef, useState } from 'react';
import { useWindowDimensions, type View } from 'react-native';
import { useKeyboardHeight } from '@/components/hooks/useKeyboardHeight';

export interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** Where the view that gets `ref` and `onLayout` lies in the window, while something floats beside it. */
export function useAnchor(isOpen: boolean) {
  const ref = useRef<ComponentRef<typeof View>>(null);
  const [box, setBox] = useState<Box>();
  const [layouts, setLayouts] = useState(0);
  const window = useWindowDimensions();
  const keyboardHeight = useKeyboardHeight();

  // biome-ignore lint/correctness/useExhaustiveDependencies: each of them can move the view
  useEffect(() => {
    if (isOpen) ref.current?.measureInWindow((x, y, width, height) => setBox({ x, y, width, height }));
    else setBox(undefined);
  }, [isOpen, layouts, window, keyboardHeight]);

  return {
    ref,
    onLayout: () => setLayouts((count) => count + 1),
    box: isOpen ? box : undefined,
    window,
    keyboardHeight,
  };
}
