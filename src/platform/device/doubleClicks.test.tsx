import { expect, test } from 'vitest';
import { stopStrayClick } from './doubleClicks';

/** The controls that count, of clicks as the browser reports them: the control, `detail`, and the time in ms. */
function counted(...clicks: [name: string, detail: number, at: number][]) {
  document.body.innerHTML = '<div tabindex="0" id="Next"><b>Next</b></div><div tabindex="0" id="BOOK"></div>';
  const pressed: string[] = [];
  document.addEventListener('click', stopStrayClick, { capture: true });
  for (const [name, detail, at] of clicks) {
    const control = document.getElementById(name)!;
    control.onclick = () => pressed.push(name);
    const event = new MouseEvent('click', { detail, bubbles: true });
    Object.defineProperty(event, 'timeStamp', { value: at });
    (control.firstElementChild ?? control).dispatchEvent(event);
  }
  return pressed;
}

test('the second click of a double-click presses only what the first has pressed', () => {
  expect(counted(['Next', 1, 1000], ['BOOK', 2, 1150])).toEqual(['Next']);
  expect(counted(['Next', 1, 3000], ['Next', 2, 3150])).toEqual(['Next', 'Next']);
});

test('steady clicks, two controls in quick turn and the keyboard all count', () => {
  expect(counted(['Next', 1, 5000], ['BOOK', 2, 5400], ['Next', 3, 5800])).toEqual(['Next', 'BOOK', 'Next']);
  expect(counted(['Next', 1, 7000], ['BOOK', 1, 7100])).toEqual(['Next', 'BOOK']);
  expect(counted(['Next', 0, 9000], ['BOOK', 0, 9100])).toEqual(['Next', 'BOOK']);
});
