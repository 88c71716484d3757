import { db, type Tx } from '@/database/db';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { logError } from '@/foundation/logger';
import { OfficeRequestError } from '@/foundation/office/apiClient';
import { reject } from '@/foundation/office/officeRequest';
import { fetchOfficeOrder, storeOfficeOrder } from '@/orders/offline/officeOrder';
import type { Fields } from '@/orders/offline/orderFields';
import { readWaitingOrder, storeWaitingOrder, type WaitingOrder } from '@/orders/offline/waitingOrder';
import { messagesOf, saysOrderExists } from '@/orders/requests/acceptedAnswer';
import { lookAtOffice } from '@/orders/requests/lookAtOffice';
import type { OrderAnswer } from '@/orders/requests/orderWrites';
import { sendChange } from '@/orders/requests/sendChange';

/** With these the office refuses what a request asks for. Others concern the log-in, the address or the traffic. */
const REFUSING = [400, 403, 409, 422];

/** Takes a 4xx for an answer that refuses the order, if the office says why. */
export function asRefusal(error: unknown): OrderAnswer {
  const { status = 0, answer } = error instanceof OfficeRequestError ? error : {};
  const refusal = REFUSING.includes(status) && messagesOf(answer);
  return refusal ? { errors: [refusal] } : reject(error);
}

/** Changes the record as it is now. Undefined when the user has deleted the order, or changed it since `record` was read. */
export const changeUnlessEdited = <Result>(
  { orderUUID, changes }: WaitingOrder,
  change: (now: WaitingOrder, tx: Tx) => Promise<Result>,
): Promise<Result | undefined> =>
  db.writeTransaction(async (tx) => {
    const now = await readWaitingOrder(orderUUID, tx);
    return now && JSON.stringify(now.changes) === JSON.stringify(changes) ? change(now, tx) : undefined;
  });

/** The office may have stored a try that it has not answered: what it said of an earlier one no longer holds. */
const forgetRefusal = (record: WaitingOrder) =>
  changeUnlessEdited(record, async ({ held, ...now }, tx) => {
    if (held?.refusal) await storeWaitingOrder({ ...now, isSeen: false }, tx);
  });

/** Stores the office's version under the edit, which may wait for days. */
export async function followOffice({ orderUUID, isBooking }: WaitingOrder): Promise<void> {
  const office = isBooking ? undefined : await fetchOfficeOrder(orderUUID);
  if (!office) return;
  await db
    .writeTransaction((tx) => storeOfficeOrder(office, tx))
    .catch((error) => logError(`followOffice ${orderUUID}: ${error}`));
}

/** A save fails with a 5xx. In an outage, in which the office can't be read either, that says nothing about the order. */
async function noteFailure(record: WaitingOrder, error: unknown): Promise<void> {
  const { status = 0 } = error instanceof OfficeRequestError ? error : {};
  if (status < 500 || (await lookAtOffice('orders', record.orderUUID)).is === 'unknown') return;
  const last = dayjs().format(DATETIME_FORMAT);
  await changeUnlessEdited(record, ({ failed, ...now }, tx) =>
    storeWaitingOrder({ ...now, failed: { first: failed?.first ?? last, last } }, tx),
  );
  await followOffice(record);
}

/**
 * Sends these fields, and notes them before: the office may store them although its answer is lost. `again`: the user
 * has changed the order since `record` was read, and nothing was sent.
 */
export async function sendOrder(
  record: WaitingOrder,
  fields: Fields,
  kind: 'create' | 'edit',
  request: () => Promise<OrderAnswer>,
) {
  const { orderUUID } = record;
  const isRepeated = (tries: Fields[]) => JSON.stringify(tries.at(-1)) === JSON.stringify(fields);
  const noted = await changeUnlessEdited(record, async ({ tries, ...now }, tx) => {
    if (!isRepeated(tries)) await storeWaitingOrder({ ...now, tries: [...tries, fields] }, tx);
    return { isNew: !isRepeated(tries) };
  });
  if (!noted) return { is: 'again' } as const;
  const sent = await sendChange(kind, 'orders', orderUUID, request).catch(async (error) => {
    await forgetRefusal(record);
    await noteFailure(record, error);
    throw error;
  });
  if (sent.is === 'there' || sent.is === 'unknown') await forgetRefusal(record);
  // a definite refusal; an order that exists may have been stored by this very try
  if (sent.is === 'refused' && noted.isNew && !saysOrderExists(sent.answer))
    await db.writeTransaction(async (tx) => {
      const now = await readWaitingOrder(orderUUID, tx);
      if (now) await storeWaitingOrder({ ...now, tries: now.tries.slice(0, -1) }, tx);
    });
  return sent;
}
