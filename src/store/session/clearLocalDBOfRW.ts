import { ClearAllLocalDb } from '@field-app/report-writer/sync';

/** Empties the report writer's data on the device, if the company has a report writer. */
export const clearLocalDBOfRW = async (hasReportWriter: boolean): Promise<void> => {
  if (hasReportWriter) await ClearAllLocalDb();
};
