import { vi } from 'vitest';
import { plainPath } from '@/platform/files/paths';
import type { Record_ } from '../../../dev_server/src/contract.ts';
import { Chance } from '../../../dev_server/src/seed/chance.ts';
import { createServices } from '../../../dev_server/src/server.ts';
import type { Place } from '../../../report_writer/document/find';
import type { Report } from '../../../report_writer/document/types';
import { OLD_STAMP, sampleReport } from '../../../tests/support/sampleReport';
import { COMPANY, orderOf, readCatalogue } from '../content';
import { type Phone, twoPhones } from '../phone';
import { MOST_ANSWERS, Stage } from '../stage';
import type { Disk } from './app';
import { givePhonesClocks } from './clocks';
import { Ledger, type Save } from './ledger';
import { nodesByPath } from './nodes';
import { lostAnswers, photoComplaints, tickComplaints } from './published';
import { type Completion, ReportTraffic } from './reportTraffic';

export type ReportPhone = Phone<typeof import('./app')>;

/** Small masters, so that phones and colleague often change the same node. */
export const MASTERS = sampleReport().inspectiontemplates.map(
  ({ template_guid, template_uuid, order, ...content }, index) => ({
    ...content,
    guid: template_guid,
    uuid: template_uuid,
    template_id: index + 1,
    is_active: 1,
  }),
);

/** The master of a place, without what is beside it. */
export const masterWith = (at: Place) =>
  MASTERS.filter(({ guid }) => guid === at.template).map((master) => ({
    ...master,
    categories: master.categories
      ?.filter(({ uuid }) => uuid === at.category)
      .map((category) => ({
        ...category,
        lines: category.lines?.filter(({ uuid }) => !at.line || uuid === at.line),
      })),
  }));

/** Two phones and a colleague, who work on the reports of two orders. */
export class ReportWorld extends Stage {
  readonly services = createServices({ scenario: 'empty' });
  readonly traffic = new ReportTraffic(this.services, (completion) => this.hearCompletion(completion));
  readonly phones = twoPhones(() => import('./app'));
  readonly ledger = new Ledger();
  readonly guids: string[] = [];
  /** Saves that have queued a completion, or a comment for the library. */
  readonly completions: { save: Save; sendsReport: boolean }[] = [];
  readonly libraryComments: { save: Save; uuid: string }[] = [];
  private readonly completed: Completion[] = [];
  private readonly disks = new Map<ReportPhone, Disk>(this.phones.map((phone) => [phone, new Map()]));
  private readonly found: string[] = [];
  private readonly copiedTicks = new Set<string>();
  private saves = 0;

  readonly masterGuids: string[];

  constructor(seed: number, masters = MASTERS) {
    super();
    this.masterGuids = masters.map(({ guid }) => guid);
    givePhonesClocks({ B: [40_000, 0, -300_000, 0][seed % 4] ?? 0 });
    this.traffic.hidesDate = seed % 8 === 6;
    const { store } = this.services;
    store.remove('library-entry', COMPANY, {});
    for (const master of masters) {
      const list = master.is_pdf_template ? 'form' : 'template';
      const record = JSON.parse(JSON.stringify(master));
      store.insert('library-entry', COMPANY, {
        list,
        key: master.guid,
        secondKey: master.uuid ?? '',
        changedAt: OLD_STAMP,
        record,
      });
    }
  }

  async act(service: 'office' | 'rw', path: string, body: object): Promise<Record_> {
    const request = new Request('http://services/dev/act', {
      method: 'POST',
      body: JSON.stringify({
        as: 'office@example.com',
        company: COMPANY,
        service,
        method: 'POST',
        path,
        body,
      }),
    });
    return (await this.services.handle(request)).json();
  }

  async bookOrder(): Promise<void> {
    const order = orderOf(this.guids.length + 1, '2024-05-14', readCatalogue(this.services.store));
    this.guids.push(String((await this.act('office', '/order', order)).id));
  }

  there(guid: string): Report | undefined {
    return this.services.store.find('report', COMPANY, { guid })?.document as Report | undefined;
  }

