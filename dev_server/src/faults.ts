/** Faults that tests order: the next matching requests fail in the way asked for. */
import { setTimeout as wait } from 'node:timers/promises';
import { type Record_, Refusal, type Value } from './contract.ts';

const kinds = ['status', 'lost-answer', 'no-answer', 'slow', 'twice'] as const;

interface Fault {
  match: { service?: string; method?: string; path?: string };
  left: number;
  kind: (typeof kinds)[number];
  status: number;
  body: Value;
  ms: number;
}

/** The connection ended without an answer. The HTTP shell cuts it; in a process of one's own `handle` rejects. */
export class ConnectionCut extends Error {
  override name = 'ConnectionCut';
}

/** "/order" meets itself and everything below, but not "/order-photo". */
const isWithin = (path: string, wanted: string) => `${path}/`.startsWith(`${wanted.replace(/\/+$/, '')}/`);

/** A text is a page, as a gateway or a proxy sends it. */
const answerOf = ({ body, status }: Fault) =>
  typeof body === 'string'
    ? new Response(body, { status, headers: { 'Content-Type': 'text/html' } })
    : Response.json(body, { status });

export class Faults {
  #waiting: Fault[] = [];

  add(order: Record_): void {
    const kind = kinds.find((name) => name === order.fault);
    if (!kind) throw new Refusal(400, `A fault is one of ${kinds.join(', ')}`);
    this.#waiting.push({
      match: (order.match ?? {}) as Fault['match'],
      left: Number(order.times ?? 1),
      kind,
      status: Number(order.status ?? 500),
      body: order.body ?? { message: 'A fault that a test ordered' },
      ms: Number(order.ms ?? 1000),
    });
  }

  waiting(): Record_[] {
    return this.#waiting.map(({ kind, match, left }) => ({ fault: kind, match, left }));
  }

  clear(): void {
    this.#waiting = [];
  }

  #take(asked: { service: string; method: string; path: string }): Fault | undefined {
    const found = this.#waiting.find(
      ({ match }) =>
        (!match.service || match.service === asked.service) &&
        (!match.method || match.method.toUpperCase() === asked.method) &&
        (!match.path || isWithin(asked.path, match.path)),
    );
    if (found) found.left -= 1;
    this.#waiting = this.#waiting.filter(({ left }) => left > 0);
    return found;
  }

  /** Carries the request out, or spoils it when a fault waits for it. */
  async around(
    asked: { service: string; method: string; path: string },
    carryOut: () => Promise<Response>,
  ): Promise<Response> {
    const fault = this.#take(asked);
    if (!fault) return carryOut();
    if (fault.kind === 'status') return answerOf(fault);
    if (fault.kind === 'no-answer') throw new ConnectionCut('The request was not carried out');
    if (fault.kind === 'slow') await wait(fault.ms);
    const first = await carryOut();
    if (fault.kind === 'lost-answer') throw new ConnectionCut('The answer was lost');
    return fault.kind === 'twice' ? carryOut() : first;
  }
}
