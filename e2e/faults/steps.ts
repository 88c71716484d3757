import { Chance } from '../../dev_server/src/seed/chance.ts';
import { OFFICE_STEPS } from './officeSteps';
import { PHONE_STEPS, USER_STEPS } from './phoneSteps';

export interface Step {
  who: string;
  does: string;
  /** Decides everything within the step, so that it does the same when others are left out. */
  luck: number;
  /** So many requests are answered before it, while others still run; 99 is until all have ended. */
  after: number;
}

const weighted = (steps: Record<string, [weight: number, unknown]>) =>
  Object.entries(steps).flatMap(([name, [weight]]) => Array.from({ length: weight }, () => name));
const CHOICES = { phone: weighted({ ...USER_STEPS, ...PHONE_STEPS }), office: weighted(OFFICE_STEPS) };

/** The steps that belong to a seed. */
export function stepsOf(seed: number): Step[] {
  const chance = new Chance(seed);
  return Array.from({ length: chance.between(8, 45) }, () => {
    const who = chance.pick(['A', 'A', 'A', 'B', 'B', 'office']);
    return {
      who,
      does: chance.pick(CHOICES[who === 'office' ? 'office' : 'phone']),
      luck: chance.between(1, 1_000_000),
      after: chance.pick([0, 1, 2, 5, 10, 20, 99, 99]),
    };
  });
}
