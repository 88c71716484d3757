import { type ComponentRef, useEffect, useRef } from 'react';
import { Platform, type ScrollView } from 'react-native';

/** In pixels: a mouse moves about this far during a click. */
const CLICK_SLACK = 5;

/** Lets the mouse drag a horizontal scroll view, as a finger does. Give it the ref. */
export function useMouseScroll() {
  const ref = useRef<ComponentRef<typeof ScrollView>>(null);
  useEffect(() => {
    if (Platform.OS === 'web' && ref.current) return followMouse(ref.current as unknown as HTMLElement);
  }, []);
  return ref;
}

function followMouse(view: HTMLElement) {
  const listening = new AbortController();
  const options = { signal: listening.signal, capture: true };
  let start: { x: number; scrollLeft: number } | undefined;
  let isDragged = false;

  const press = (event: PointerEvent) => {
    isDragged = false;
    // The view itself is hit only on its scroll bar.
    const isOnContent = event.target !== view && view.contains(event.target as Node);
    const canDrag = event.pointerType === 'mouse' && isOnContent;
    start = canDrag ? { x: event.clientX, scrollLeft: view.scrollLeft } : undefined;
  };
  const move = (event: PointerEvent) => {
    if (!start || event.buttons !== 1) return;
    isDragged ||= Math.abs(event.clientX - start.x) > CLICK_SLACK;
    if (isDragged) view.scrollLeft = start.scrollLeft + start.x - event.clientX;
  };
  // After a drag the same cell is still under the pointer, and the click would tick it.
  const click = (event: MouseEvent) => isDragged && event.stopPropagation();

  window.addEventListener('pointerdown', press, options);
  window.addEventListener('pointermove', move, options);
  view.addEventListener('click', click, options);
  view.style.userSelect = 'none';
  return () => listening.abort();
}
