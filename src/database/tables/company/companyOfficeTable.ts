import { key, localId, type RecordOf, real, reference, text } from '@/database/columns';
import { db, type Tx } from '@/database/db';
import { logged, officeTable } from '@/database/officeTable';
import { TABLE_OFFICE } from '@/database/schema';

export const OFFICE_TABLE_STRUCTURE = [
  localId,
  key(text('id')),
  text('name'),
  text('slug'),
  text('addressLine1'),
  text('addressLine2'),
  text('city'),
  text('zip'),
  text('county'),
  real('latitude'),
  real('longitude'),
  text('phoneNumber'),
  text('faxNumber'),
  text('managerName'),
  text('managerEmail'),
  reference('state'),
];
type OfficeRow = RecordOf<(typeof OFFICE_TABLE_STRUCTURE)[number]>;

const offices = officeTable({
  name: TABLE_OFFICE,
  columns: OFFICE_TABLE_STRUCTURE,
  logWord: 'office',
  toRecords: (rows) => rows as unknown as OfficeRow[],
});

export const smartInsertOffice = offices.smartInsert;

export type OfficeName = Pick<OfficeRow, 'name' | 'id'>;

/** The offices with these UUIDs, whatever their number, in one read. */
export const fetchOfficeNames = async (uuids: readonly unknown[], on: Tx = db): Promise<OfficeName[]> =>
  (
    await logged(
      'fetch office error ',
      on.run(`SELECT name, id FROM ${TABLE_OFFICE} WHERE id IN (SELECT value FROM json_each(?))`, [
        JSON.stringify(uuids),
      ]),
    )
  ).rows as unknown as OfficeName[];
