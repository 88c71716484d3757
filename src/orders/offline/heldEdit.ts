/** Edits that can't be sent, since the office refuses them or has retired a service or package (see `unsentChanges.ts`). */
import { db } from '@/database/db';
import * as names from '@/database/schema';
import { deleteEditBase } from '@/database/tables/orders/editBaseTable';
import { waitingClientDetails } from '@/database/tables/orders/waitingClientDetailsTable';
import { deleteWaitingTitleCompany } from '@/database/tables/orders/waitingTitleCompanyTable';
import { changedFields, type FieldName, mergeEdit, readEditBase, setEditBase } from './editBase';
import type { OfficeVersion } from './officeOrderRequest';
import { CHOICES, rewrite, storableFields } from './offlineEdit';
import { noteUnsent, readUnsentChanges } from './unsentChanges';
import { waitingOrderRequest } from './waitingOrderRequest';

/**
 * Brings an order whose edit can't be sent up to the office's version, but for what the user has changed. Its services
 * stay too: the office's answer may lack one.
 */
export const bringUpToDate = ({ request: office, isCancelled }: OfficeVersion): Promise<void> =>
  db.writeTransaction(async (tx) => {
    const { orderUUID } = office;
    const [base, phone] = [await readEditBase(orderUUID, tx), await waitingOrderRequest(orderUUID, true, tx)];
    if (!base || !phone) return;
    const kept: FieldName[] = [...changedFields(base, phone), 'services'];
    const merged = { ...mergeEdit(kept, phone, office), isCancelled: Number(isCancelled) };
    // what a request leaves out stays as it is
    merged.scheduledDate ||= '';
    const fields = (await storableFields(merged, tx)).filter((field) => !kept.includes(field));
    await rewrite(merged, { fields }, tx);
    const now = await waitingOrderRequest(orderUUID, true, tx);
    if (now) await setEditBase(mergeEdit(kept, base.request, now), tx, base.sent);
    // what is noted names the order by its address and time
    await noteUnsent(orderUUID, {}, tx);
  });

/** Takes the services and packages that the office has retired off a change that waits, so that it can be sent. */
export const dropRetired = (orderUUID: string): Promise<void> =>
  db.writeTransaction(async (tx) => {
    const { waiting } = (await readUnsentChanges(orderUUID, tx)) ?? {};
    const retired = JSON.stringify(waiting?.retired.map(({ id }) => id) ?? []);
    for (const [table, , uuid] of CHOICES)
      await tx.run(
        `DELETE FROM ${table} WHERE orderuuid = ? AND ${uuid} IN (SELECT value FROM json_each(?))`,
        [orderUUID, retired],
      );
    await noteUnsent(orderUUID, { waiting: undefined }, tx);
  });

/**
 * Gives up an edit that can't be sent: the order is again as it was before, until a sync brings the office's version.
 * False when the office may have taken it meanwhile. Not to be called during a push.
 */
export const discardEdit = (orderUUID: string): Promise<boolean> =>
  db.writeTransaction(async (tx) => {
    if (!(await readUnsentChanges(orderUUID, tx))?.waiting) return false;
    const base = await readEditBase(orderUUID, tx);
    if (base)
      await rewrite(base.request, { fields: await storableFields(base.request, tx), shown: 'all' }, tx);
    await tx.run(`DELETE FROM ${names.TABLE_SYNC} WHERE id = ? AND process = ?`, [
      orderUUID,
      names.EDIT_ORDER_SYNC_PROCESS,
    ]);
    await deleteEditBase(orderUUID, tx);
    await deleteWaitingTitleCompany(orderUUID, tx);
    await waitingClientDetails.remove(orderUUID, tx);
    await noteUnsent(orderUUID, { waiting: undefined }, tx);
    return true;
  });
