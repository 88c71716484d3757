import type { OfficeRecord } from '@/database/columns';
import type { Tx } from '@/database/db';
import type { RunningPull } from '@/database/runningPull';
import * as names from '@/database/schema';
import { fetchSyncs } from '@/database/tables/syncTable';

/**
 * The records with changes in the queue, which office data must not overwrite.
 * It covers orders with their appointment, parts and people, events, and whole series.
 */
export class WaitingChanges {
  readonly orders = new Set<string>();
  /** Numbers of these orders, on the phone and at the office. */
  readonly orderIds = new Set<number>();
  readonly people = new Set<string>();
  readonly events = new Set<string>();
  readonly series = new Set<number>();

  get isEmpty(): boolean {
    return this.orders.size + this.events.size === 0;
  }

  covers(table: string, record: OfficeRecord): boolean {
    const id = record.id as string;
    if (table === names.TABLE_ORDER) return this.orders.has(id);
    if (table === names.TABLE_CLIENT || table === names.TABLE_AGENT) return this.people.has(id);
    if (this.orderIds.has(record.orderId as number)) return true;
    return (
      table === names.TABLE_EVENT && (this.events.has(id) || this.series.has(record.recurringId as number))
    );
  }
}

const add = <T>(set: Set<T>, ...values: unknown[]): void => {
  for (const value of values) if (value) set.add(value as T);
};

const namedRows = async (tx: Tx, table: string, columns: string, ids: Set<string>) =>
  ids.size === 0
    ? []
    : (
        await tx.run(`SELECT ${columns} FROM ${table} WHERE id IN (SELECT value FROM json_each(?))`, [
          JSON.stringify([...ids]),
        ])
      ).rows;

/**
 * Call it in the transaction that writes. `pull` adds the numbers under which the office lists the waiting records.
 * `except` is the UUID of an order whose own changes don't count, because the caller replaces it.
 */
export async function readWaitingChanges(
  tx: Tx,
  { pull, except }: { pull?: RunningPull; except?: string } = {},
): Promise<WaitingChanges> {
  const waiting = new WaitingChanges();
  for (const row of await fetchSyncs(tx)) {
    if (row.synced || !row.id || row.id === except) continue;
    if (row.tableName === names.TABLE_ORDER) {
      add(waiting.orders, row.id);
      add(waiting.orderIds, row.intId, pull?.numberAtOffice(row.id));
    } else {
      add(waiting.events, row.id);
      if (row.process === names.DELETE_RECURRING_EVENT_SYNC_PROCESS) add(waiting.series, row.intId);
      if (row.process === names.EDIT_RECURRENCE_EVENT_SYNC_PROCESS)
        add(waiting.series, row.intId, pull?.numberAtOffice(row.id));
    }
  }
  for (const order of await namedRows(
    tx,
    names.TABLE_ORDER,
    'orderId, client, buyersAgent, sellersAgent',
    waiting.orders,
  )) {
    add(waiting.orderIds, order.orderId);
    add(waiting.people, order.client, order.buyersAgent, order.sellersAgent);
  }
  return waiting;
}
