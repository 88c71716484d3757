import { vi } from 'vitest';
import type { Record_ } from '../../dev_server/src/contract.ts';
import { Chance } from '../../dev_server/src/seed/chance.ts';
import { createServices, type Services } from '../../dev_server/src/server.ts';
import { CATALOGUE, type Catalogue, COMPANY, OTHER_COMPANY, readCatalogue } from './content';
import { differences, lossesBy, strangers } from './copies';
import { describeOrder } from './descriptions';
import { FieldWatch } from './fields';
import { type Change, isShown, Ledger } from './ledger';
import { OfficeTraffic, type Sent, type Watch } from './officeTraffic';
import { OnceOnly } from './onceOnly';
import { type Phone, twoPhones } from './phone';
import { MOST_ANSWERS, Stage } from './stage';
import { Life } from './traffic';

/** How often all phones sync at the end. In the last round but one, colleagues still change things at the office. */
const ROUNDS = 4;

export const RETIRED = ['service', 'package', 'fee', 'coupon', 'order-type', 'agent'] as const;
type Retired = (typeof RETIRED)[number];

/** Two phones, the office and the clock. */
export class World extends Stage {
  readonly services: Services;
  readonly ledger = new Ledger();
  readonly onceOnly = new OnceOnly();
  readonly fields: FieldWatch;
  readonly traffic: OfficeTraffic;
  readonly phones = twoPhones(() => import('./app'));
  catalogue: Catalogue;
  /** UUIDs of services, packages and fees that the office no longer offers. */
  readonly retired = new Set<string>();
  /** Above every house number that the office begins with. */
  private saves = 100_000;
  private readonly catalogueSizes = new Map<Phone, number>();
  private readonly losses: string[] = [];

  /**
   * Runs before each answer in the last round but one. Sometimes it changes something at the office, and then gives
   * true.
   */
  private readonly othersWork: (world: World) => Promise<boolean>;

  constructor(seed: number, othersWork: World['othersWork']) {
    super();
    this.othersWork = othersWork;
    // Lists have several pages, whether the office begins with many orders or with few.
    this.services = createServices(
      seed % 8 === 0 ? { scenario: 'standard', pageSize: 50 } : { scenario: 'empty', pageSize: 5 },
    );
    this.fields = new FieldWatch(
      this.services.store,
      this.retired,
      () => this.step,
      (phone, id) => this.traffic.isSending(phone, id),
    );
    this.traffic = new OfficeTraffic(this.services, this.watch);
    this.catalogue = readCatalogue(this.services.store);
  }

  private readonly watch: Watch = (sent) => {
    const compare = this.fields.watch(sent);
    return (result) => {
      compare?.(result);
      if (result.answer) this.hear(sent, result.answer);
    };
  };

  private hear(sent: Sent, answer: unknown): void {
    this.ledger.hear(sent, answer);
    const [, id] = /^\/order\/([^/?]+)$/.exec(sent.path) ?? [];
    if (!id || sent.method === 'GET') return;
    for (const phone of this.phones) if (phone.isOnline) void phone.run((app) => app.hearChange(id));
  }

  /** Looks at what the phones have nothing left to send of. */
  async settle(): Promise<void> {
    for (const phone of this.phones) {
      if (phone.life.isOver || Number.isFinite(phone.life.statementsLeft)) continue;
      const waiting = await phone.run((app) => app.queue());
      const told = await phone.run((app) => app.toldOrders());
      if (waiting && told) this.fields.settle(phone.name, new Set(waiting.map(({ id }) => String(id))), told);
    }
  }

  /** A phone that has lost more of the office's catalogue than the office has retired has deleted good data. */
  async checkCatalogues(): Promise<void> {
    for (const phone of this.phones) {
      if (phone.life.isOver || Number.isFinite(phone.life.statementsLeft)) continue;
      const tables = await phone.run((app) => Promise.all(CATALOGUE.map(app.rowsOf)));
      const size = tables?.flat().length ?? 0;
      const largest = this.catalogueSizes.get(phone) ?? 0;
      if (size < largest - this.retired.size)
        this.losses.push(`${phone.name} has deleted records that the office has`);
      this.catalogueSizes.set(phone, Math.max(size, largest));
    }
  }

  private changeCatalogue(what: string): void {
    this.catalogue = readCatalogue(this.services.store);
    this.traffic.lines.push(`  the office ${what}`);
  }

