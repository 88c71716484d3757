/*
 * Maps the name of each step to a weight and to a function that plays it on one phone. Edits and
 * arrangements are wrapped from their tables, and the others call the app directly. Saving steps
 * go through one path: make sure that a report is open, read it, register a save with the world,
 * then run the app while the world hears what the report becomes. The remaining steps change the
 * phone itself: its connection, its work mode, its session or the point at which it fails.
 */
import type { Chance } from '../../../dev_server/src/seed/chance.ts';
import { live } from '../../../report_writer/document/find';
import type { Report } from '../../../report_writer/document/types';
import { COMPANY } from '../content';
import { MOST_ANSWERS } from '../stage';
import { ARRANGEMENTS, arrangementOf, commentOf, EDITS } from './edits';
import type { Save } from './ledger';
import { anyLine, anyPhoto, linePlaces, type Moment, pick, TARGETS } from './moment';
import type { ReportPhone, ReportWorld } from './world';

/**
 * Takes only the type, so the module is not loaded here. Steps reach an app through phone.run.
 */
type App = typeof import('./app');
/**
 * The result may be a promise or nothing. "syncs" discards its promise on purpose, so that later
 * steps can run into a sync that is still going.
 */
type PhoneStep = (world: ReportWorld, phone: ReportPhone, chance: Chance) => unknown;

/** One of the reports, mostly the first. */
export const anyGuid = ({ guids }: ReportWorld, chance: Chance) =>
  (chance.happens(0.15) ? guids.at(-1) : guids[0]) as string;

/** Opens a report. Where the phone finds none, the inspector starts one: at the service, or offline on the phone. */
const opens: PhoneStep = async (world, phone, chance) => {
  const guid = anyGuid(world, chance);
  // The first template is always in; each other one joins in about six of ten cases. The first
  // takes no draw, so three templates use two draws.
  const masters = world.masterGuids.filter((_, index) => index === 0 || chance.happens(0.6));
  await world.finish(phone.run((app) => app.open(guid, phone.isOnline, masters)));
};

type Saving = (
  app: App,
  moment: Moment & { guid: string; save: Save; world: ReportWorld },
) => Promise<unknown> | undefined;

/** A save in the open report. Without one, the step first opens a report. */
const saves =
  (saving: Saving): PhoneStep =>
  async (world, phone, chance) => {
    if (!(await phone.run((app) => app.openGuid()))) await opens(world, phone, chance);
    // Asked again, because opening may have failed. Without a report the step ends before it takes
    // a save number.
    const guid = await phone.run((app) => app.openGuid());
    // Waits before reading, so that the report read next is a fair "before" for this save.
    await world.traffic.calm();
    const report = guid && (await phone.run((app) => app.readDocument(guid)));
    if (!guid || !report) return;
    const save = world.newSave(phone.name, guid);
    const moment = { report, chance, number: save.number, guid, save, world };
    // Compares with the report read above, so that the world can tell what this save changed.
    const hear = (after: Report) => world.hear(save, report, after);
    // The async wrapper turns an exception thrown at once into a rejected promise, and a step with
    // nothing to do into a resolved one.
    const told = await phone.run((app) => app.watch(guid, async () => saving(app, moment), hear));
    save.hasResolved = told === true;
    world.traffic.lines.push(`  ${phone.name}: save ${save.number} ${told ? 'done' : 'failed'}`);
  };

const fileOf = (number: number) => `photo-${number}.jpg`;

const addsPhoto = (kind: keyof typeof TARGETS) =>
  saves((app, { report, chance, guid, number }) => {
    // The number of the save names the file, so save 12 adds photo-12.jpg.
    const target = chance.pick(TARGETS[kind](report));
    return target && app.addPhoto(guid, target, fileOf(number));
  });

const EDIT_STEPS = Object.entries(EDITS).map(([name, [weight, edit]]): [string, [number, PhoneStep]] => [
  name,
  [
    weight,
    saves((app, moment) => {
      const change = edit(moment);
      return change && app.edit(moment.guid, change);
    }),
  ],
]);

const ARRANGING_STEPS = Object.entries(ARRANGEMENTS).map(
  ([name, [weight]]): [string, [number, PhoneStep]] => [
    name,
    [
      weight,
      saves((app, moment) => {
        // Only the weight comes from the table above; arrangementOf looks the step up again by its
        // name.
        const arrangement = arrangementOf(moment, name);
        return arrangement && app.arrange(moment.guid, arrangement);
      }),
    ],
  ],
);

/** A save that concerns one of the report's attachments. */
const ofAttachment = (
  saving: (app: App, id: string, moment: Moment & { guid: string }) => Promise<unknown>,
) =>
  saves((app, moment) => {
    const attachment = pick(moment.chance, live(moment.report.attachments));
    return attachment && saving(app, attachment.id, moment);
  });

