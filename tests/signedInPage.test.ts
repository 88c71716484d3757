import { readFileSync } from 'node:fs';
import { runInNewContext } from 'node:vm';
import { afterEach, expect, it, vi } from 'vitest';

const page = readFileSync(new URL('../public/signed-in.html', import.meta.url), 'utf8');
const script = /<script>(.*)<\/script>/s.exec(page)?.[1] ?? '';
const location = { origin: 'https://app.test', href: 'https://app.test/signed-in.html#id_token=t' };

/** Runs the page in the provider's window. `handle` is what the app has stored while it waits for an answer. */
function openPage(handle: string | null) {
  vi.useFakeTimers();
  const window = { opener: { postMessage: vi.fn() }, close: vi.fn() };
  const localStorage = { getItem: () => handle, setItem() {} };
  runInNewContext(script, { window, location, localStorage, setTimeout });
  return window;
}
afterEach(() => vi.useRealTimers());

// The app looks every second whether the window is closed, and takes that for a cancelled sign-in.
it('hands over the answer and stays open until a busy app has read it', () => {
  const { opener, close } = openPage('h');
  expect(opener.postMessage).toHaveBeenCalledWith({ url: location.href, expoSender: 'h' }, location.origin);
  vi.advanceTimersByTime(5000);
  expect(close).not.toHaveBeenCalled();
  vi.runAllTimers();
  expect(close).toHaveBeenCalled();
});

it('closes at once and hands over nothing when no app waits', () => {
  const { opener, close } = openPage(null);
  vi.advanceTimersByTime(1);
  expect(close).toHaveBeenCalled();
  expect(opener.postMessage).not.toHaveBeenCalled();
});
