import { runStatements } from '../database/db';
import { readSyncTime, syncTimeStatement } from './syncTimes';

const keyOf = (guid: string) => `getInspectionOfflineAPI${guid}`;

/**
 * The time from which the next pull asks for changes: that of the last pull whose copy was taken whole. "" when there
 * was none.
 */
export const readPullTime = (guid: string): Promise<string> => readSyncTime(keyOf(guid));

/**
 * Whether the service has ever given this device the report. It still has it then, also when the device has dropped its
 * copy: only the service's own word lets the inspector start a new one.
 */
export const isKnownAtService = async (guid: string): Promise<boolean> => (await readPullTime(guid)) !== '';

export const writePullTime = (guid: string, time: string) =>
  runStatements([syncTimeStatement(keyOf(guid), time)]);
