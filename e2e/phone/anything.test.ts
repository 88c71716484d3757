// Somebody who presses anything, to find what ends in an error or in a page that no press leaves. By hand:
// SEEDS=1-20 npx vitest run --project ios e2e/phone/anything.test.ts
import { test } from 'vitest';
import { Chance } from '../../dev_server/src/seed/chance.ts';
import { openPhone } from './support/phone';
import { signIn } from './support/signIn';

const PRESSES = 250;
/** What signs out, and what the test phones can't play. */
const LEFT_OUT = /LOG OUT|SWITCH COMPANY|Voice command|Photo|File|Library|Gallery|^Loading$/i;

const [first = 1, last = first] = (process.env.SEEDS ?? '').split('-').filter(Boolean).map(Number);
const seeds = Array.from({ length: last - first + 1 }, (_, index) => first + index);

test.skipIf(!process.env.SEEDS).each(seeds)('seed %i', async (seed) => {
  const phone = await openPhone();
  const chance = new Chance(seed);
  const pressed: string[] = [];
  try {
    await signIn(phone);
    while (pressed.length < PRESSES) {
      const words = await phone.until(
        () => phone.pressAnything(chance, (each) => !LEFT_OUT.test(each)),
        'Nothing can be pressed',
      );
      pressed.push(words);
    }
  } finally {
    await phone.close().catch((error) => {
      throw new Error(`${error.message}\n\nPressed: ${pressed.join(' > ')}`);
    });
  }
});
