import { vi } from 'vitest';
import { Chance } from '../../dev_server/src/seed/chance.ts';
import type { Phone } from './phone';
import type { Traffic } from './traffic';

export interface Step {
  who: string;
  does: string;
  /** Decides everything within the step, so that it does the same when others are left out. */
  luck: number;
  /**
   * How many requests are answered before this step, while others still run; 99 means all. With "saving" the step
   * comes while a change is on its way.
   */
  after: number | 'saving';
}

/** The names of the steps, each as often as its weight says. */
export const weighted = (steps: Record<string, [weight: number, unknown]>) =>
  Object.entries(steps).flatMap(([name, [weight]]) => Array.from({ length: weight }, () => name));

/** One kind of run: the office's or the reports'. */
export interface Game<World extends Stage = Stage> {
  newWorld(seed: number): World;
  stepsOf(seed: number): Step[];
  begin(world: World, seed: number): Promise<void>;
  playStep(world: World, step: Step, number: number): Promise<void>;
}

/** More answers than any work needs that ends at all. */
export const MOST_ANSWERS = 3000;

/** Phones, their requests and the clock. */
export abstract class Stage {
  abstract readonly phones: readonly Pick<Phone, 'name' | 'life' | 'log' | 'remove'>[];
  abstract readonly traffic: Traffic;
  step = 0;
  chance = new Chance(1);

  /** Stops the faults and lets all phones sync. */
  abstract calmDown(): Promise<void>;

  abstract complaints(): Promise<string[]>;

  /** Answers requests until the work has ended; `meanwhile` runs before each answer. */
  async finish<T>(work: Promise<T>, meanwhile?: () => Promise<unknown>): Promise<T> {
    let isDone = false;
    const end = () => {
      isDone = true;
    };
    work.then(end, end);
    for (let answers = 0; ; answers += 1) {
      await this.traffic.calm();
      if (isDone) return work;
      if (answers > MOST_ANSWERS) throw new Error('This never ends');
      await meanwhile?.();
      if (!(await this.traffic.answerOne(this.chance))) await vi.advanceTimersByTimeAsync(1000);
    }
  }

  async flow(answers: number | 'saving'): Promise<void> {
    for (let given = 0; answers === 'saving' || given < answers; given += 1) {
      await this.traffic.calm();
      if (answers === 'saving' && this.traffic.isSaving) return;
      if (!(await this.traffic.answerOne(this.chance))) return;
    }
  }
}
