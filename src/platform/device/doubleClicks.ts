const CONTROL = 'a, button, input, select, textarea, [tabindex]';

/** A later click is one of a steady row, although the browser counts it on for half a second. */
const DOUBLE_CLICK_MS = 300;

/** The last click that counted. */
let last: { control: Element | null; at: number } | undefined;

/**
 * In the browser a page, sheet or question opens and closes at once, so the second click of a double-click would press
 * what the first has brought under the pointer: "Next" on the fees would book the order before its summary was read.
 * It counts only on the control that took the first.
 */
export function stopStrayClick(event: MouseEvent) {
  const control = (event.target as Element).closest(CONTROL);
  const isSecond = event.detail > 1 && last && event.timeStamp - last.at < DOUBLE_CLICK_MS;
  if (isSecond && control !== last?.control) {
    event.preventDefault();
    event.stopPropagation();
  } else last = { control, at: event.timeStamp };
}
