import { runStatements } from '../database/db';
import { readSyncTime, syncTimeStatement } from './syncTimes';

const keyOf = (guid: string) => `getInspectionOfflineAPI${guid}`;

/**
 * The time from which the next pull asks for changes: that of the last pull whose copy was taken whole. "" when there
 * was none.
 */
export const readPullTime = (guid: string): Promise<string> => readSyncTime(keyOf(guid));

export const writePullTime = (guid: string, time: string) =>
  runStatements([syncTimeStatement(keyOf(guid), time)]);
