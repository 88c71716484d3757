import type { Record_, Store } from '../../dev_server/src/contract.ts';
import { COMPANY, numberIn } from './content';
import type { Sent } from './officeTraffic';
import type { Phone } from './phone';

/** A save or deletion of an order or event. */
export interface Change {
  step: number;
  by: string;
  /** UUID of the order or event. */
  id: string;
  /** UUID under which the app has taken it: for an edit of a series, that of its first event. */
  takenAs?: string;
  /** Number of the save; none for a delete. */
  save?: number;
  /** An order's fields are compared by `FieldWatch`. */
  isOrder?: boolean;
  /** Events of a series come and go with it. */
  isSeries?: boolean;
  /** Whether the app reported success. False when it was killed before. */
  hasWorked: boolean;
}

interface Arrival {
  id: string;
  save: number;
  from: string;
}

/**
 * Whether the user could see that a change was not stored: by the phone's log the office refuses it, or it was
 * dropped because its record is gone, and then a sync has ended as failed.
 */
export const isShown = (
  { name, log, shown }: Phone,
  { by, id, takenAs = id, step }: Pick<Change, 'by' | 'id' | 'takenAs' | 'step'>,
  isThere: boolean,
) =>
  name === by &&
  log
    .filter(({ step: at, text }) => at >= step && text.includes(takenAs))
    .filter(({ text }) => text.includes('refuses') || (!isThere && text.includes('dropped')))
    .some((line) => shown.some(({ step: at, text }) => at >= line.step && text === 'failed'));

/** All changes that users have made, and those that have arrived at the office. `complaints` lists what was lost. */
export class Ledger {
  private readonly changes: Change[] = [];
  private readonly arrivals: Arrival[] = [];

  get arrived(): number {
    return this.arrivals.length;
  }

  add(change: Change): void {
    this.changes.push(change);
  }

  /** UUID of the order, or of the event, that was changed last. */
  lastChanged(table: string): string | undefined {
    return this.changes.findLast(({ isOrder }) => Boolean(isOrder) === (table === 'TOrder'))?.id;
  }

  readonly hear = ({ life, method, path, body }: Sent, answer: unknown): void => {
    const [, series] = /^\/edit-calender-recurring-event\?eventUUId=([^&]*)/.exec(path) ?? [];
    const isSave = /^\/(order|events?)(\/|$)/.test(path) && (method === 'POST' || method === 'PUT');
    const { id } = (answer ?? {}) as { id?: string };
    if (!id || !(isSave || series)) return;
    const said = series ? /title=([^&]*)/.exec(path)?.[1] : (body as Record<string, unknown>).title;
    this.arrivals.push({ id: series ?? id, save: numberIn(said), from: life.phone });
  };

  /** The user has given up what he changed in this order. */
  discard(by: string, id: string): void {
    for (const change of this.changes) if (change.by === by && change.id === id) change.hasWorked = false;
  }

  /** Everything that a user would have reason to complain about. `held`: by phone, the orders whose changes wait for him. */
  complaints(
    store: Store,
    phones: readonly Phone[],
    held: ReadonlyMap<string, ReadonlySet<string>>,
  ): string[] {
    const changed = Map.groupBy(this.changes, ({ id }) => id);
    return [...changed].flatMap(([id, changes]) => this.complaintsAbout(id, changes, store, phones, held));
  }

  private complaintsAbout(
    id: string,
    changes: Change[],
    store: Store,
    phones: readonly Phone[],
    held: ReadonlyMap<string, ReadonlySet<string>>,
  ): string[] {
    const isOrder = changes.some((change) => change.isOrder);
    const worked = changes.filter(({ hasWorked }) => hasWorked);
    const deletes = changes.filter(({ save }) => save === undefined);
    const find = (uuid: string) =>
      store.find('order', COMPANY, { id: uuid }) ?? store.find('event', COMPANY, { id: uuid });
    const there = find(id);
    const isShownAsFailed = (change: Change) =>
      held.get(change.by)?.has(id) ||
      phones.some((phone) => isShown(phone, change, Boolean(find(change.takenAs ?? id))));
    if (there && deletes.some((change) => change.hasWorked && !isShownAsFailed(change)))
      return [`${id} was deleted and is there`];

    const found = worked
      .filter((change, index) => {
        const isReplaced =
          worked.slice(index + 1).some(({ by }) => by === change.by) ||
          (change.isSeries &&
            this.changes.findLast(({ by, isSeries }) => isSeries && by === change.by) !== change);
        const hasArrived = this.arrivals.some(({ save }) => save === change.save);
        return (
          change.save !== undefined && !isOrder && !isReplaced && !hasArrived && !isShownAsFailed(change)
        );
      })
      .map(({ save, by }) => `${id}: save ${save} of ${by} never reached the office`);
    if (changes.some(({ isSeries }) => isSeries) || (there && isOrder)) return found;
    if (there)
      return [
        ...found,
        ...this.complaintsAboutLast(
          id,
          there,
          worked.filter((change) => !isShownAsFailed(change)),
        ),
      ];
    const isExplained = deletes.length > 0 || worked.every(isShownAsFailed);
    return isExplained ? found : [...found, `${id} has vanished`];
  }

  /**
   * Checks that the event at the office holds the last save that has arrived, and that this is not an older save of the same
   * phone.
   */
  private complaintsAboutLast(id: string, there: Record_, worked: Change[]): string[] {
    const last = this.arrivals.findLast((arrival) => arrival.id === id);
    const save = numberIn(there.title);
    // no change has arrived: the record is as it was at the start
    if (!last) return [];
    if (last.save !== save) return [`${id} comes from save ${save}, not ${last.save}`];
    const isOwn = worked.some((change) => change.save === save && change.by === last.from);
    const newer = isOwn && worked.findLast((change) => change.by === last.from && change.save !== undefined);
    return newer && Number(newer.save) > save
      ? [`${id}: save ${newer.save} of ${last.from} was overwritten by his earlier save ${save}`]
      : [];
  }
}
