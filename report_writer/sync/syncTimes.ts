import { readRows } from '../database/db';
import { type Statement, upsertStatement } from '../database/statements';
import { GetUTCTime } from '../foundation/timeStamps';

/** The time that a bulk sync which starts now stores as `bulkSyncTime`: a minute ago. */
export const CurrentDateSubtractMinutes = (): string => GetUTCTime(Date.now() - 60_000);

/** The time from which a step asks for changes; empty when it has to ask for everything. */
export async function readSyncTime(step: string): Promise<string> {
  const [row] = await readRows('SyncLog', { apis_last_sync: step }, ['syncDateTime']);
  return row?.syncDateTime ?? '';
}

export const syncTimeStatement = (step: string, time: string): Statement =>
  upsertStatement('SyncLog', { apis_last_sync: step }, { syncDateTime: time });
