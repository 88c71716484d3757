import { readRows } from '../database/db';
import type { Statement } from '../database/statements';
import { newReport } from '../document/newReport';
import type { MasterTemplate, Report } from '../document/types';
import { createDocument } from './documents';

async function readMaster(uuid: string): Promise<MasterTemplate> {
  const [row] = await readRows('Templates', { uuid, is_active: 1 }, ['data']);
  if (!row?.data) throw new Error('A chosen template is not on this device.');
  return JSON.parse(row.data);
}

/** Makes a report from master templates on the device, and stores it. Writes nothing when it rejects. */
export async function createRWData(
  guid: string,
  masterGuids: readonly string[],
  alongside?: readonly Statement[],
): Promise<Report> {
  const report = newReport(guid, await Promise.all(masterGuids.map(readMaster)));
  await createDocument(report, alongside);
  return report;
}
