import { runStatements } from '../database/db';
import { readSyncTime, syncTimeStatement } from './syncTimes';

const keyOf = (guid: string) => `getInspectionOfflineAPI${guid}`;

/** Since when to ask for changes: since the last pull of which nothing was left out. "" when there was none. */
export const readPullTime = (guid: string): Promise<string> => readSyncTime(keyOf(guid));

export const writePullTime = (guid: string, time: string) =>
  runStatements([syncTimeStatement(keyOf(guid), time)]);