  /** Mostly something that the order has which was changed last. Enough of each kind stays for further orders. */
  retire(entity: Retired, chance: Chance): void {
    const { services, packages, fees, coupons, orderTypes } = this.catalogue;
    const offered = {
      ...{ service: services, fee: fees, coupon: coupons, 'order-type': orderTypes },
      package: packages.flatMap(({ id }) => id ?? []),
      agent: this.services.store.list('agent', COMPANY, { isActive: true }).map(({ id }) => String(id)),
    }[entity];
    if (offered.length < 3) return;
    const order = this.services.store.find('order', COMPANY, { id: this.ledger.lastChanged('TOrder') ?? '' });
    const chosen = order ? Object.values(describeOrder(this.services.store, order)).join() : '';
    const ordered = offered.filter((uuid) => chosen.includes(uuid));
    const id = chance.pick(ordered.length > 0 && chance.happens(0.7) ? ordered : offered);
    const { store } = this.services;
    if (entity === 'agent') store.update(entity, COMPANY, id, { isActive: false });
    // it moves to another branch, and orders keep it
    else if (entity === 'order-type') {
      const { office } = store.find(entity, COMPANY, { id }) ?? {};
      const others = store.list('office', COMPANY).filter((other) => other.id !== office);
      store.update(entity, COMPANY, id, { office: others[0]?.id ?? null });
    } else store.remove(entity, COMPANY, { id });
    this.retired.add(id);
    this.changeCatalogue(`retires ${entity} ${id}`);
  }

  /** A package gets another service, or loses one. Orders keep their services. */
  changePackage(chance: Chance): void {
    const { store } = this.services;
    const { pid: packageId = null } = chance.pick(store.list('package', COMPANY));
    const { sid: serviceId = null } =
      store.find('service', COMPANY, { id: chance.pick(this.catalogue.services) }) ?? {};
    const link = { packageId, serviceId };
    if (!store.remove('package-service', COMPANY, link)) store.insert('package-service', COMPANY, link);
    this.changeCatalogue(`changes the services of package ${packageId}`);
  }

  nextSave(): number {
    this.saves += 1;
    return this.saves;
  }

  note(
    who: Phone | 'office',
    change: Omit<Change, 'step' | 'by' | 'hasWorked'> & { hasWorked?: boolean },
  ): void {
    const by = who === 'office' ? who : who.name;
    const { id, save, hasWorked = true } = change;
    this.ledger.add({ ...change, step: this.step, by, hasWorked });
    this.traffic.lines.push(
      `  ${by}: ${save ? `save ${save}` : 'delete'} of ${id}: ${hasWorked ? 'done' : 'failed'}`,
    );
  }

  /** A request by a member of the office's staff. */
  async act(method: string, path: string, body?: object): Promise<Record_> {
    const request = new Request('http://services/dev/act', {
      method: 'POST',
      body: JSON.stringify({ as: 'office@example.com', company: COMPANY, method, path, body }),
    });
    const answer = await (await this.services.handle(request)).json();
    this.hear({ life: new Life('office'), method, path, body }, answer);
    return answer;
  }

  /** Starts the app and signs the user in, if that is possible now. */
  async restart(phone: Phone): Promise<void> {
    await phone.load();
    const { life } = phone;
    const show = (text: string) => {
      // a killed app's timers still fire
      if (life.isOver) return;
      phone.shown.push({ step: this.step, text });
      this.traffic.lines.push(`  ${phone.name} shows "${text}"`);
    };
    await this.finish(phone.run((app) => app.start(phone.isOnline, show)));
  }

  async connect(phone: Phone, isOnline: boolean, chance: Chance): Promise<void> {
    if (phone.isOnline === isOnline) return;
    phone.isOnline = isOnline;
    await phone.run(async (app) => app.setNetwork(isOnline));
    if (!isOnline) await this.traffic.cut(phone.name, chance);
    // the app sends what waits as soon as it can
    else if (chance.happens(0.7)) void this.sync(phone);
  }

  /** Ends the validity of the tokens, as when the office signs a user out. */
  async expireTokens(phone: Phone): Promise<void> {
    const { store } = this.services;
    const { intId = null } = store.find('user', COMPANY, { email: phone.email }) ?? {};
    for (const { id } of store.list('token', COMPANY, { userId: intId }))
      store.update('token', COMPANY, Number(id), { expires: '2000-01-01 00:00:00' });
  }

