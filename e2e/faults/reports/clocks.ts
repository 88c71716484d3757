import { lives } from '../traffic';

/**
 * Gives each phone its own time and its own timers, which end with its app. A
 * negative number of milliseconds behind is a clock that is ahead. Call it when the fake timers are
 * installed: their removal undoes it.
 */
export function givePhonesClocks(msBehind: Record<string, number>): void {
  const { now } = Date;
  Date.now = () => now() - (msBehind[lives.getStore()?.phone ?? ''] ?? 0);

  for (const name of ['setTimeout', 'setInterval'] as const) {
    const start = globalThis[name];
    const startOwn = (work: () => void, ms?: number) => {
      const life = lives.getStore();
      return start(life ? () => life.isOver || lives.run(life, work) : work, ms);
    };
    Object.assign(globalThis, { [name]: Object.assign(startOwn, start) });
  }
}
