// The screen: places the views whenever the app has drawn, and tells the app what a phone tells it by itself.
import { setTimeout as pause } from 'node:timers/promises';
import type { Keyboard } from './keyboard';
import { isScreen, isTextBox } from './kinds';
import { ancestorsOf, createLayout, lay } from './layout';
import { createModals } from './modals';
import { isCovered } from './pages';
import type { Screen } from './screen';
import { scrollTo } from './scrolling';
import type { Device, NativeHalf, View } from './types';

const REST_MS = 60;

export function createScreen(device: Device, keyboard: Keyboard, native: () => NativeHalf): Screen {
  const layout = createLayout();
  const modals = createModals(device.system);
  const { boxes } = layout;
  // The last frame told for each view. A missing entry also marks a view as new, which decides
  // whether `report` sends the events of a first appearance.
  const reported = new WeakMap<View, string>();
  let isWaiting = false;
  let lastDrawn = 0;

  const tell = (view: View, type: string, event: object = {}) =>
    native().dispatch(view.latest, type, event, false);
  const soon = (view: View, ...types: string[]) =>
    setTimeout(() => {
      // Looks for the box before each event, since the app may have removed the view in the
      // meantime or in answer to the event before.
      for (const type of types) if (boxes.has(view)) tell(view, type);
    }, 1);

  /** What a new or moved view tells the app. */
  const report = (view: View) => {
    const { x, y, width, height, pageX, pageY } = boxes.get(view)!;
    // The frame is relative to the parent, such as '0,10,200,40'. A view that moves only because
    // its parent does keeps its frame and gets no new `topLayout`.
    const frame = [x, y, width, height].join();
    const last = reported.get(view);
    reported.set(view, frame);
    if (last !== frame && view.latest.props.onLayout)
      tell(view, 'topLayout', { layout: { x, y, width, height } });
    if (last !== undefined) return;
    if (view.name === 'RNCSafeAreaProvider')
      tell(view, 'topInsetsChange', {
        insets: device.window.insets,
        frame: { x: pageX, y: pageY, width, height },
      });
    if (isScreen(view)) soon(view, 'topWillAppear', 'topAppear');
    if (view.name.endsWith('ImageView')) soon(view, 'topLoadStart', 'topLoad', 'topLoadEnd');
  };

  const draw = () => {
    // Cleared first, so that a redraw requested while drawing is queued and not lost.
    isWaiting = false;
    lastDrawn = performance.now();
    lay(layout, native().roots.values(), device.window);
    const opened = modals.update(layout);
    for (const view of opened) soon(view, 'topShow');
    screen.onDrawn();
    // A page on top takes the keyboard from the one below it, and so does the window of a new modal.
    const focused = keyboard.focused();
    // With no newly opened modal the second condition holds for any view; with one, only a view
    // inside it keeps the keyboard.
    const keepsFocus = (view: View) =>
      boxes.has(view) &&
      opened.every((modal) => ancestorsOf(layout, view).includes(modal)) &&
      !ancestorsOf(layout, view).some((each) => isCovered(screen, each));
    if (focused && !keepsFocus(focused)) keyboard.blur(focused);
    // Goes through a copy and checks again, because telling one view can make the app remove
    // others.
    for (const view of [...boxes.keys()]) if (boxes.has(view)) report(view);
  };

  const screen: Screen = {
    layout,
    modals,
    keyboard,
    device,
    native,
    boxOf: (view) => boxes.get(view),
    parentOf: (view) => layout.parents.get(view),
    scrollOf: (view) => layout.scrolled.get(view) ?? { x: 0, y: 0 },
    redraw() {
      // Several calls before the microtask runs lead to a single drawing.
      if (!isWaiting) queueMicrotask(draw);
      isWaiting = true;
    },
    onDrawn() {},
    drawn: () => pause(0),
    // Waits at least 20 ms, then goes on until no drawing is due and the last one is 60 ms old.
    // After a drawing at 0 ms, the looks at about 20 and 40 ms still find it too recent.
    async rested() {
      do await pause(20);
      while (isWaiting || performance.now() - lastDrawn < REST_MS);
    },
    commands: {
      focus: ({ view }) => isTextBox(view) && keyboard.focus(view),
      blur: ({ view }) => keyboard.blur(view),
      scrollTo: ({ view }, [x, y]) => scrollTo(screen, view, { x: Number(x), y: Number(y) }),
      scrollToEnd: ({ view }) =>
        scrollTo(screen, view, { x: Number.POSITIVE_INFINITY, y: Number.POSITIVE_INFINITY }),
    },
    // A command without an entry here is ignored.
    command: (node, name, given) => screen.commands[name]?.(node, given),
  };
  return screen;
}
