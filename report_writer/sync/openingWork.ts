import { rwApiSettings } from '../api/settings';
import { exchangeToken } from '../api/token';
import { runStatements } from '../database/db';
import { deleteStatement } from '../database/statements';
import { logFailure } from '../foundation/errorLog';
import { DownloadTemplates, PdfTemplate } from './downloads';
import { inSession } from './session';

/* What is done at each opening of a report. Nothing here rejects. */

const log = (method: string) => (error: unknown) => logFailure(error, '(RW) Templates index', method);

/** Drops the master templates that the company has removed, and the error log. */
export const tidyTables = (): Promise<unknown> =>
  runStatements([deleteStatement('Templates', { deleted: 1 }), deleteStatement('tblError', {})]).catch(
    log('removeDeletedTemplates'),
  );

/** Gets the service's token when the device has none. Says whether it has one now. */
export const ensureToken = (companyName: string): Promise<boolean> =>
  inSession(async (signal) => {
    const { Authorization } = await rwApiSettings.getTokens();
    return Authorization !== null || exchangeToken(companyName || undefined, signal);
  }).catch((error) => {
    log('setUpApiData')(error);
    return false;
  });

export async function refreshMasterTemplates(): Promise<void> {
  await DownloadTemplates();
  await PdfTemplate();
}
