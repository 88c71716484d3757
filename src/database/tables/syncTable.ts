import { flag, integer, key, localId, text } from '@/database/columns';
import { db, type Tx } from '@/database/db';
import { officeTable, reader } from '@/database/officeTable';
import { TABLE_SYNC } from '@/database/schema';

/**
 * The queue of changes made on the phone that the office has not accepted yet, in the order in which
 * they were made. A row may be sent once it is `uploadable`; a `synced` one was accepted. One that is `synced`
 * alone was given up, and the user has still to see that.
 */
export const SYNC_TABLE_STRUCTURE = [
  key(localId),
  integer('intId'),
  text('id'),
  text('tableName'),
  flag('uploadable'),
  flag('synced'),
  text('process'),
];

const toSyncDB = reader(
  SYNC_TABLE_STRUCTURE,
  'localId',
  'intId',
  'id',
  'tableName',
  'uploadable',
  'synced',
  'process',
);
export type SyncRow = ReturnType<typeof toSyncDB>[number];

const queue = officeTable({
  name: TABLE_SYNC,
  columns: SYNC_TABLE_STRUCTURE,
  logWord: 'sync',
  toRecords: toSyncDB,
});

/** Gives the new row's `localId`. */
export const insertSync: (row: Omit<SyncRow, 'localId'>, on?: Tx) => Promise<number> = queue.insert;
export const fetchSyncs = queue.all();
export const fetchSyncById = queue.by<string>('id');
export const fetchUploadableSyncs = async (on: Tx = db): Promise<SyncRow[]> =>
  (await fetchSyncs(on)).filter((row) => row.uploadable && !row.synced);
export const updateSync: (row: SyncRow, on?: Tx) => Promise<void> = queue.update;
/** Removes what the office has accepted, but for the rows of the process `except`. */
export const deleteSyncedRecords = async (except = ''): Promise<number> =>
  (
    await db.run(`DELETE FROM ${TABLE_SYNC} WHERE synced = 1 AND uploadable = 1 AND process IS NOT ?`, [
      except,
    ])
  ).changes;

/** For a change of something that has vanished at the office. */
export const giveUpSync = (row: SyncRow, on?: Tx): Promise<void> =>
  updateSync({ ...row, synced: true, uploadable: false }, on);
export const hasGivenUpSyncs = async (on: Tx = db): Promise<boolean> =>
  (await fetchSyncs(on)).some((row) => row.synced && !row.uploadable);
export const deleteGivenUpSyncs = async (on: Tx = db): Promise<void> => {
  await on.run(`DELETE FROM ${TABLE_SYNC} WHERE synced = 1 AND uploadable = 0`);
};
