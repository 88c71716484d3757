/*
 * Builds runs in which two phones keep working on the same small part of a report, so that their
 * saves meet often. The seed decides both the subject, which gives the world its templates and its
 * usual steps, and the list of steps drawn from it. Connection steps and new cycles are mixed in.
 * Playing a step is left to the same playStep as in the larger game.
 */
import { Chance } from '../../../dev_server/src/seed/chance.ts';
import { DECK, GUTTERS, SHINGLES } from '../../../tests/support/sampleReport';
import type { Game, Step } from '../stage';
import { playStep } from './steps';
import { MASTERS, masterWith, ReportWorld } from './world';

interface Subject {
  masters: typeof MASTERS;
  /**
   * Names of steps; one that is listed twice has two chances to be drawn.
   */
  does: string[];
}

/** What two people often do at the same place. */
const SUBJECTS: Subject[] = [
  {
    masters: masterWith(SHINGLES),
    does: ['adds an option', 'chooses an option', 'renames an option', 'deletes an option'],
  },
  {
    masters: masterWith(GUTTERS),
    does: [
      'photographs a nameplate',
      'types the numbers of a nameplate',
      'types the numbers of a nameplate',
      'deletes the photo of a nameplate',
    ],
  },
  {
    masters: masterWith(DECK),
    does: [
      ...['edits a narrative comment', 'fills in a narrative comment', 'writes a narrative comment'],
      ...['photographs for a comment', 'captions a photo', 'reorders photos', 'opens or closes a card'],
    ],
  },
  {
    masters: masterWith({ ...SHINGLES, line: undefined }),
    does: [
      ...['writes an introduction', 'renames a category', 'marks a category complete', 'renames a line'],
      ...['colours a category', 'colours a line'],
      ...['ticks', 'reorders lines', 'adds a line', 'adds a photo', 'deletes a photo'],
    ],
  },
  {
    masters: MASTERS,
    does: [
      ...['answers "Inspection Details"', 'answers "Inspection Details"'],
      ...['reorders templates', 'reorders templates', 'renames a template', 'edits locations', 'rates'],
      ...['chooses an option', 'adds an option', 'adds a photo', 'captions a photo', 'fills in a form'],
    ],
  },
];

/**
 * Seed 33 gives 33 % 5 = 3, the fourth subject. Adding or moving a subject therefore changes what
 * a recorded seed plays on.
 */
const subjectOf = (seed: number) => SUBJECTS[seed % SUBJECTS.length] as Subject;

const CONNECTION = ['finds or loses the connection', 'switches the work mode', 'syncs'];

function stepsOf(seed: number): Step[] {
  const chance = new Chance(seed);
  const { does } = subjectOf(seed);
  return Array.from({ length: chance.between(10, 35) }, () => {
    const who = chance.pick(['A', 'A', 'B', 'B', 'time']);
    return {
      who,
      does: who === 'time' ? 'starts the next cycle' : chance.pick(chance.happens(0.2) ? CONNECTION : does),
      luck: chance.between(1, 1_000_000),
      after: chance.pick([0, 1, 3, 99, 99]),
    };
  });
}

/** Both phones have the report open. */
async function begin(world: ReportWorld): Promise<void> {
  await world.bookOrder();
  for (const phone of world.phones) {
    await world.logIn(phone);
    // One phone after the other: if the first has to start the report, the second finds it there.
    await world.finish(phone.run((app) => app.open(world.guids[0] as string, true, world.masterGuids)));
  }
  // Faults begin only now, so that both phones surely start with the report open.
  world.startFaults();
}

/** Runs in which both phones do a few things only, in the same small report. */
export const CLOSE_WORK: Game<ReportWorld> = {
  newWorld: (seed) => new ReportWorld(seed, subjectOf(seed).masters),
  stepsOf,
  begin,
  playStep,
};
