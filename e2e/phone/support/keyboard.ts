// The keyboard: it opens for the text box or web view that has the focus, and covers the lower part of the window.
import { isTextBox } from './kinds';
import type { Device, NativeHalf, View } from './types';

/** From the window's lower edge: the keyboard with the system's bar below it. */
const HEIGHT = 336;

export interface Keyboard {
  /** The upper edge of what is covered. */
  top(): number;
  focused(): View | undefined;
  focus(view: View): void;
  blur(view: View | undefined): void;
  /** Android's Back closes it, and the field keeps the focus. The answer is whether it was open. */
  hide(): boolean;
}

export function createKeyboard({ system, window }: Device, native: () => NativeHalf): Keyboard {
  let field: View | undefined;
  let isOpen = false;
  const move = (opens: boolean) => {
    if (opens === isOpen) return;
    isOpen = opens;
    const screenY = isOpen ? window.height - HEIGHT : window.height;
    // Android leaves out the system's bar.
    const height = isOpen ? HEIGHT - (system === 'android' ? window.insets.bottom : 0) : 0;
    const endCoordinates = { screenX: 0, screenY, width: window.width, height };
    const event = { duration: 250, easing: 'keyboard', endCoordinates, startCoordinates: endCoordinates };
    const what = isOpen ? 'Show' : 'Hide';
    if (system === 'ios')
      for (const name of [`Will${what}`, 'WillChangeFrame']) native().emit(`keyboard${name}`, event);
    native().emit(`keyboardDid${what}`, event);
  };
  const send = (view: View, type: string) =>
    // A web view tells only its page.
    isTextBox(view) && native().dispatch(view.latest, type, { text: view.latest.props.text });
  const leave = () => {
    const left = field;
    field = undefined;
    if (!left) return;
    send(left, 'topEndEditing');
    send(left, 'topBlur');
  };
  return {
    top: () => (isOpen ? window.height - HEIGHT : window.height),
    focused: () => field,
    focus(view) {
      if (field !== view) {
        leave();
        field = view;
        send(view, 'topFocus');
      }
      move(true);
    },
    blur(view) {
      if (!field || (view && view !== field)) return;
      leave();
      move(false);
    },
    hide() {
      const wasOpen = isOpen;
      move(false);
      return wasOpen;
    },
  };
}
