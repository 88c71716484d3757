import type { Service } from '../contract.ts';
import { notFound } from './answers.ts';

const keepAlive = 20_000;

/** Server-sent events: one line for each message to the devices of a company. */
export const push: Service = {
  name: 'push',
  handle: (request, path, { journal }) => {
    if (path !== '/stream') return notFound();
    const company = (new URL(request.url).searchParams.get('ck') ?? '').toLowerCase();
    let stop = () => {};
    const events = new ReadableStream<Uint8Array>({
      start(stream) {
        const text = new TextEncoder();
        const send = (line: string) => stream.enqueue(text.encode(`${line}\n\n`));
        send(': connected');
        const leave = journal.subscribe('push', (entry) => {
          if (entry.company === company) send(`data: ${JSON.stringify({ data: entry.data })}`);
        });
        const timer = setInterval(() => send(':'), keepAlive);
        stop = () => {
          clearInterval(timer);
          leave();
        };
      },
      cancel: () => stop(),
    });
    request.signal.addEventListener('abort', () => stop(), { once: true });
    return new Response(events, {
      headers: { 'content-type': 'text/event-stream', 'cache-control': 'no-store' },
    });
  },
};
