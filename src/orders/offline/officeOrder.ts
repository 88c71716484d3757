import type { OfficeRecord } from '@/database/columns';
import type { Tx } from '@/database/db';
import { makeRoom, moveProvisionalOrder } from '@/database/queries/provisionalNumbers';
import { readWaitingChanges, type WaitingChanges } from '@/database/queries/waitingChanges';
import { noteChange } from '@/database/runningPull';
import * as names from '@/database/schema';
import { duringSession } from '@/database/sessionWork';
import { smartInsertAgent } from '@/database/tables/agentTable';
import { smartInsertClient } from '@/database/tables/clientTable';
import { smartInsertFee } from '@/database/tables/company/feeTable';
import { type OrderControlRow, smartInsertOrderControl } from '@/database/tables/company/orderControlTable';
import { smartInsertEvent } from '@/database/tables/eventTable';
import {
  deleteOrderCouponByOrderId,
  smartInsertOrderCoupon,
} from '@/database/tables/orders/orderCouponTable';
import { deleteOrderFeeByOrderId, smartInsertOrderFee } from '@/database/tables/orders/orderFeeTable';
import {
  deleteOrderPackageByOrderId,
  smartInsertOrderPackage,
} from '@/database/tables/orders/orderPackageTable';
import { toOrderPackageDB, toOrderServiceDB } from '@/database/tables/orders/orderRowMappers';
import {
  deleteOrderServiceByOrderId,
  smartInsertOrderService,
} from '@/database/tables/orders/orderServiceTable';
import { smartInsertOrder } from '@/database/tables/orders/orderTable';
import { fetchSyncById } from '@/database/tables/syncTable';
import { referenceId } from '@/database/values';
import type { RequestOptions } from '@/foundation/office/apiClient';
import type { CreateOrderRequestType } from '@/orders/requests/orderBody';
import {
  fetchCouponsOfOrder,
  fetchInspectionControlsByIntId,
  fetchSingleInspectionAllTableData,
} from '@/orders/requests/orderRecords';
import { setOrderControls } from './offlineOrderParts';
import type { Values } from './orderFields';
import { keepAsOffice, putBack } from './orderRows';
import { leaveReplaced } from './sharedPeople';
import { readWaitingOrder } from './waitingOrder';

/** An order as the office has it, with all of its records that the phone stores, except the notes. */
export interface OfficeOrder {
  order: OfficeRecord & { id: string; orderId: number };
  events: OfficeRecord[];
  /** Like `coupons`, missing when only their own request failed. */
  controls?: OrderControlRow[];
  coupons?: OfficeRecord[];
}

/**
 * Undefined when the office does not know the order, and also when the request fails. `lookAtOffice` can tell these
 * apart.
 */
export async function fetchOfficeOrder(
  uuid: string,
  options?: RequestOptions,
): Promise<OfficeOrder | undefined> {
  const whole = await fetchSingleInspectionAllTableData(uuid, options);
  if (!whole) return undefined;
  const { order, events } = whole;
  const [controls, coupons] = await Promise.all([
    fetchInspectionControlsByIntId(order.orderId, options),
    fetchCouponsOfOrder(order.orderId, options),
  ]);
  return { order, events, controls, coupons };
}

const listIn = (record: OfficeRecord, field: string) => (record[field] ?? []) as OfficeRecord[];
/** The records in these fields, without the empty ones. */
const recordsIn = (record: OfficeRecord, ...fields: string[]) =>
  fields.map((field) => record[field]).filter(Boolean) as OfficeRecord[];