  /**
   * The user logs in to another company and comes back. Requests for the first one may be on their way, and must leave
   * nothing in the copy of the other.
   */
  async changeCompany(phone: Phone): Promise<void> {
    const rows = (await phone.run((app) => app.rowsOf('Sync'))) ?? [];
    const hasUnsent = rows.some(({ synced, uploadable }) => !synced || !uploadable);
    const mayLogIn = this.services.store.find('user', OTHER_COMPANY, { email: phone.email })?.canSignIn;
    if (!mayLogIn || !phone.isOnline || hasUnsent || Number.isFinite(phone.life.statementsLeft)) return;
    const { isDisturbed } = this.traffic;
    this.traffic.isDisturbed = false;
    for (const company of [OTHER_COMPANY, COMPANY]) {
      await this.finish(phone.run((app) => app.logOut()));
      await this.finish(phone.run((app) => app.logIn(company, phone.email)));
      await this.finish(phone.run((app) => app.sync(false)));
      this.losses.push(...(await strangers(phone, this.services.store, company)));
    }
    this.traffic.isDisturbed = isDisturbed;
  }

  /** The user has given up what he changed in this order. */
  discard(phone: Phone, id: string): void {
    this.ledger.discard(phone.name, id);
    this.fields.discard(phone.name, id);
  }

  async sync(phone: Phone, isRetry = false): Promise<void> {
    if (await phone.run((app) => app.logIn(COMPANY, phone.email)))
      await phone.run((app) => app.sync(isRetry));
  }

  /** All phones go online and sync until nothing changes any more. */
  async calmDown(): Promise<void> {
    this.traffic.isDisturbed = false;
    await this.flow(MOST_ANSWERS);
    this.step += 1;
    this.chance = new Chance(7);
    for (const phone of this.phones) {
      await this.connect(phone, true, this.chance);
      phone.life.statementsLeft = Number.POSITIVE_INFINITY;
      if (phone.life.isOver) await this.restart(phone);
    }
    await this.flow(MOST_ANSWERS);
    const { store } = this.services;
    let arrived = 0;
    /** One more when an edit was sent in the last: a colleague may have taken a retired service off its order only then. */
    const isNeeded = (round: number) =>
      round <= ROUNDS || (round === ROUNDS + 1 && this.ledger.arrived > arrived);
    for (let round = 1; isNeeded(round); round += 1) {
      this.step += 1;
      arrived = this.ledger.arrived;
      for (const phone of this.phones) {
        this.traffic.lines.push(`Round ${round} of ${phone.name}`);
        const amongOthers = (noteChange: () => void) =>
          this.finish(this.sync(phone), async () => {
            if (await this.othersWork(this)) noteChange();
          });
        if (round === ROUNDS - 1) this.losses.push(...(await lossesBy(amongOthers, phone, store)));
        else await this.finish(this.sync(phone));
        await vi.advanceTimersByTimeAsync(10_000);
        await this.settle();
      }
    }
  }

  async complaints(): Promise<string[]> {
    const { store } = this.services;
    const held = new Map<string, Set<string>>();
    for (const phone of this.phones)
      held.set(phone.name, new Set(await phone.run((app) => app.heldOrders())));
    const found = [
      ...this.ledger.complaints(store, this.phones, held),
      ...this.onceOnly.complaints(store),
      ...this.fields.complaints,
      ...this.fields.losses
        .filter(
          (loss) =>
            store.find('order', COMPANY, { id: loss.id }) ||
            !this.phones.some((phone) => isShown(phone, loss, false)),
        )
        .map(({ text }) => text),
      ...this.losses,
    ];
    for (const phone of this.phones) {
      found.push(...(await differences(phone, store)));
      // what the office refuses waits too, and its user is told
      const waiting = ((await phone.run((app) => app.queue())) ?? []).filter(
        ({ id }) => !held.get(phone.name)?.has(String(id)),
      );
      if (waiting.length > 0) found.push(`${phone.name}: there still waits ${JSON.stringify(waiting)}`);
      const last = phone.shown.findLast(({ text }) => text !== 'false')?.text;
      // a colleague may have deleted an order whose edit was refused until then
      const givesUp = phone.log.some(({ step, text }) => step === this.step && text.includes('is dropped'));
      if (last !== (givesUp ? 'failed' : 'completed'))
        found.push(`${phone.name}: the sync ends with ${last}`);
    }
    return found;
  }
}
