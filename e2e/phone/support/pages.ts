// The pages of the app's stacks. On a swipe iOS takes a page away by itself, and tells the app afterwards.
import { insideWindow } from './kinds';
import { ancestorsOf } from './layout';
import type { Screen } from './screen';
import type { View } from './types';

const isStack = ({ name }: View) => name === 'RNSScreenStack';

/** They never come back, even if the app keeps them. */
const swipedAway = new WeakSet<View>();
const pagesOf = (stack: View) =>
  stack.latest.children.map(({ view }) => view).filter((view) => !swipedAway.has(view));

export const isCovered = (screen: Screen, view: View) => {
  const stack = screen.layout.parents.get(view);
  return stack !== undefined && isStack(stack) && pagesOf(stack).at(-1) !== view;
};

/** The swipe goes to the innermost stack that has a page below and lets its top page be swiped away. */
export function swipeFrom(screen: Screen, touched: View) {
  const [below, page] =
    insideWindow([touched, ...ancestorsOf(screen.layout, touched)])
      .filter(isStack)
      .map((stack) => pagesOf(stack).slice(-2))
      .find((pages) => pages[1] && pages[1].latest.props.gestureEnabled !== false) ?? [];
  if (!below || !page) return;
  const tell = (view: View, type: string, event = {}) =>
    screen.layout.boxes.has(view) && screen.native().dispatch(view.latest, type, event, false);
  if (page.latest.props.preventNativeDismiss) {
    tell(page, 'topNativeDismissCancelled', { dismissCount: 1 });
    return;
  }
  tell(page, 'topWillDisappear');
  tell(below, 'topWillAppear');
  swipedAway.add(page);
  tell(page, 'topDismissed', { dismissCount: 1 });
  tell(page, 'topDisappear');
  tell(below, 'topAppear');
  screen.redraw();
}
