/**
 * Changes that the office does not take: it has retired the services that they name, refuses them for reasons of its
 * own, or fails to save them. Which there are, and what the user decides.
 */
import { db, type Tx } from '@/database/db';
import * as tables from '@/database/schema';
import { fetchSyncById } from '@/database/tables/syncTable';
import { dayjs } from '@/foundation/format/dates';
import { offlineOrderDetails } from '@/orders/details/offlineOrderDetails';
import { describe, type HeldReason, textOfOrder } from './changeTexts';
import { writeWaiting } from './orderRows';
import {
  allWaitingOrders,
  endRecord,
  readWaitingOrder,
  storeWaitingOrder,
  type WaitingOrder,
  withoutRetired,
} from './waitingOrder';

export interface HeldChanges {
  orderUUID: string;
  /** The order's address and time. */
  order: string;
  /** The whole change waits. */
  waiting?: HeldReason & {
    /** Whether the office has never seen the order. */
    isBooking: boolean;
    /** What the user has changed, a line each. */
    values: string[];
  };
  /** The fees and coupons without which the rest was sent. */
  leftOut?: string[];
  /** What was typed of people whom the office has replaced in the order since. */
  replaced?: string[];
  /** The user has seen it and keeps it. */
  isSeen?: boolean;
}

/** One failure may pass by itself. */
const FAILS_AFTER_HOURS = 24;

async function waitingOf(record: WaitingOrder): Promise<HeldChanges['waiting']> {
  const { isBooking, names, held, failed } = record;
  const isFailing = Boolean(failed && dayjs(failed.last).diff(failed.first, 'hour') >= FAILS_AFTER_HOURS);
  if (!held && !isFailing) return undefined;
  return {
    isBooking,
    retired: (held?.retired ?? []).map((id) => ({ id, name: names[id] ?? '' })),
    refusal: held?.refusal,
    ...(isFailing && !held && { isFailing }),
    values: isBooking ? [] : await describe(record),
  };
}

async function toHeldChanges(records: readonly WaitingOrder[]): Promise<HeldChanges[]> {
  const all = await Promise.all(
    records.map(async ({ replaced, ...record }) => ({
      ...record,
      waiting: await waitingOf(record),
      replaced:
        replaced && (await Promise.all(replaced.map((changes) => describe({ ...record, changes })))).flat(),
    })),
  );
  const held = all.filter(({ waiting, leftOut, replaced }) => waiting || leftOut || replaced);
  const orders = await offlineOrderDetails(held.map(({ orderUUID }) => orderUUID));
  return held.map(({ orderUUID, orderText = '', waiting, leftOut, replaced, isSeen }) => {
    const found = orders.find(({ id }) => id === orderUUID);
    return { orderUUID, order: found ? textOfOrder(found) : orderText, waiting, leftOut, replaced, isSeen };
  });
}

export const allHeldChanges = async (): Promise<HeldChanges[]> => toHeldChanges(await allWaitingOrders());

export async function readHeldChanges(orderUUID: string): Promise<HeldChanges | undefined> {
  const record = await readWaitingOrder(orderUUID);
  return record && (await toHeldChanges([record]))[0];
}

/** Whether an edit of the order can make the change acceptable. If not, the order itself can't be changed by the app. */
export const canBeMended = ({ retired, refusal, isFailing }: HeldReason): boolean =>
  retired.length > 0 || Boolean(refusal || isFailing);

/** `told` is what the user has read. What a push has noted since then is still to be told. */
const changeHeld = <Result>(
  { orderUUID, ...told }: HeldChanges,
  change: (record: WaitingOrder, tx: Tx) => Promise<Result>,
): Promise<Result | undefined> =>
  db.writeTransaction(async (tx) => {
    const record = await readWaitingOrder(orderUUID, tx);
    if (!record) return undefined;
    const leftOut = told.leftOut ? undefined : record.leftOut;
    const replaced = told.replaced ? undefined : record.replaced;
    return change({ ...record, leftOut, replaced }, tx);
  });

/** The user has seen it. What was not sent is told once. */
export const keepHeld = (told: HeldChanges) =>
  changeHeld(told, async (record, tx) => {
    const waits = (await fetchSyncById(record.orderUUID, tx)).some(({ synced }) => !synced);
    const isSeen = !record.leftOut && !record.replaced;
    if (waits) await storeWaitingOrder({ ...record, isSeen }, tx);
    else await endRecord(record, tx);
  });

/** Takes the services and packages that the office has retired off a change that waits, so that it can be sent. */
export const dropRetired = (told: HeldChanges) =>
  changeHeld(told, async (record, tx) => {
    await writeWaiting(await storeWaitingOrder(withoutRetired(record), tx), record, tx);
  });

/**
 * Gives up an edit that can't be sent: the order is as the office had it last, until a sync brings a newer version.
 * False when the office may have taken it meanwhile. Not to be called during a push.
 */
export async function discardEdit(told: HeldChanges): Promise<boolean> {
  const isDiscarded = await changeHeld(told, async (record, tx) => {
    if (!(await waitingOf(record))) return false;
    await writeWaiting({ ...record, changes: {} }, record, tx);
    await tx.run(`DELETE FROM ${tables.TABLE_SYNC} WHERE id = ? AND process = ?`, [
      record.orderUUID,
      tables.EDIT_ORDER_SYNC_PROCESS,
    ]);
    await endRecord(record, tx);
    return true;
  });
  return isDiscarded ?? false;
}