  /** A version that an inspector has just made. */
  hear(save: Save, before: Report, after: Report): void {
    this.ledger.note(save, before, after);
    this.found.push(...lostAnswers(before, after));
    // The service may lack a tick in the published list until the phone that has set it pulls. A line that is copied
    // before stays without it: nothing tells the tick from one of the template's own.
    const known = tickComplaints(before);
    const controlOf = (text: string) => text.split('/').at(-1);
    const copied = new Set(known.map(controlOf));
    for (const text of tickComplaints(after)) {
      if (known.includes(text)) continue;
      if (copied.has(controlOf(text))) this.copiedTicks.add(text);
      else this.found.push(`Save ${save.number} of ${save.by}: ${text}`);
    }
  }

  newSave(by: string, guid: string): Save {
    this.saves += 1;
    return { number: this.saves, by, guid, hasResolved: false };
  }

  async restart(phone: ReportPhone): Promise<void> {
    await phone.load();
    await this.finish(phone.run((app) => app.start(phone.isOnline, this.disks.get(phone) as Disk, COMPANY)));
  }

  /** Starts the app, which then has the master templates. */
  async logIn(phone: ReportPhone): Promise<void> {
    await this.restart(phone);
    await this.finish(phone.run((app) => app.logIn(COMPANY, phone.email)));
    await this.finish(phone.run((app) => app.sync([])));
  }

  startFaults(): void {
    this.traffic.lines.length = 0;
    this.traffic.isDisturbed = true;
  }

  async connect(phone: ReportPhone, isOnline: boolean): Promise<void> {
    phone.isOnline = isOnline;
    this.traffic.offline[isOnline ? 'delete' : 'add'](phone.name);
    await phone.run(async (app) => app.setNetwork(isOnline));
    if (!isOnline) await this.traffic.cut(phone.name, this.chance);
  }

  private missingOf(
    by: string,
    guid: string,
    { hasPulled = false, upTo = Number.POSITIVE_INFINITY } = {},
  ): string[] {
    const isWanted = (save: Save) => save.by === by && save.number <= upTo;
    return this.ledger.missing(this.there(guid), guid, hasPulled, isWanted);
  }

  /**
   * Everything that the phone saved before the completion must be at the service by then. The request does not say
   * which of the phone's completions it is, so the first one counts.
   */
  private hearCompletion(completion: Completion): void {
    const { phone, guid, sendsReport } = completion;
    this.completed.push(completion);
    const first = this.completions.find(
      (one) => one.save.by === phone && one.save.guid === guid && one.sendsReport === sendsReport,
    );
    const [missing] = this.missingOf(phone, guid, { upTo: first?.save.number });
    if (missing) this.found.push(`A completion came before ${missing}`);
  }

  /**
   * When nothing is counted as unsent, a change of company clears the phone without asking: then the service must
   * have everything.
   */
  async checkCounts(): Promise<void> {
    if (this.found.length > 0) return;
    for (const phone of this.phones) {
      const { isOver, statementsLeft, statementsUntilFailure } = phone.life;
      if (isOver || Number.isFinite(Math.min(statementsLeft, statementsUntilFailure))) continue;
      if ((await phone.run((app) => app.countUnsentReports())) !== 0) continue;
      const [missing] = this.guids.flatMap((guid) => this.missingOf(phone.name, guid));
      if (missing) this.found.push(`Step ${this.step}: nothing is counted as unsent, but for ${missing}`);
    }
  }

  /** The originals of edited photos that only this phone has. */
  async originalsOn(phone: ReportPhone, guid: string): Promise<string[]> {
    const nodes = nodesByPath(await phone.run((app) => app.readDocument(guid)));
    return [...nodes.values()].flatMap(({ photo }) => {
      const file = photo?.edited && !photo.isOriginUploaded ? String(photo.OriginlocalUrl) : '';
      return file && this.disks.get(phone)?.has(plainPath(file)) ? [file] : [];
    });
  }

