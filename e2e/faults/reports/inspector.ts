import type { Chance } from '../../../dev_server/src/seed/chance.ts';
import type { Report } from '../../../report_writer/document/types';
import { anyLine, anyPhoto, commentOf, EDITS, type Moment, TARGETS } from './edits';
import type { Save } from './ledger';
import { MASTER_GUIDS, type ReportPhone, type ReportWorld } from './world';

type App = typeof import('./app');
export type PhoneStep = (world: ReportWorld, phone: ReportPhone, chance: Chance) => unknown;

/** Nearly always the first. */
export const anyGuid = (world: ReportWorld, chance: Chance) =>
  world.guids[Number(chance.happens(0.15))] as string;

/** Where the phone finds no report, he starts one: at the service, or offline on the phone. */
const opens: PhoneStep = async (world, phone, chance) => {
  const guid = anyGuid(world, chance);
  const masters = MASTER_GUIDS.filter((_, place) => place === 0 || chance.happens(0.6));
  await world.finish(phone.run((app) => app.open(guid, phone.isOnline, masters)));
};

type Saving = (
  app: App,
  moment: Moment & { guid: string; save: Save; world: ReportWorld },
) => Promise<unknown> | undefined;

/** A save in the open report; he opens one first when there is none. */
const saves =
  (saving: Saving): PhoneStep =>
  async (world, phone, chance) => {
    if (!(await phone.run((app) => app.openGuid()))) await opens(world, phone, chance);
    const guid = await phone.run((app) => app.openGuid());
    await world.traffic.calm();
    const report = guid && (await phone.run((app) => app.readDocument(guid)));
    if (!guid || !report) return;
    const save = world.newSave(phone.name, guid);
    const moment = { report, chance, number: save.number, guid, save, world };
    const hear = (after: Report) => world.ledger.note(save, report, after);
    const told = await phone.run((app) => app.watch(guid, async () => saving(app, moment), hear));
    save.hasResolved = told === true;
    world.traffic.lines.push(`  ${phone.name}: save ${save.number} ${told ? 'done' : 'failed'}`);
  };

const fileOf = (number: number) => `photo-${number}.jpg`;

const addsPhoto = (kind: keyof typeof TARGETS) =>
  saves((app, { report, chance, guid, number }) => {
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

/** What an inspector does, and what happens to his phone. */
export const PHONE_STEPS: Record<string, [weight: number, step: PhoneStep]> = {
  ...Object.fromEntries(EDIT_STEPS),
  'adds a template': [2, saves((app, { guid, chance }) => app.addTemplate(guid, chance.pick(MASTER_GUIDS)))],
  'adds a photo': [6, addsPhoto('line')],
  'photographs a nameplate': [1, addsPhoto('nameplate')],
  'sets the cover': [2, addsPhoto('cover')],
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
      const photo = anyPhoto(moment);
      return photo?.isEdited ? app.restorePhoto(moment.guid, photo.target, photo.id) : undefined;
    }),
  ],
  'adds a library comment': [
    1,
    saves((app, moment) => {
      const { world, save, guid, number } = moment;
      const at = anyLine(moment);
      if (!at) return undefined;
      const uuid = `library-${number}`;
      world.libraryComments.push({ save, uuid });
      return app.editAndKeepComment(guid, commentOf(at, number), uuid, `Comment ${number}`);
    }),
  ],
  'marks complete': [
    2,
    saves((app, { world, save, guid, chance }) => {
      const sendsReport = chance.happens(0.5);
      world.completions.push({ save, sendsReport });
      return app.complete(guid, sendsReport);
    }),
  ],
  opens: [3, opens],
  leaves: [1, (_, phone) => phone.run((app) => app.leave())],
  'switches the work mode': [5, (_, phone) => phone.run((app) => app.switchMode(phone.isOnline))],
  syncs: [4, (world, phone) => void phone.run((app) => app.sync(world.guids))],
  'logs out': [1, (world, phone) => world.finish(phone.run((app) => app.logOut()))],
  'finds or loses the connection': [3, (world, phone) => world.connect(phone, !phone.isOnline)],
  'is restarted': [1, (world, phone) => world.restart(phone)],
  'will fail to use its database': [
    3,
    (_, phone, chance) => {
      phone.life.statementsUntilFailure = chance.between(0, 40);
    },
  ],
  'will be killed': [
    2,
    (_, phone, chance) => {
      phone.life.statementsLeft = chance.between(0, 60);
    },
  ],
};
