import { key, localId, text } from '@/database/columns';
import { db, type Tx } from '@/database/db';
import { asNull } from '@/database/missingValues';
import { officeTable } from '@/database/officeTable';
import { TABLE_WAITING_TITLE_COMPANY } from '@/database/schema';

/**
 * The title company of an order that was booked or edited without a connection and is paid at the closing.
 * The order's own row has no place for it; the office gets it with the order.
 */
export const WAITING_TITLE_COMPANY_TABLE_STRUCTURE = [localId, key(text('orderuuid')), text('titleCompany')];

const titleCompanies = officeTable({
  name: TABLE_WAITING_TITLE_COMPANY,
  columns: WAITING_TITLE_COMPANY_TABLE_STRUCTURE,
  logWord: 'waitingTitleCompany',
  toRecords: (rows) => rows.map((row) => JSON.parse(String(row.titleCompany)) as object),
  whenMissing: asNull,
});

export const fetchWaitingTitleCompany = titleCompanies.by<string>('orderuuid');
export const storeWaitingTitleCompany = (orderuuid: string, titleCompany: object, on: Tx): Promise<void> =>
  titleCompanies.smartInsert([{ orderuuid, titleCompany }], on);
export const deleteWaitingTitleCompany = async (orderuuid: string, on: Tx = db): Promise<void> => {
  await on.run(`DELETE FROM ${TABLE_WAITING_TITLE_COMPANY} WHERE orderuuid = ?`, [orderuuid]);
};