  /** The service must have all that the phone no longer has. The files are checked at the end of the run. */
  checkDropped(phone: ReportPhone, guid: string, originals: string[]): void {
    this.traffic.lines.push(`  ${phone.name} drops the report`);
    const [lost] = [...this.missingOf(phone.name, guid, { hasPulled: true }), ...originals];
    if (lost) this.found.push(`Step ${this.step}: the phone has dropped ${lost}`);
    const left = [...(this.disks.get(phone)?.keys() ?? [])].filter((file) => file.includes(guid));
    if (left.length > 0) this.found.push(`Step ${this.step}: ${left[0]} is left`);
  }

  async calmDown(): Promise<void> {
    this.traffic.isDisturbed = false;
    this.step += 1;
    this.chance = new Chance(7);
    this.traffic.lines.push('The faults stop');
    await this.traffic.deliverLate();
    for (const phone of this.phones) {
      phone.life.statementsLeft = Number.POSITIVE_INFINITY;
      phone.life.statementsUntilFailure = Number.POSITIVE_INFINITY;
      if (phone.life.isOver) await this.restart(phone);
      await this.connect(phone, true);
    }
    await this.flow(MOST_ANSWERS);
    for (const round of [1, 2, 3])
      for (const phone of this.phones) {
        const isSynced = await this.finish(phone.run((app) => app.sync(this.guids)));
        await this.flow(MOST_ANSWERS);
        if (!isSynced) this.found.push(`${phone.name}: sync ${round} has failed`);
      }
    // Opening asks for the whole report, which would hide a change that the pulls have missed.
    this.found.push(...(await this.differences()));
    for (const phone of this.phones)
      for (const guid of this.guids.toReversed()) {
        await this.finish(phone.run((app) => app.open(guid, true, [])));
        await this.flow(MOST_ANSWERS);
      }
    await this.rest();
  }

  /** Both phones have the busier report open. Once they agree, their cycles must not send it to and fro. */
  private async rest(): Promise<void> {
    const { lines } = this.traffic;
    for (const isSettled of [false, true]) {
      const before = lines.length;
      await vi.advanceTimersByTimeAsync(10_000);
      await this.flow(MOST_ANSWERS);
      const sent = lines.slice(before).find((line) => line.includes('update_inspection'));
      if (isSettled && sent) this.found.push(`The phones go on sending: ${sent.trim()}`);
    }
  }

  private async differences(): Promise<string[]> {
    const found: string[] = [];
    for (const phone of this.phones) {
      for (const guid of this.guids) {
        const here = await phone.run((app) => app.readDocument(guid));
        found.push(
          ...this.ledger.differences(here, this.there(guid), guid).map((text) => `${phone.name}: ${text}`),
        );
      }
    }
    return found;
  }

  private outboxComplaints(): string[] {
    const { store } = this.services;
    const lost = [
      ...this.libraryComments.filter(
        ({ uuid }) => !store.find('library-entry', COMPANY, { list: 'comment', key: uuid }),
      ),
      ...this.completions.filter(
        ({ save, sendsReport }) =>
          !this.completed.some(
            (one) => one.phone === save.by && one.guid === save.guid && one.sendsReport === sendsReport,
          ),
      ),
    ];
    return lost
      .filter(({ save }) => save.hasResolved)
      .map(({ save }) => `What save ${save.number} has queued never came`);
  }

  async complaints(): Promise<string[]> {
    const found = [...this.found, ...this.outboxComplaints()];
    for (const guid of this.guids)
      found.push(
        ...this.ledger.missing(this.there(guid), guid, true),
        ...photoComplaints(this.there(guid), (path) => this.services.store.readFile(COMPANY, path)?.content),
        ...tickComplaints(this.there(guid)).filter((text) => !this.copiedTicks.has(text)),
      );
    found.push(...(await this.differences()));
    for (const phone of this.phones) {
      const unsent = await phone.run((app) => app.countUnsentReports());
      if (unsent !== 0) found.push(`${phone.name} counts ${unsent} as unsent`);
    }
    return found;
  }
}
