import { vi } from 'vitest';
import { Chance } from '../../dev_server/src/seed/chance.ts';
import { COMPANY } from './content';
import { OFFICE_STEPS } from './officeSteps';
import { PHONE_STEPS, USER_STEPS } from './phoneSteps';
import { type Game, type Step, weighted } from './stage';
import { RETIRED, World } from './world';

const CHOICES = { phone: weighted({ ...USER_STEPS, ...PHONE_STEPS }), office: weighted(OFFICE_STEPS) };

const TURNS = 'finds or loses the connection';
const CORRECTS = 'corrects the order that is worked on';
const REFUSES = 'will refuse a save';
const LOSES = 'will lose the answer to a save';
const AGAIN = 'presses again after a booking without an answer';
type Scene = [does?: string, after?: Step['after'], who?: 'office'];
/** Sequences that lose data most easily. An empty scene is any step. */
const STORIES: Scene[][] = [
  // the user goes on while changes are on their way
  [[TURNS], [], [], [TURNS], [undefined, 'saving']],
  // the phone loses the connection in the middle of an edit, and a colleague corrects the same order
  [['begins an edit', 99], [CORRECTS, 99, 'office'], [TURNS, 99], ['saves the edit begun before'], [TURNS]],
  // an edit begins without a connection, and a sync brings a colleague's correction before it is saved
  [
    [TURNS],
    ['begins an edit', 99],
    [CORRECTS, 99, 'office'],
    [TURNS, 99],
    ['syncs', 99],
    ['saves the edit begun before'],
  ],
  // the office retires what an order has while an edit of it waits
  ...RETIRED.map((entity): Scene[] => [
    [TURNS],
    ['edits', 99],
    [`retires a ${entity}`, 99, 'office'],
    [TURNS, 99],
    ['edits', 99],
  ]),
  // an unscheduled order gets its time without a connection, and its page is open when the connection returns
  [[TURNS], ['gives an order its time', 99], ["opens an order's page", 99], [TURNS, 99]],
  // the office works on an order whose booking had no answer, and the user presses again
  [
    [LOSES, 99, 'office'],
    ['books', 99],
    [CORRECTS, 99, 'office'],
    [AGAIN, 99],
  ],
  [[LOSES, 99, 'office'], ['books', 99], [CORRECTS, 99, 'office'], [TURNS, 99], [AGAIN, 99], [TURNS]],
  // the office retires a fee of a booking that waits, and its next answer is lost
  [
    [TURNS],
    ['books', 99],
    ['retires a fee', 99, 'office'],
    [LOSES, 99, 'office'],
    [TURNS, 99],
    ['syncs', 99],
  ],
  // the office refuses an edit and changes the order and its catalogue, while the phone goes on syncing
  ...['sets back what he changed last', 'syncs'].map((next): Scene[] => [
    [TURNS],
    ['edits', 99],
    [REFUSES, 99, 'office'],
    [TURNS, 99],
    [CORRECTS, 99, 'office'],
    [undefined, 99, 'office'],
    [next, 99],
    ['syncs', 99],
  ]),
  // the user logs in to another company while the order is being read back
  [
    ['edits', 99],
    ['works for another company for a while', 0],
  ],
];

/** The steps that belong to a seed. */
function stepsOf(seed: number): Step[] {
  const chance = new Chance(seed);
  const stepOf = (who: string, does?: string, after?: Step['after']): Step => ({
    who,
    does: does ?? chance.pick(CHOICES[who === 'office' ? 'office' : 'phone']),
    luck: chance.between(1, 1_000_000),
    after: after ?? chance.pick([0, 2, 5, 20, 99, 99, 'saving', 'saving']),
  });
  return Array.from({ length: chance.between(8, 30) }, () => {
    const who = chance.pick(['A', 'A', 'A', 'B', 'B', 'office']);
    const tellsStory = who !== 'office' && chance.happens(0.15);
    return tellsStory
      ? chance.pick(STORIES).map(([does, after, other]) => stepOf(other ?? who, does, after))
      : [stepOf(who)];
  }).flat();
}

/** Both phones are there with a first copy of the office's data, but in some runs one is still new. */
async function begin(world: World, seed: number): Promise<void> {
  for (let orders = 0; orders < 3; orders += 1) await OFFICE_STEPS.books?.[1](world, world.chance);
  for (const [index, phone] of world.phones.entries()) {
    await world.restart(phone);
    if (index === 0 || seed % 3 > 0) await world.finish(world.sync(phone));
  }
  world.traffic.lines.length = 0;
  world.traffic.isDisturbed = true;
}

async function playStep(world: World, step: Step, number: number): Promise<void> {
  await world.flow(step.after);
  await world.checkCatalogues();
  await world.settle();
  world.step = number;
  world.chance = new Chance(step.luck);
  await vi.advanceTimersByTimeAsync(1000);
  world.traffic.lines.push(`${number}. ${step.who} ${step.does}`);
  const phone = world.phones.find(({ name }) => name === step.who);
  if (!phone) return void (await OFFICE_STEPS[step.does]?.[1](world, world.chance));
  if (phone.userWaits) await world.finish(phone.userWaits);
  if (phone.life.isOver) await world.restart(phone);
  await PHONE_STEPS[step.does]?.[1](world, phone, world.chance);
  const userStep = USER_STEPS[step.does]?.[1];
  if (userStep && (await world.finish(phone.run((app) => app.logIn(COMPANY, phone.email)))))
    await userStep(world, phone, world.chance);
}

const OTHERS_DO = ['deletes', 'edits', 'edits', 'books', 'books', 'edits an event'];

async function othersWork(world: World): Promise<boolean> {
  if (!world.chance.happens(0.2)) return false;
  const does = world.chance.pick(OTHERS_DO);
  world.traffic.lines.push(`  office ${does}`);
  await OFFICE_STEPS[does]?.[1](world, world.chance);
  return true;
}

export const OFFICE_GAME: Game<World> = {
  newWorld: (seed) => new World(seed, othersWork),
  stepsOf,
  begin,
  playStep,
};
