export type Stream = 'analytics' | 'crash' | 'monitoring' | 'guidance' | 'recording';

const periodMs = 5000;
const mostWaiting = 200;

/** Holds what is reported and posts it now and then. It never fails, and what cannot be sent is lost. */
export function createSender(
  post: (stream: Stream, entries: object[], leaving: boolean) => Promise<unknown>,
) {
  const waiting = new Map<Stream, object[]>();
  let timer: ReturnType<typeof setTimeout> | undefined;

  const flush = (leaving: boolean) => {
    clearTimeout(timer);
    timer = undefined;
    for (const [stream, entries] of waiting) post(stream, entries, leaving).catch(() => {});
    waiting.clear();
  };

  return {
    send(stream: Stream, entry: object) {
      const entries = waiting.get(stream) ?? [];
      waiting.set(stream, [...entries, { at: new Date().toISOString(), ...entry }].slice(-mostWaiting));
      timer ??= setTimeout(() => flush(false), periodMs);
    },
    /** At once, because the app leaves the foreground. */
    leave: () => flush(true),
  };
}
