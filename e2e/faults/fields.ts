import type { CreateOrderRequestType } from '@/orders/requests/orderBody';
import type { Store } from '../../dev_server/src/contract.ts';
import {
  COMPANY,
  type Description,
  describeOrder,
  describeRequest,
  numberIn,
  readCatalogue,
  withoutRetired,
} from './content';
import type { CarriedOut } from './officeTraffic';

/**
 * Checks every save of an order field by field, as it arrives at the office. What its author entered must be
 * stored; a field that an offline edit did not touch must keep the office's value.
 */
export class FieldWatch {
  readonly complaints: string[] = [];
  private readonly store: Store;
  private readonly requests: ReadonlyMap<number, CreateOrderRequestType>;
  /** By phone and order: what the phone showed before each edit, since its queue last had no change of the order. */
  private readonly shown = new Map<string, Description[]>();
  private readonly offlineEdits = new Map<number, { phone: string; shown: Description[] }>();
  /** By order and phone: the office's versions since the phone read it. Its PUT may send any of them back. */
  private readonly sinceRead = new Map<string, Map<string, Description[]>>();
  private readonly latest = new Map<string, Description>();
  private readonly arrived = new Set<number>();
  private readonly retired: ReadonlySet<string>;
  /** The services of each package, as before the office retired any. */
  private readonly included: ReadonlyMap<string, readonly string[]>;
  /** By order and phone: the retired services, packages and fees that the order had when the phone read it. */
  private readonly seenRetired = new Map<string, string[]>();
  /** Orders whose user has agreed to send them without what is retired. */
  readonly dropped = new Set<string>();

  constructor(
    store: Store,
    requests: ReadonlyMap<number, CreateOrderRequestType>,
    retired: ReadonlySet<string>,
  ) {
    this.store = store;
    this.retired = retired;
    this.requests = requests;
    this.included = new Map(readCatalogue(store).packages.map(({ id = '', services }) => [id, services]));
  }

  noteOfflineEdit(phone: string, id: string, save: number, before: CreateOrderRequestType, waits: boolean) {
    // an order that still waits to be created may be sent whole, as if all of it had been edited
    const earlier = waits ? (this.shown.get(phone + id) ?? [{}]) : [];
    // every edit changes the client
    const shown: Description[] = [...earlier, { ...describeRequest(before), client: '' }];
    this.shown.set(phone + id, shown);
    this.offlineEdits.set(save, { phone, shown });
  }

  hear({ life: { phone }, method, path, body, answer }: CarriedOut): void {
    const { id } = (answer ?? {}) as { id?: string };
    const order = id && /^\/orders?(\/|$)/.test(path) && this.store.find('order', COMPANY, { id });
    if (!order) return;
    const now = describeOrder(this.store, order);
    const readers = this.sinceRead.get(id) ?? new Map<string, Description[]>();
    this.sinceRead.set(id, readers);
    const ordered = `${now.services} ${now.fees}`;
    if (method === 'GET') {
      if (!path.includes('orderCoupons')) return;
      readers.set(phone, [now]);
      this.seenRetired.set(
        id + phone,
        [...this.retired].filter((uuid) => ordered.includes(uuid)),
      );
      return;
    }
    for (const uuid of this.seenRetired.get(id + phone) ?? [])
      if (!ordered.includes(uuid))
        this.complaints.push(`${id}: ${phone} took the retired ${uuid} off the order`);
    for (const [reader, uuids] of this.seenRetired)
      if (reader.startsWith(id))
        this.seenRetired.set(
          reader,
          uuids.filter((uuid) => ordered.includes(uuid)),
        );
    const save = numberIn((body as CreateOrderRequestType).addressLine1);
    const versions = readers.get(phone) ?? [this.latest.get(id) ?? now];
    this.check(id, save, now, versions, method === 'PUT' ? phone : undefined);
    readers.delete(phone);
    for (const each of readers.values()) each.push(now);
    this.latest.set(id, now);
    this.arrived.add(save);
  }

  /** Then an edit leaves the fees alone. */
  private hasRetiredFee = (versions: Description[]) =>
    versions.some(({ fees }) => [...this.retired].some((uuid) => fees?.includes(uuid)));

  /**
   * A save names a package with the services that it has at the office, the app with those that the phone knows of. So
   * what the office has retired of an order's own package does not count.
   */
  private comparable(field: string, value: string | undefined): string | undefined {
    if (field !== 'services') return value;
    const ids = value?.split(',') ?? [];
    const included = this.included.get(ids[0] ?? '');
    return ids.filter((uuid) => !(this.retired.has(uuid) && included?.includes(uuid))).join();
  }

  private check(id: string, save: number, now: Description, versions: Description[], sender?: string): void {
    const request = this.requests.get(save);
    if (!request) return;
    const edit = this.offlineEdits.get(save);
    const shown = edit && edit.phone === sender ? edit.shown : [];
    const sendable = describeRequest(withoutRetired(request, this.retired));
    for (const [field, value] of Object.entries(describeRequest(request))) {
      const entered = this.comparable(field, value);
      // a change of the schedule sends the address without coordinates, so the office may keep those of another save
      if (field === 'address' && this.arrived.has(save) && versions.length > 1) continue;
      const unchanged = shown.filter((before) => this.comparable(field, before[field]) === entered).length;
      const isUntouched = unchanged > 0 && unchanged === shown.length;
      // a repeated push, a change of the schedule, or a field that several edits changed to and fro
      const isRetired = sendable[field] !== value;
      const lacksFees = field === 'fees' && (isRetired || !request.fees || this.hasRetiredFee(versions));
      const mayKeep = unchanged > 0 || this.arrived.has(save) || lacksFees;
      const allowed = [
        ...(lacksFees || this.dropped.has(id) ? [this.comparable(field, sendable[field])] : []),
        ...(isUntouched ? [] : [entered]),
        ...(mayKeep ? versions.map((each) => this.comparable(field, each[field])) : []),
      ];
      if (!allowed.includes(this.comparable(field, now[field])))
        this.complaints.push(
          `${id}: after save ${save}, ${field} is ${now[field]}, not ${allowed.join(' or ')}`,
        );
    }
  }
}
