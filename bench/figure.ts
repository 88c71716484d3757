interface Figure<State = unknown> {
  name: string;
  /** Once, not timed. */
  prepare(): Promise<State> | State;
  /** Before each pass, not timed. */
  reset?(state: State): unknown;
  /** The work as the app does it. */
  work(state: State): unknown;
  /** The least that the same work could cost: the bare loop, the bare call of the driver. */
  bare(state: State): unknown;
  /** How often a pass repeats work that is too short to time. */
  times?: number;
}

export interface Measured {
  name: string;
  ms: number;
  bareMs: number;
  ratio: number;
}

/** What the workbench offers the bench in the browser. */
export interface Figures {
  names(wanted: string): string[];
  measure(name: string): Promise<Measured>;
}

const inDigits = (value: number) => value.toLocaleString('en', { maximumSignificantDigits: 3 }).padStart(8);

export const lineOf = (environment: string, { name, ms, bareMs, ratio }: Measured): string =>
  `${environment.padEnd(9)}${name.padEnd(56)}${inDigits(ms)} ms   bare ${inDigits(bareMs)} ms   ratio ${ratio.toFixed(2)}\n`;

/** Export what this gives from a file in `figures/`: `npm run bench` finds it there. */
export const figure = <State>(of: Figure<State>): Figure => of as Figure;

export const figuresOf = (module: object, wanted: string): Figure[] =>
  Object.values(module as Record<string, Figure>).filter(({ name }) => name.toLowerCase().includes(wanted));

const PASSES = 3;

const middle = (list: number[]) => list.toSorted((a, b) => a - b)[Math.floor(list.length / 2)] ?? 0;

/** The work and its bare form in turns, so that both meet the same machine. */
export async function measure({ name, prepare, reset, work, bare, times = 1 }: Figure): Promise<Measured> {
  const state = await prepare();
  const time = async (run: (state: unknown) => unknown) => {
    await reset?.(state);
    const start = performance.now();
    for (let i = 0; i < times; i++) await run(state);
    return (performance.now() - start) / times;
  };
  const taken: number[] = [];
  const bareTaken: number[] = [];
  for (let pass = 0; pass < PASSES; pass++) {
    taken.push(await time(work));
    bareTaken.push(await time(bare));
  }
  const [ms, bareMs] = [middle(taken), middle(bareTaken)];
  return { name, ms, bareMs, ratio: ms / bareMs };
}
