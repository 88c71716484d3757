/*
 * Holds runs as plain data: each is a list of steps that the phones A and B and the office take
 * one after another until a fault shows. Nothing is executed here; the list is passed whole to the
 * test runner together with the rules of the game. Many runs have the same shape: a phone loses
 * its connection and changes an order, the office changes something that the order depends on, and
 * the phone connects again and syncs. The steps of a run count only together and in their order,
 * because each one meets the state that the earlier ones have left.
 */
import type { Step } from './stage';

/**
 * The name tells the damage and not its cause, so the cause has to be read from the order of the
 * steps. In the case of the office's package with the phone's services, A goes offline, edits an
 * order, the office corrects that same order, and A connects again. The fault needs both changes
 * to be open at once: if the office's step came before A's edit, or after the last step, there
 * would be no two versions to merge. Names also tell the cases apart, as seeds repeat, so a new
 * case needs a name of its own.
 */
export interface Case {
  /** What went wrong once. */
  name: string;
  /**
   * Belongs to the steps and is no key: several cases have seed 1 and differ in their steps alone.
   * Those cases also have `after: 99` in each step, while the ones with the seeds 794, 5268, 5301
   * and 5768 mix 99 with smaller numbers and 'saving'. A seed and its steps describe one run
   * together, so steps that are copied under another seed, or a seed that is changed for the sake
   * of order, make a different run, which may pass without ever coming near the fault.
   */
  seed: number;
  /**
   * The order is part of the case. Steps that say what will happen, such as 'will refuse a save'
   * or 'will be killed', come before the step that they are to hit; placed after it, they would
   * miss it. In the case of the refused edit, A edits offline, the office is set to refuse, A
   * connects and syncs, the office corrects the order, and only then does A set its change back,
   * so that there is a colleague's work to undo. Syncs at the end of a case are no repetition to
   * be trimmed: after a save that failed, they give the edit further chances to go out.
   */
  steps: Step[];
}

/**
 * One text for both directions: whether the step finds or loses the connection depends on what the
 * phone had before, so the steps have to be counted for each phone. In the first case B starts
 * connected; its first turn takes the connection away, the edit is made offline, and its second
 * turn brings the connection back before the log-out. Adding or removing a single turn therefore
 * reverses all later ones of the same phone, and edits that were meant to wait offline would go
 * out at once.
 */
const TURNS = 'finds or loses the connection';