/** What an inspector does, and what happens to the phone. */
export const PHONE_STEPS: Record<string, [weight: number, step: PhoneStep]> = {
  ...Object.fromEntries([...EDIT_STEPS, ...ARRANGING_STEPS]),
  'adds a template': [
    2,
    saves((app, { guid, chance, world }) => app.addTemplate(guid, chance.pick(world.masterGuids))),
  ],
  'adds a photo': [6, addsPhoto('line')],
  'photographs a nameplate': [1, addsPhoto('nameplate')],
  'sets the cover': [2, addsPhoto('cover')],
  'photographs for a comment': [2, addsPhoto('comment')],
  'photographs for an introduction': [1, addsPhoto('introduction')],
  'adds a photo to the library': [1, addsPhoto('library')],
  signs: [2, addsPhoto('signature')],
  'edits a photo': [
    4,
    saves((app, moment) => {
      const photo = anyPhoto(moment);
      return photo && app.editPhoto(moment.guid, photo, fileOf(moment.number));
    }),
  ],
  'restores a photo': [
    2,
    saves((app, moment) => {
      // A photo that was never edited has nothing to restore, so the step does nothing then.
      const photo = anyPhoto(moment);
      return photo?.isEdited ? app.restorePhoto(moment.guid, photo.target, photo.id) : undefined;
    }),
  ],
  'places a photo of the library': [
    2,
    saves((app, { guid, chance, report }) => {
      const target = pick(chance, TARGETS.line(report));
      return target && app.placeFromLibrary(guid, target, chance);
    }),
  ],
  duplicates: [
    2,
    saves((app, { guid, chance, report }) => {
      // In about three of ten cases the line is dropped, and the place then means the whole
      // category.
      const at = pick(chance, linePlaces(report));
      return at && app.duplicate(guid, chance.happens(0.7) ? at : { ...at, line: undefined });
    }),
  ],
  'attaches a file': [
    3,
    saves((app, { guid, number }) => app.attach(guid, fileOf(number), `Attachment ${number}`)),
  ],
  'renames an attachment': [
    1,
    ofAttachment((app, id, { guid, number }) => app.renameAttachment(guid, id, `Renamed ${number}`)),
  ],
  'deletes an attachment': [1, ofAttachment((app, id, { guid }) => app.deleteAttachment(guid, id))],
  'imports a template': [
    1,
    saves((app, { guid, world, chance }) => {
      // The template comes from the first other report of the world. Without such a report,
      // nothing is imported.
      const source = world.there(world.guids.find((one) => one !== guid) ?? '');
      const template = source && pick(chance, live(source.inspectiontemplates));
      const switches = { persistData: chance.happens(0.5), persistMedia: chance.happens(0.7) };
      return template && app.importTemplate(guid, source, template, switches);
    }),
  ],
  'adds a library comment': [
    1,
    saves((app, moment) => {
      const { world, save, guid, number } = moment;
      const at = anyLine(moment);
      if (!at) return undefined;
      const uuid = `library-${number}`;
      // Noted before the app starts, so that the world knows of the comment even if the save
      // fails. The save kept beside it shows later whether it was done.
      world.libraryComments.push({ save, uuid });
      return app.editAndKeepComment(guid, commentOf(at, number), uuid, `Comment ${number}`);
    }),
  ],
  'marks complete': [
    4,
    saves((app, { world, save, guid, chance }) => {
      const sendsReport = chance.happens(0.5);
      // Also noted beforehand: a phone that dies halfway may already have sent its request.
      world.completions.push({ save, sendsReport });
      return app.complete(guid, sendsReport);
    }),
  ],
  opens: [3, opens],
  leaves: [1, (_, phone) => phone.run((app) => app.leave())],
  'switches the work mode': [5, (_, phone) => phone.run((app) => app.switchMode(phone.isOnline))],
  syncs: [4, (world, phone) => void phone.run((app) => app.sync(world.guids))],
  'logs out': [1, (world, phone) => world.finish(phone.run((app) => app.logOut(COMPANY)))],
  'finds or loses the connection': [3, (world, phone) => world.connect(phone, !phone.isOnline)],
  // A report that was open since the start stays.
  'loses an order': [
    3,
    async (world, phone, chance) => {
      // Comes first, because the report to be dropped may have been open until now.
      await world.restart(phone);
      const left = anyGuid(world, chance);
      const others = world.guids.filter((guid) => guid !== left);
      // Syncs without the order that is left out. A failure is ignored, as dropping is tried in
      // either case.
      await world.finish(phone.run((app) => app.sync(others)).catch(() => {}));
      if (chance.happens(0.7)) await world.flow(MOST_ANSWERS);
      // Must be read before the drop, which may remove what the check needs for comparison.
      const originals = await world.originalsOn(phone, left);
      if (await world.finish(phone.run((app) => app.dropReports(others, left))))
        world.checkDropped(phone, left, originals);
    },
  ],
  'is restarted': [1, (world, phone) => world.restart(phone)],
  'will fail to use its database': [
    3,
    (_, phone, chance) => {
      // Only sets a countdown; the failure itself comes in whichever later work uses up the
      // statements.
      phone.life.statementsUntilFailure = chance.between(0, 40);
    },
  ],
  'will be killed': [
    2,
    (_, phone, chance) => {
      // Works the same way, but ends the app's life instead of failing a statement.
      phone.life.statementsLeft = chance.between(0, 60);
    },
  ],
};
