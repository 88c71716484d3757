import { AsyncLocalStorage } from 'node:async_hooks';
import type { Chance } from '../../dev_server/src/seed/chance.ts';

/** One run of the app on a phone, from its start until it is killed. */
export class Life {
  readonly phone: string;
  isOver = false;
  /** The app is killed after this many further SQL statements. */
  statementsLeft = Number.POSITIVE_INFINITY;
  /** After this many further SQL statements one fails, and the app goes on. */
  statementsUntilFailure = Number.POSITIVE_INFINITY;
  end: () => void = () => {};
  readonly ended: Promise<undefined>;

  constructor(phone: string) {
    this.phone = phone;
    this.ended = new Promise((resolve) => {
      this.end = () => {
        this.isOver = true;
        resolve(undefined);
      };
    });
  }
}

/** The run of the app whose code is executing, also after an `await`. */
export const lives = new AsyncLocalStorage<Life>();

export interface Call {
  life: Life;
  request: Request;
  resolve: (response: Response) => void;
  reject: (error: unknown) => void;
}

const ORIGIN = 'http://services';
/** How a request to any of the services can end. */
export type PlainFate = 'arrives' | 'answer lost' | 'cut before';

/** One of `fates` by its share; 'arrives' for the rest. */
export function drawFate<Fate>(shares: Iterable<readonly [Fate, number]>, chance: Chance): Fate | 'arrives' {
  let luck = chance.next();
  for (const [fate, share] of shares) {
    luck -= share;
    if (luck < 0) return fate;
  }
  return 'arrives';
}

const pause = () => new Promise<void>((resolve) => setImmediate(resolve));

/**
 * Holds the requests of all phones. Each one waits until `answerOne` picks it, in an order that comes from the seed.
 * So a run can be repeated, and any two things can happen at once.
 */
export abstract class Traffic<Fate extends string = string> {
  /** Whether requests get lost. */
  isDisturbed = false;
  readonly lines: string[] = [];
  protected waiting: Call[] = [];

  /** Takes the place of the global `fetch`. */
  readonly fetch: typeof fetch = (input, init) => {
    const request = new Request(input instanceof Request ? input : new URL(input, ORIGIN), init);
    const life = lives.getStore();
    if (!life || life.isOver) return new Promise(() => {});
    return new Promise((resolve, reject) => {
      const call = { life, request, resolve, reject };
      const { signal } = request;
      const abort = () => {
        this.waiting = this.waiting.filter((each) => each !== call);
        reject(signal.reason);
      };
      if (signal.aborted) return abort();
      signal.addEventListener('abort', abort, { once: true });
      this.waiting.push(call);
    });
  };

  /** Waits until every phone waits for an answer or has nothing to do. */
  async calm(): Promise<void> {
    for (let calm = 0, known = -1; calm < 2; calm += 1) {
      await pause();
      if (this.waiting.length !== known) calm = 0;
      known = this.waiting.length;
    }
  }

  /** Answers one of the waiting requests, or lets it fail. False when none waits. */
  async answerOne(chance: Chance): Promise<boolean> {
    await this.calm();
    this.waiting = this.waiting.filter(({ life }) => !life.isOver);
    const [call] = this.waiting.splice(Math.floor(chance.next() * this.waiting.length), 1);
    if (!call) return false;
    await this.end(call, this.isDisturbed ? this.fateOf(call.request, chance) : 'arrives');
    return true;
  }

  /** The connection of a phone ends: some of its requests were carried out, others never arrived. */
  async cut(phone: string, chance: Chance): Promise<void> {
    await this.calm();
    const calls = this.waiting.filter(({ life }) => life.phone === phone);
    this.waiting = this.waiting.filter((call) => !calls.includes(call));
    for (const call of calls) await this.end(call, chance.happens(0.5) ? 'answer lost' : 'cut before');
  }

  /** Whether a change is on its way. */
  abstract get isSaving(): boolean;

  protected abstract fateOf(request: Request, chance: Chance): Fate | PlainFate;

  protected abstract end(call: Call, fate: Fate | PlainFate): Promise<void>;
}
