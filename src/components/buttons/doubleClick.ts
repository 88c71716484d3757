import type { GestureResponderEvent } from 'react-native';

/** The `useId` of the button that took the last press. */
let lastPressed = '';

/**
 * Whether a press is meant for the button that got it. In the browser a page opens at once, so the second click of a
 * double-click meets the button that now lies there: "Next" on the fees would book the order before its summary was
 * read. `Overlay` takes care of sheets and questions.
 */
export function isMeantFor(button: string, { nativeEvent }: GestureResponderEvent): boolean {
  const clicks = (nativeEvent as { detail?: number }).detail ?? 1;
  if (clicks > 1 && button !== lastPressed) return false;
  lastPressed = button;
  return true;
}
