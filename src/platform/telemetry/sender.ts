export type Stream = 'analytics' | 'crash' | 'monitoring' | 'guidance' | 'recording';

const periodMs = 5000;
const mostWaiting = 200;

/** Collects entries and posts them every few seconds. It never fails; entries that can't be sent are lost. */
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
    /** Posts at once. Call it when the app leaves the foreground. */
    leave: () => flush(true),
  };
}
