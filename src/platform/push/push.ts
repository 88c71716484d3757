import type { Device } from '../device/types';
import type { KeyValue } from '../keyValue/types';
import { listeners } from '../listeners';
import { newUuid } from '../uuid';
import { readMessages } from './readMessages';
import type { Push, PushMessage } from './types';

const retryMs = 5000;
/** A stream without any data for this long is dead, for example after a change of network. */
const silentMs = 60_000;

/** Reads the company's event stream for as long as a company is set, and opens it again when it ends. */
export function createPush(
  address: () => string,
  store: Pick<KeyValue, 'get' | 'set'>,
  device: Pick<Device, 'onActive'>,
): Push {
  const subscribers = listeners<[PushMessage]>();
  let inBackground = async (_: PushMessage) => {};
  let active = true;
  let connected: { company: string; abort: AbortController } | null = null;
  let ownToken: Promise<string> | undefined;

  device.onActive((now) => {
    active = now;
  });

  const readToken = async () => {
    const kept = await store.get('token');
    if (kept) return kept;
    const made = newUuid();
    await store.set('token', made);
    return made;
  };
  const token = () => {
    ownToken ??= readToken().catch((error) => {
      ownToken = undefined;
      throw error;
    });
    return ownToken;
  };

  const deliver = (message: PushMessage) => {
    if (active) subscribers.tell(message);
    else void inBackground(message);
  };

  const readStream = async (company: string, outer: AbortSignal) => {
    const abort = new AbortController();
    const end = () => abort.abort();
    outer.addEventListener('abort', end);
    let timer = setTimeout(end, silentMs);
    try {
      const query = new URLSearchParams({ token: await token(), ck: company });
      const response = await fetch(`${address()}/stream?${query}`, {
        headers: { Accept: 'text/event-stream' },
        cache: 'no-store',
        signal: abort.signal,
      });
      if (!response.ok || !response.body) return;
      await readMessages(response.body, deliver, () => {
        clearTimeout(timer);
        timer = setTimeout(end, silentMs);
      });
    } catch {
      // No connection: `listen` tries again.
    } finally {
      clearTimeout(timer);
      outer.removeEventListener('abort', end);
    }
  };

  const listen = async (company: string, signal: AbortSignal) => {
    while (!signal.aborted) {
      await readStream(company, signal);
      if (!signal.aborted) await new Promise((resolve) => setTimeout(resolve, retryMs));
    }
  };

  return {
    requestPermission: async () => 'authorized',
    token,
    setCompany(company) {
      if ((connected?.company ?? null) === (company || null)) return;
      connected?.abort.abort();
      connected = company ? { company, abort: new AbortController() } : null;
      if (connected) void listen(connected.company, connected.abort.signal);
    },
    onMessage: subscribers.add,
    setBackgroundHandler(handler) {
      inBackground = handler;
    },
  };
}
