// These functions run in the page, so each stands by itself.

/** An element that is not visible before the tap, and is once the user has what he tapped for. */
export interface Sign {
  css: string;
  /** Part of its text. */
  text?: string;
}

export interface Taken {
  ms: number;
  /** Of React and of the databases, from the tap to the frame. */
  commits: number;
  statements: number;
}

declare const counts: Omit<Taken, 'ms'>;
declare const tapped: Promise<Taken>;

/** Before the app starts. */
export function countWork() {
  const counts = { commits: 0, statements: 0 };
  const hook = { supportsFiber: true, inject: () => 1, onCommitFiberRoot: () => counts.commits++ };
  Object.assign(globalThis, { counts, __REACT_DEVTOOLS_GLOBAL_HOOK__: hook });
  const post = Worker.prototype.postMessage as (...args: unknown[]) => void;
  Worker.prototype.postMessage = function (...args: unknown[]) {
    if ((args[0] as { type?: string })?.type === 'run') counts.statements += 1;
    post.apply(this, args);
  };
}

export const workSoFar = () => JSON.stringify(counts);

interface Watched {
  input: 'pointerup' | 'keydown';
  times: number;
  sign?: Sign;
}

/**
 * Times each of the next inputs, from its arrival at the browser to the end of the first frame with the sign;
 * without a sign, of the next frame. The slowest counts.
 */
export function watch(_target: Element, { input, times, sign }: Watched) {
  const { css = 'body', text = '' } = sign ?? {};
  const isShown = () =>
    [...document.querySelectorAll(css)].some(
      (each) => (!text || each.textContent.includes(text)) && each.checkVisibility(),
    );
  if (sign && isShown()) throw new Error(`${css} ${text} is there before the tap`);
  const tapped = new Promise<Taken>((resolve, reject) => {
    const taken: Taken[] = [];
    const note = (one: Taken) => {
      if (taken.push(one) < times) return;
      removeEventListener(input, onInput, true);
      resolve(taken.reduce((slowest, each) => (each.ms > slowest.ms ? each : slowest)));
    };
    const onInput = ({ timeStamp }: Event) => {
      Object.assign(counts, { commits: 0, statements: 0 });
      const onFrame = () => {
        if (!isShown()) return void requestAnimationFrame(onFrame);
        const work = { ...counts };
        const afterPaint = { priority: 'user-blocking' } as const;
        void scheduler.postTask(() => note({ ms: performance.now() - timeStamp, ...work }), afterPaint);
      };
      requestAnimationFrame(onFrame);
    };
    addEventListener(input, onInput, true);
    setTimeout(() => reject(new Error(`${css} ${text} never shows`)), 30_000);
  });
  Object.assign(globalThis, { tapped });
}

export const whenShown = () => tapped;
