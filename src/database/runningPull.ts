import type { OfficeRecord } from './columns';
import * as names from './schema';

/** What a record is recognised by, or what it belongs to. */
const IDENTITIES: Record<string, readonly string[]> = {
  [names.TABLE_ORDER]: ['id', 'orderId'],
  [names.TABLE_EVENT]: ['id', 'intId', 'orderId', 'recurringId'],
  [names.TABLE_CLIENT]: ['id'],
  [names.TABLE_AGENT]: ['id'],
  [names.TABLE_ORDER_CONTROL]: ['orderId'],
  [names.TABLE_ORDER_PACKAGE]: ['orderId'],
  [names.TABLE_ORDER_SERVICE]: ['orderId'],
  [names.TABLE_ORDER_FEE]: ['orderId'],
  [names.TABLE_ORDER_COUPON]: ['orderId'],
  [names.TABLE_ORDER_NOTE]: ['orderId'],
};

/**
 * A sync that copies the office's tables. What it has read is older than whatever others write meanwhile, so
 * it must hear of that; and they must not give a new record a number that it is about to store.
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

  /** Whether somebody else has written or deleted the record since the pull began. */
  isChanged(table: string, record: OfficeRecord): boolean {
    return (
      this.hasChanges &&
      (identitiesOf(table, record).some((identity) => this.changed.has(identity)) ||
        (Boolean(record.orderId) && this.changed.has(`${names.TABLE_ORDER}.orderId ${record.orderId}`)))
    );
  }

  /** The pull has read a record of this number. */
  hold(table: string, number: number): void {
    if (number > (this.highest.get(table) ?? 0)) this.highest.set(table, number);
  }

  /** The office lists an order under this number, an event in this series. */
  numberAtOffice(id: string): number | undefined {
    return this.numbers.get(id);
  }

  noteNumberAtOffice(id: string, number: number): void {
    this.numbers.set(id, number);
  }

  /** To be told before the change is written; `by` is a pull that writes it. */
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
 * For whoever changes or deletes orders, events, clients or agents of the phone with a statement of his own,
 * before he does: a sync that runs leaves them alone then. The tables' own operations do it by themselves.
 * `noteChange('Event', { recurringId })` speaks of a whole series.
 */
export const noteChange = (table: string, record: OfficeRecord): void =>
  RunningPull.noteChange(table, record);
