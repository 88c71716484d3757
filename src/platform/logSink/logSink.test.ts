import { afterEach, expect, it, vi } from 'vitest';
import { createLogSink } from './logSink';

afterEach(() => void vi.useRealTimers());

it('sends the lines of one period together, each encoded with its time', () => {
  vi.useFakeTimers({ now: 1_000_000 });
  const sent: unknown[] = [];
  const options = {
    group: 'g',
    stream: 's',
    region: 'r',
    accessKeyId: 'a',
    secretAccessKey: 'b',
    periodMs: 10_000,
  };
  const sink = createLogSink(options, async (events) => {
    sent.push(events);
    throw new Error('no connection');
  });
  sink.log('say "hi"');
  vi.advanceTimersByTime(9999);
  sink.log('two');
  expect(sent).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(sent).toEqual([
    [
      { message: '"say \\"hi\\""', timestamp: 1_000_000 },
      { message: '"two"', timestamp: 1_009_999 },
    ],
  ]);
  expect(() => createLogSink({ ...options, secretAccessKey: '' }, async () => {})).toThrow('credentials');
});