/** Runs that have found a fault, with the steps that it took. */
export const CASES: Case[] = [
  {
    name: 'a log-out kept from the user that his edit was given up',
    seed: 794,
    steps: [
      { who: 'A', does: 'deletes', luck: 307147, after: 5 },
      { who: 'B', does: TURNS, luck: 357684, after: 99 },
      { who: 'B', does: 'edits', luck: 88389, after: 99 },
      { who: 'B', does: TURNS, luck: 137910, after: 0 },
      { who: 'B', does: 'logs out', luck: 179815, after: 5 },
    ],
  },
  {
    name: "a killed app woke up and closed its successor's database",
    seed: 5268,
    steps: [
      { who: 'B', does: TURNS, luck: 631434, after: 'saving' },
      { who: 'B', does: 'adds an event', luck: 921865, after: 20 },
      { who: 'B', does: 'edits an event', luck: 482269, after: 'saving' },
      { who: 'B', does: TURNS, luck: 915210, after: 99 },
      { who: 'B', does: 'is restarted', luck: 971964, after: 'saving' },
      { who: 'A', does: 'will be killed', luck: 437690, after: 99 },
      { who: 'A', does: 'edits', luck: 480579, after: 5 },
      { who: 'B', does: 'edits', luck: 949436, after: 20 },
      { who: 'B', does: TURNS, luck: 6214, after: 99 },
      { who: 'B', does: 'will be killed', luck: 297755, after: 2 },
      { who: 'B', does: TURNS, luck: 523355, after: 2 },
      { who: 'B', does: TURNS, luck: 904337, after: 2 },
      { who: 'B', does: 'edits', luck: 652286, after: 'saving' },
    ],
  },
  {
    name: "a killed app closed its successor's database after a change of the schedule",
    seed: 5301,
    steps: [
      { who: 'A', does: TURNS, luck: 254197, after: 99 },
      { who: 'A', does: 'books', luck: 87206, after: 'saving' },
      { who: 'B', does: 'edits', luck: 30312, after: 'saving' },
      { who: 'office', does: 'is out of order', luck: 125696, after: 'saving' },
      { who: 'B', does: 'edits an event', luck: 979965, after: 'saving' },
      { who: 'B', does: 'edits', luck: 630961, after: 99 },
      { who: 'A', does: TURNS, luck: 643599, after: 0 },
      { who: 'A', does: 'logs out', luck: 346405, after: 5 },
      { who: 'A', does: 'edits', luck: 668066, after: 2 },
      { who: 'A', does: TURNS, luck: 899301, after: 20 },
      { who: 'A', does: 'syncs', luck: 674882, after: 'saving' },
      { who: 'office', does: 'books', luck: 636493, after: 99 },
      { who: 'A', does: 'books', luck: 184910, after: 99 },
      { who: 'B', does: TURNS, luck: 612881, after: 'saving' },
      { who: 'B', does: 'changes the schedule', luck: 831324, after: 2 },
      { who: 'B', does: 'will be killed', luck: 272806, after: 5 },
      { who: 'B', does: TURNS, luck: 584102, after: 'saving' },
      { who: 'B', does: 'changes the schedule', luck: 836510, after: 'saving' },
    ],
  },
  {
    name: "an order got the office's package with the services of the phone's",
    seed: 1,
    steps: [
      { who: 'A', does: TURNS, luck: 5, after: 99 },
      { who: 'A', does: 'edits', luck: 526, after: 99 },
      { who: 'office', does: 'corrects the order that is worked on', luck: 5, after: 99 },
      { who: 'A', does: TURNS, luck: 3, after: 99 },
    ],
  },
  {
    name: 'the edit of a deleted series was given up under its first event, and passed for lost',
    seed: 5768,
    steps: [
      { who: 'B', does: TURNS, luck: 212116, after: 5 },
      { who: 'B', does: 'edits', luck: 821490, after: 20 },
      { who: 'A', does: 'edits', luck: 603008, after: 99 },
      { who: 'B', does: 'books', luck: 152002, after: 2 },
      { who: 'A', does: 'syncs', luck: 530880, after: 99 },
      { who: 'office', does: 'edits', luck: 392480, after: 99 },
      { who: 'A', does: 'edits', luck: 78894, after: 2 },
      { who: 'B', does: 'edits a series', luck: 717441, after: 0 },
      { who: 'B', does: TURNS, luck: 519725, after: 20 },
      { who: 'A', does: 'books', luck: 522007, after: 'saving' },
      { who: 'A', does: TURNS, luck: 446342, after: 99 },
      { who: 'A', does: 'deletes an event', luck: 723000, after: 5 },
    ],
  },
  {
    name: 'an order that was unscheduled got its time offline, and went on and off the schedule while its page was open',
    seed: 1,
    steps: [
      { who: 'office', does: 'books', luck: 627074, after: 99 },
      { who: 'office', does: 'books', luck: 2736, after: 99 },
      { who: 'A', does: 'syncs', luck: 527448, after: 99 },
      { who: 'A', does: TURNS, luck: 981051, after: 99 },
      { who: 'A', does: 'gives an order its time', luck: 968378, after: 99 },
      { who: 'A', does: "opens an order's page", luck: 281104, after: 99 },
      { who: 'A', does: TURNS, luck: 612839, after: 99 },
    ],
  },
  {
    name: "a booking without an answer was pressed again, and undid the office's work",
    seed: 1,
    steps: [
      { who: 'office', does: 'will lose the answer to a save', luck: 627074, after: 99 },
      { who: 'A', does: 'books', luck: 2736, after: 99 },
      { who: 'office', does: 'corrects the order that is worked on', luck: 527448, after: 99 },
      { who: 'A', does: 'presses again after a booking without an answer', luck: 981051, after: 99 },
    ],
  },
  {
    name: "a booking without an answer was pressed again without a connection, and undid the office's work",
    seed: 1,
    steps: [
      { who: 'office', does: 'will lose the answer to a save', luck: 627074, after: 99 },
      { who: 'A', does: 'books', luck: 2736, after: 99 },
      { who: 'office', does: 'corrects the order that is worked on', luck: 527448, after: 99 },
      { who: 'A', does: TURNS, luck: 981051, after: 99 },
      { who: 'A', does: 'presses again after a booking without an answer', luck: 968378, after: 99 },
      { who: 'A', does: TURNS, luck: 281104, after: 99 },
    ],
  },
  {
    name: 'an edit of other fields gave an order the service that its package had got meanwhile',
    seed: 1,
    steps: [
      { who: 'A', does: TURNS, luck: 689775, after: 99 },
      { who: 'A', does: 'edits', luck: 772744, after: 99 },
      { who: 'office', does: 'changes the services of a package', luck: 219764, after: 99 },
      { who: 'office', does: 'will fail to store a save', luck: 623179, after: 99 },
      { who: 'A', does: TURNS, luck: 85138, after: 99 },
      { who: 'A', does: 'syncs', luck: 592165, after: 99 },
      { who: 'A', does: 'syncs', luck: 720103, after: 99 },
      { who: 'A', does: 'syncs', luck: 458105, after: 99 },
    ],
  },
  {
    name: 'an edit of the duration emptied the type of inspection, which the phone had lost meanwhile',
    seed: 1,
    steps: [
      { who: 'A', does: TURNS, luck: 5, after: 99 },
      { who: 'A', does: 'edits', luck: 14, after: 99 },
      { who: 'office', does: 'retires a order-type', luck: 1, after: 99 },
      { who: 'office', does: 'will fail to store a save', luck: 5, after: 99 },
      { who: 'A', does: TURNS, luck: 5, after: 99 },
      { who: 'A', does: 'syncs', luck: 5, after: 99 },
      { who: 'A', does: 'syncs', luck: 5, after: 99 },
    ],
  },
  {
    name: 'an edit of the duration lowered a raised fee again, since the phone had lost its coupon',
    seed: 1,
    steps: [
      { who: 'A', does: TURNS, luck: 5, after: 99 },
      { who: 'A', does: 'edits', luck: 245, after: 99 },
      { who: 'office', does: 'retires a coupon', luck: 1, after: 99 },
      { who: 'office', does: 'corrects the order that is worked on', luck: 1, after: 99 },
      { who: 'office', does: 'will fail to store a save', luck: 5, after: 99 },
      { who: 'A', does: TURNS, luck: 5, after: 99 },
      { who: 'A', does: 'syncs', luck: 5, after: 99 },
      { who: 'A', does: 'syncs', luck: 5, after: 99 },
    ],
  },
  {
    name: 'an edit of the duration brought back a client whom the office had replaced, since he was changed in another order',
    seed: 1,
    steps: [
      { who: 'A', does: TURNS, luck: 5, after: 99 },
      { who: 'A', does: 'edits', luck: 14, after: 99 },
      { who: 'A', does: 'edits', luck: 64, after: 99 },
      { who: 'office', does: 'edits', luck: 2, after: 99 },
      { who: 'A', does: TURNS, luck: 21, after: 99 },
      { who: 'A', does: 'syncs', luck: 31, after: 99 },
    ],
  },
  {
    name: "an edit of a client's number brought him back, whom the office had replaced",
    seed: 1,
    steps: [
      { who: 'A', does: TURNS, luck: 5, after: 99 },
      { who: 'A', does: 'edits', luck: 2, after: 99 },
      { who: 'office', does: 'corrects the order that is worked on', luck: 5, after: 99 },
      { who: 'A', does: TURNS, luck: 3, after: 99 },
      { who: 'A', does: 'syncs', luck: 3, after: 99 },
    ],
  },
  {
    name: 'a booking lost its fees without a word: one was retired, and the answer to the rest was lost',
    seed: 1,
    steps: [
      { who: 'A', does: TURNS, luck: 734251, after: 99 },
      { who: 'A', does: 'books', luck: 324999, after: 99 },
      { who: 'office', does: 'retires a fee', luck: 285297, after: 99 },
      { who: 'office', does: 'will lose the answer to a save', luck: 537956, after: 99 },
      { who: 'A', does: TURNS, luck: 875288, after: 99 },
      { who: 'A', does: 'syncs', luck: 630834, after: 99 },
      { who: 'A', does: 'syncs', luck: 499202, after: 99 },
      { who: 'A', does: 'syncs', luck: 357245, after: 99 },
    ],
  },
  {
    name: "an edit that the office had refused was set back, and undid a colleague's",
    seed: 1,
    steps: [
      { who: 'A', does: TURNS, luck: 627074, after: 99 },
      { who: 'A', does: 'edits', luck: 2736, after: 99 },
      { who: 'office', does: 'will refuse a save', luck: 527448, after: 99 },
      { who: 'A', does: TURNS, luck: 981051, after: 99 },
      { who: 'A', does: 'syncs', luck: 968378, after: 99 },
      { who: 'office', does: 'corrects the order that is worked on', luck: 281104, after: 99 },
      { who: 'A', does: 'sets back what he changed last', luck: 612839, after: 99 },
      { who: 'A', does: 'syncs', luck: 720744, after: 99 },
      { who: 'A', does: 'syncs', luck: 425797, after: 99 },
    ],
  },
];