/** Replaces the phone's package, services, fees and coupons of the order by the office's. */
async function storeParts({ order, coupons }: OfficeOrder, tx: Tx): Promise<void> {
  const { orderId, id } = order;
  const [chosen] = listIn(order, 'orderPackages');
  await deleteOrderPackageByOrderId(orderId, tx);
  if (chosen) await smartInsertOrderPackage([{ ...toOrderPackageDB(chosen), orderuuid: id }], tx);

  const services = listIn(order, 'orderServices').map((link) => ({
    ...toOrderServiceDB(link),
    orderuuid: id,
  }));
  await deleteOrderServiceByOrderId(orderId, tx);
  await makeRoom(names.TABLE_ORDER_SERVICE, services, tx);
  await smartInsertOrderService(services, tx);

  const fees = listIn(order, 'orderFees');
  await deleteOrderFeeByOrderId(orderId, tx);
  await makeRoom(names.TABLE_ORDER_FEE, fees, tx);
  await smartInsertOrderFee(fees, tx);
  await smartInsertFee(
    fees.flatMap((fee) => recordsIn(fee, 'fees')),
    tx,
  );

  if (!coupons) return;
  await deleteOrderCouponByOrderId(orderId, tx);
  await makeRoom(names.TABLE_ORDER_COUPON, coupons, tx);
  await smartInsertOrderCoupon(coupons, tx);
}

async function storeEvents({ order, events }: OfficeOrder, waiting: WaitingChanges, tx: Tx): Promise<void> {
  const isFree = (event: OfficeRecord) => !waiting.covers(names.TABLE_EVENT, event);
  const { rows } = await tx.run(
    `SELECT * FROM ${names.TABLE_EVENT} WHERE orderId = ?1 OR radonOrderId = ?1`,
    [order.orderId],
  );
  for (const row of rows.filter(isFree)) {
    noteChange(names.TABLE_EVENT, row);
    await tx.run(`DELETE FROM ${names.TABLE_EVENT} WHERE localId = ?`, [row.localId ?? null]);
  }
  const free = events.filter(isFree);
  await makeRoom(names.TABLE_EVENT, free, tx);
  await smartInsertEvent(free, tx);
}

/**
 * Replaces the phone's version of an order by the office's, in the caller's transaction. What the user has entered for
 * an order in the queue is written over it. `saved` is the request that the office has just accepted: the access codes
 * and answers are taken from it when only their request fails.
 */
export async function storeOfficeOrder(
  office: OfficeOrder,
  tx: Tx,
  saved?: CreateOrderRequestType,
): Promise<void> {
  const { order, controls } = office;
  const waits = (await fetchSyncById(order.id, tx)).some(({ synced }) => !synced);
  const known = waits ? await readWaitingOrder(order.id, tx) : undefined;
  // It was deleted here. Or it waits since an earlier version of the app, and only its rows tell what was entered.
  if (waits && !known) return;
  const record = known && (await leaveReplaced(known, order as Values, tx));
  // the answer may lack the codes or the coupons, and the user's would pass for the office's
  if (record?.office) await putBack(record.office, tx);
  await moveProvisionalOrder(order.id, order.orderId, tx);
  await makeRoom(names.TABLE_ORDER, [order], tx);
  const waiting = await readWaitingChanges(tx, { except: order.id });
  const isFree = (person: OfficeRecord) => !waiting.people.has(person.id as string);
  await smartInsertClient(recordsIn(order, 'client').filter(isFree), tx);
  await smartInsertAgent(recordsIn(order, 'sellersAgent', 'buyersAgent').filter(isFree), tx);
  await storeParts(office, tx);
  await storeEvents(office, waiting, tx);
  const orderType = order.orderType as { id: string; intId: number } | null;
  await smartInsertOrder(
    [
      {
        ...order,
        client: referenceId(order.client),
        buyersAgent: referenceId(order.buyersAgent),
        sellersAgent: referenceId(order.sellersAgent),
        orderTypeId: orderType?.intId,
        orderType: orderType?.id,
      },
    ],
    tx,
  );
  if (controls) await smartInsertOrderControl(controls, tx);
  else if (saved) await setOrderControls(order.orderId, saved, tx);
  if (record) await keepAsOffice(record, tx);
}

/** Copies an order from the office after it was changed there. `saved` as for `storeOfficeOrder`. */
export const getInspectionByUUIDLiveTOLocal = (uuid: string, saved?: CreateOrderRequestType): Promise<true> =>
  duringSession(async ({ signal, write }) => {
    const office = await fetchOfficeOrder(uuid, { signal });
    if (!office) throw new Error(`Order ${uuid} can't be copied from the office`);
    await write((tx) => storeOfficeOrder(office, tx, saved));
    return true as const;
  });
