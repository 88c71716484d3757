import type { Call, Endpoint, Value } from '../contract.ts';

/** Ends a request that is understood but refused: nothing is stored, the answer is a 200 that says why. */
export class Declined extends Error {
  readonly body: Value;

  constructor(...errors: string[]) {
    super(errors.join('\n'));
    this.body = { message: 'Failed to store record.', errors };
  }
}

export const success = (message: string) => ({ status: 'success', message });
export const failure = (message: string) => ({ status: 'error', message });

type Run = (call: Call) => Value;

export const read = (path: string, run: Run): Endpoint => ({ method: 'GET', path, run });

/**
 * All changes of a request are stored together or not at all. Push messages, e-mails and text messages go out
 * afterwards.
 */
export const write = (method: Endpoint['method'], path: string, run: Run): Endpoint => ({
  method,
  path,
  run(call) {
    const news: (() => void)[] = [];
    const held: Call = {
      ...call,
      push: (data) => news.push(() => call.push(data)),
      send: (message) => news.push(() => call.send(message)),
    };
    try {
      const answer = call.store.transaction(() => run(held));
      for (const tell of news) tell();
      return answer;
    } catch (error) {
      if (error instanceof Declined) return error.body;
      throw error;
    }
  },
});
