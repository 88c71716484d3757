import Constants from 'expo-constants';
import { settings } from '../settings';
import { backHandlers } from './backHandlers';
import { stopStrayClick } from './doubleClicks';
import { isTabletSize } from './tablet';
import type { Device } from './types';

const back = backHandlers();

// Escape is the browser's back key
globalThis.document?.addEventListener('keydown', (event) => {
  if (event.key !== 'Escape' || event.isComposing || event.defaultPrevented) return;
  if (back.press()) event.preventDefault();
});

globalThis.document?.addEventListener('click', stopStrayClick, { capture: true });

const wayBack = backHandlers();

const stepHandlers = () => (document.querySelector('[aria-modal=true]') ? back : wayBack);

/** A step of the user's from one index of the browser's history to another, which the browser did not let us stop. */
let unstopped: { from: number; to: number } | undefined;

// The browser's own Back button closes what lies over the page before it leaves the page.
globalThis.window?.navigation?.addEventListener('navigate', (event) => {
  const from = window.navigation.currentEntry?.index;
  if (event.navigationType !== 'traverse' || !event.userInitiated || from === undefined) return;
  if (event.cancelable) {
    if (stepHandlers().press()) event.preventDefault();
  } else if (event.destination.sameDocument && !stepHandlers().isEmpty())
    unstopped ??= { from, to: event.destination.index };
});

// Only one step can be stopped after each tap or key. The next one is undone, unseen by the navigation, and done again
// when nothing wants to take it.
globalThis.window?.addEventListener(
  'popstate',
  (event) => {
    const at = window.navigation?.currentEntry?.index;
    if (!unstopped || at === undefined) return;
    event.stopImmediatePropagation();
    const { from, to } = unstopped;
    if (at !== from) return history.go(from - at);
    unstopped = undefined;
    if (!stepHandlers().press()) history.go(to - from);
  },
  { capture: true },
);

const unload = backHandlers();

globalThis.window?.addEventListener('beforeunload', (event) => {
  if (unload.press()) event.preventDefault();
});

export const device: Device = {
  version: Constants.expoConfig?.version ?? '',
  build: settings.build,
  timeZone: () => Intl.DateTimeFormat().resolvedOptions().timeZone,
  isTablet: () => isTabletSize({ width: window.innerWidth, height: window.innerHeight }),
  isLowPower: async () => false,
  onActive(listener) {
    const changed = () => listener(document.visibilityState === 'visible');
    document.addEventListener('visibilitychange', changed);
    return () => document.removeEventListener('visibilitychange', changed);
  },
  onBack: back.add,
  onWayBack: wayBack.add,
  onUnload: unload.add,
  // Does nothing in a window that the user has opened: browsers let a page close only those opened by a script.
  exitApp: () => window.close(),
  dismissKeyboard() {
    const field = document.activeElement;
    if (field instanceof HTMLInputElement || field instanceof HTMLTextAreaElement) field.blur();
  },
  onKeyboard(listener) {
    const view = window.visualViewport;
    if (!view) return () => {};
    let last = 0;
    const resized = () => {
      const hidden = Math.round(window.innerHeight - view.height * view.scale);
      // less is the browser's own bar
      const height = hidden > 100 ? hidden : 0;
      if (height !== last) listener(height);
      last = height;
    };
    view.addEventListener('resize', resized);
    return () => view.removeEventListener('resize', resized);
  },
};
