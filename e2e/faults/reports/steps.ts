/*
 * Turns a seed into a run of the report game: a list of steps for two phones, a colleague and the
 * clock, which are then played one at a time on a ReportWorld. The list is drawn completely before
 * anything runs, and each step carries its own luck, so it can be replayed in a shorter list.
 * REPORT_GAME hands these functions to the shared runner.
 */
import { vi } from 'vitest';
import { Chance } from '../../../dev_server/src/seed/chance.ts';
import { stampEdit } from '../../../report_writer/document/stampEdit';
import { stampNow } from '../../../report_writer/document/stamps';
import { arrangeTemplates } from '../../../report_writer/document/templates/arrangeTemplates';
import { DiskFailure } from '../phone';
import { type Game, type Step, weighted } from '../stage';
import { ARRANGEMENTS, arrangementOf, EDITS } from './edits';
import { anyGuid, PHONE_STEPS } from './inspector';
import { ReportWorld } from './world';

/** The colleague changes the newest version, at the service. */
async function colleagueEdits(world: ReportWorld, does: string): Promise<void> {
  const { chance } = world;
  const guid = anyGuid(world, chance);
  const report = world.there(guid);
  if (!report) return;
  // The number is taken before a change is known to exist, so a step that changes nothing still
  // uses one up.
  const save = world.newSave('colleague', guid);
  const moment = { report, chance, number: save.number };
  const arrangement = arrangementOf(moment, does);
  // An arrangement goes first; EDITS is asked only when the name stands for none.
  const change = arrangement ? arrangeTemplates(arrangement) : EDITS[does]?.[1](moment);
  if (!change) return;
  const after = stampEdit(report, change(report), stampNow()).report;
  // Noted before the request goes out, with hasResolved still false; only a successful answer sets
  // it.
  world.ledger.note(save, report, after);
  save.hasResolved = (await world.act('rw', '/V3/update_inspection_templates_data', after)).success === true;
  world.traffic.lines.push(`  colleague: save ${save.number}`);
}

/**
 * Follows the chain of causes, since a disk failure may arrive wrapped in other errors.
 */
const isDiskFailure = (error: unknown): boolean =>
  error instanceof DiskFailure || (error instanceof Error && isDiskFailure(error.cause));

const passes = (ms: number) => () => vi.advanceTimersByTimeAsync(ms);

const TIME_STEPS: Record<string, [weight: number, step: (world: ReportWorld) => Promise<unknown>]> = {
  'starts the next cycle': [6, passes(10_000)],
  // Longer than any request is waited for, and than the overlap of two pulls.
  'passes slowly': [1, passes(100_000)],
  'brings lost requests': [2, (world) => world.traffic.deliverLate()],
};

const CHOICES: Record<string, string[]> = {
  A: weighted(PHONE_STEPS),
  B: weighted(PHONE_STEPS),
  colleague: weighted({ ...EDITS, ...ARRANGEMENTS }),
  time: weighted(TIME_STEPS),
};

function stepsOf(seed: number): Step[] {
  // All draws come from one generator in a fixed order, so adding or moving a draw changes the
  // steps of every seed.
  const chance = new Chance(seed);
  return Array.from({ length: chance.between(20, 70) }, () => {
    // Of ten turns, four go to A on average, three to B, one to the colleague and two to the
    // clock.
    const who = chance.pick(['A', 'A', 'A', 'A', 'B', 'B', 'B', 'colleague', 'time', 'time']);
    return {
      who,
      does: chance.pick(CHOICES[who] ?? []),
      luck: chance.between(1, 1_000_000),
      after: chance.pick([0, 1, 2, 3, 5, 99, 99, 'saving']),
    };
  });
}

/** Both phones have the master templates. Neither order has a report; in a third of the runs A starts offline. */
async function begin(world: ReportWorld, seed: number): Promise<void> {
  await world.bookOrder();
  await world.bookOrder();
  for (const phone of world.phones) {
    await world.logIn(phone);
    if (phone.name === 'A' && seed % 3 === 0) await world.connect(phone, false);
  }
  // Comes last, so that booking and login run undisturbed and their lines are cleared from the
  // log.
  world.startFaults();
}

export async function playStep(
  world: ReportWorld,
  { who, does, luck, after }: Step,
  number: number,
): Promise<void> {
  // These answers are still drawn with the luck of the step before, and checkCounts reports under
  // that step's number, because both are replaced only below.
  await world.flow(after);
  await world.traffic.calm();
  await world.checkCounts();
  world.step = number;
  world.chance = new Chance(luck);
  // Less than a second, so that two saves can have one stamp.
  await vi.advanceTimersByTimeAsync(world.chance.pick([300, 1000, 3000]));
  world.traffic.lines.push(`${number}. ${who} ${does}`);
  if (who === 'colleague') return colleagueEdits(world, does);
  const phone = world.phones.find(({ name }) => name === who);
  if (!phone) return void (await TIME_STEPS[does]?.[1](world));
  // An app that was killed in an earlier step has to run again before it can take this one.
  if (phone.life.isOver) await world.restart(phone);
  try {
    await PHONE_STEPS[does]?.[1](world, phone, world.chance);
  } catch (error) {
    // A failed disk is an outcome the app may report to its user; any other error ends the run.
    if (!isDiskFailure(error)) throw error;
    world.traffic.lines.push(`  ${who} is told that it has failed`);
  }
}

export const REPORT_GAME: Game<ReportWorld> = {
  newWorld: (seed) => new ReportWorld(seed),
  stepsOf,
  begin,
  playStep,
};
