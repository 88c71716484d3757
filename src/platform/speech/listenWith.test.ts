import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { listenWith, type Recognizer } from './listenWith';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

type Event = [name: string, payload?: object];
const said = (transcript: string, isFinal = false): Event => [
  'result',
  { results: [{ transcript }], isFinal },
];
const failed = (error: string): Event => ['error', { error }];

/** Like the web's recogniser, it goes on calling removed listeners. */
function listen({ isAvailable = true, isAllowed = true } = {}) {
  const listeners = new Map<string, (payload?: object) => void>();
  const recognizer = {
    isRecognitionAvailable: () => isAvailable,
    start: vi.fn(),
    stop: vi.fn(),
    abort: vi.fn(),
    addListener(name: string, listener: () => void) {
      listeners.set(name, listener);
      return { remove() {} };
    },
  };
  const onWords = vi.fn();
  const listening = listenWith(recognizer as unknown as Recognizer, async () => isAllowed)('en-US', onWords);
  const send = async (...events: Event[]) => {
    await vi.advanceTimersByTimeAsync(0);
    for (const [name, payload] of events) listeners.get(name)?.(payload);
  };
  return { ...listening, recognizer, onWords, send };
}

test.each<[string, Event[], object]>([
  ['a final result', [said('ro'), said('roof', true), ['end']], { text: 'roof' }],
  ['an end after words', [said('attic'), ['end']], { text: 'attic' }],
  ['an empty final result after words', [said('attic'), said('', true)], { text: 'attic' }],
  ['a bare end', [['end']], { failure: 'silence' }],
  ['no match and no speech', [['nomatch'], failed('no-speech')], { failure: 'silence' }],
  ['a refusal', [failed('not-allowed'), ['end']], { failure: 'refused' }],
  ['no network', [failed('network'), ['end']], { failure: 'unavailable' }],
  ['a busy recogniser', [failed('busy')], { failure: 'other' }],
  ['a recogniser that never ends', [said('attic')], { text: 'attic' }],
])('%s', async (_, events, expected) => {
  const { heard, send } = listen();
  await send(...events);
  await vi.runAllTimersAsync();
  expect(await heard).toEqual(expected);
});

test('nothing starts without a recogniser, without the right, or after an early cancel', async () => {
  const all = [listen({ isAvailable: false }), listen({ isAllowed: false }), listen()] as const;
  all[2].cancel();
  expect(await all[0].heard).toEqual({ failure: 'unavailable' });
  expect(await all[1].heard).toEqual({ failure: 'refused' });
  await vi.runAllTimersAsync();
  for (const { recognizer } of all) expect(recognizer.start).not.toHaveBeenCalled();
});

test('all that follows a cancel is ignored', async () => {
  const { heard, cancel, send, onWords, recognizer } = listen();
  void heard.then(onWords);
  await send();
  cancel();
  await send(said('roof', true), failed('aborted'), ['end']);
  await vi.runAllTimersAsync();
  expect(recognizer.abort).toHaveBeenCalledOnce();
  expect(onWords).not.toHaveBeenCalled();
});
