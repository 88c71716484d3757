// These functions run in the page, so none of them can use anything outside itself.

/** An element that becomes visible when the tap has had its effect. */
export interface Sign {
  css: string;
  /** Part of its text. */
  text?: string;
}

export interface Taken {
  ms: number;
  /** React commits and database statements between the tap and the frame. */
  commits: number;
  statements: number;
}

declare const counts: Omit<Taken, 'ms'>;
declare const tapped: Promise<Taken>;

/** Runs before the app starts. Counts the React commits and the database statements. */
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
 * Times the next inputs, each from its arrival in the browser to the end of the first frame that shows the sign, or
 * of the next frame without a sign. The result is the slowest of them.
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
