// How far a scroll view moves, and what it tells the app of that.
import type { Screen } from './screen';
import type { Box, View } from './types';

/** What the keyboard leaves of a view. */
const bottomInset = ({ keyboard, device }: Screen, view: View, { pageY, height }: Box) =>
  // Only iOS knows this property.
  device.system === 'ios' && view.latest.props.automaticallyAdjustKeyboardInsets
    ? Math.max(0, pageY + height - keyboard.top())
    : 0;

export function scrollTo(screen: Screen, view: View, to: { x: number; y: number }) {
  const { layout } = screen;
  const box = layout.boxes.get(view);
  // On iOS the control for pull-to-refresh comes before it.
  const inner = view.latest.children.at(-1);
  const content = inner && layout.boxes.get(inner.view);
  if (!box || !content) return;
  const inset = bottomInset(screen, view, box);
  const clamp = (wanted: number, size: number, room: number) =>
    Math.max(0, Math.min(wanted, Math.max(0, size - room)));
  const offset = {
    x: clamp(to.x, content.width, box.width),
    y: clamp(to.y, content.height + inset, box.height),
  };
  const { x, y } = screen.scrollOf(view);
  if (offset.x === x && offset.y === y) return;
  layout.scrolled.set(view, offset);
  const event = {
    contentOffset: offset,
    contentSize: { width: content.width, height: content.height },
    layoutMeasurement: { width: box.width, height: box.height },
    contentInset: { top: 0, left: 0, bottom: inset, right: 0 },
    zoomScale: 1,
  };
  for (const type of ['topScrollBeginDrag', 'topScroll', 'topScrollEndDrag', 'topMomentumScrollEnd'])
    screen.native().dispatch(view.latest, type, event, false);
  screen.redraw();
}
