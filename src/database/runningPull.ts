import type { OfficeRecord } from './columns';
import * as names from './schema';

/** What a record is recognised by, or what it belongs to. */
const IDENTITIES: Record<string, readonly string[]> = {
  [names.TABLE_ORDER]: ['id', 'orderId'],
  [names.TABLE_EVENT]: ['id', 'intId', 'orderId', 'recurringId'],
  [names.TABLE_CLIENT]: ['id'],
  [names.TABLE_AGENT]: ['id'],
  ...Object.fromEntries(names.ORDER_PARTS.map((part) => [part, ['orderId']])),
};

/**
 * A pull that is copying the office's tables. A change that is written on the phone meanwhile is newer than what the
 * pull has read, so `noteChange` reports it to the pull, which then skips that record. `highestHeld` keeps the numbers
 * that the pull is about to store from being given to new records.
 */
export class RunningPull {
  private static readonly all = new Set<RunningPull>();

  private readonly changed = new Set<string>();
  private readonly highest = new Map<string, number>();
  private readonly numbers = new Map<string, number>();

  constructor() {
    RunningPull.all.add(this);
  }

  end(): void {
    RunningPull.all.delete(this);
  }

  get hasChanges(): boolean {
    return this.changed.size > 0;
  }

  /** Whether the record was written or deleted since the pull began, other than by the pull itself. */
  isChanged(table: string, record: OfficeRecord): boolean {
    return (
      this.hasChanges &&
      (identitiesOf(table, record).some((identity) => this.changed.has(identity)) ||
        (Boolean(record.orderId) && this.changed.has(`${names.TABLE_ORDER}.orderId ${record.orderId}`)))
    );
  }

  /** Notes that the pull has read a record with this number. */
  hold(table: string, number: number): void {
    if (number > (this.highest.get(table) ?? 0)) this.highest.set(table, number);
  }

  /** The office's `orderId` of an order, or `recurringId` of an event, by its UUID. */
  numberAtOffice(id: string): number | undefined {
    return this.numbers.get(id);
  }

  noteNumberAtOffice(id: string, number: number): void {
    this.numbers.set(id, number);
  }

  /** Call it before the change is written. `by` is the pull that writes it, if one does. */
  static noteChange(table: string, record: OfficeRecord, by?: RunningPull): void {
    for (const pull of RunningPull.all)
      if (pull !== by) for (const identity of identitiesOf(table, record)) pull.changed.add(identity);
  }

  static highestHeld(table: string): number {
    return Math.max(0, ...[...RunningPull.all].map((pull) => pull.highest.get(table) ?? 0));
  }
}

/** 0, an empty text and nothing identify no record. */
const identitiesOf = (table: string, record: OfficeRecord): string[] =>
  (IDENTITIES[table] ?? [])
    .filter((column) => record[column])
    .map((column) => `${table}.${column} ${record[column]}`);

/**
 * Makes a running pull skip a record. Call it before an SQL statement of your own that changes or deletes orders,
 * events, clients or agents; the operations of `officeTable` call it themselves.
 * `noteChange('Event', { recurringId })` covers a whole series.
 */
export const noteChange = (table: string, record: OfficeRecord): void =>
  RunningPull.noteChange(table, record);
