import { isValidURLReg } from '@/foundation/format/checks';
import { isOnline } from '@/foundation/isOnline';
import { logError } from '@/foundation/logger';
import { getApiBaseUrl } from '@/foundation/office/apiClient';
import { officeGet, reject } from '@/foundation/office/officeRequest';
import { watchSilence } from '@/foundation/watchSilence';
import { done, notDone, type Outcome } from '@/orders/outcome';
import { files } from '@/platform/files';
import { asFileName, fileAddress } from '@/platform/files/paths';
import { links } from '@/platform/links';
import { settings } from '@/platform/settings';
import { transfer } from '@/platform/transfer';
import { asListOrNone, asReply, outcomeOf } from './reply';

/** A report that is stored with an order at the office. */
export interface OrderFile {
  intId: number;
  title?: string;
  date?: string;
  url?: string;
  reportUrl?: string;
  filename?: string;
}

export const orderFileUrl = (companyKey: string) => `${getApiBaseUrl(companyKey)}/order-file`;

export const fetchReports = (orderIntId: number): Promise<OrderFile[]> =>
  officeGet(
    'fetchReports',
    (key) =>
      `${orderFileUrl(key)}?$select=*,filename,reportUrl,downloadUrl,deleteUrl,publicAccessLink&$filter=orderId in {${orderIntId}}`,
    { logText: 'fetchReports api call error =>', read: asListOrNone<OrderFile>, onFailure: reject },
  );

export const deleteReport = async ({ intId }: OrderFile): Promise<Outcome> =>
  outcomeOf(
    await officeGet(
      'deleteReport',
      (key) => `${getApiBaseUrl(key)}/delete-inspection-report?ofId=${intId}`,
      asReply,
    ),
    'The report may have been deleted. Please check before you try again.',
  );

export const NO_WEB_LINK = notDone('This link cannot be opened.');

/** A browser would open any other text as an address below the app's own. */
export const isWebLink = (link: string): boolean => /^https?:\/\/\S/i.test(link);

/** People often leave out "https://". */
export function asWebLink(typed: string): string {
  const link = typed.trim();
  return !isWebLink(link) && isValidURLReg(link) ? `https://${link}` : link;
}

const linkOf = ({ url, reportUrl }: OrderFile) => asWebLink(url || reportUrl || '');

export const downloadName = (file: OrderFile): string =>
  asFileName((file.filename || linkOf(file).replace(/[?#].*/, '')).split('/').pop() ?? '');

/** Opens a page of the report site in the browser, and downloads any other file for the viewer. */
export async function openReportFile(
  file: OrderFile,
  showLoader: (isShown: boolean) => void,
): Promise<Outcome> {
  const link = linkOf(file);
  if (!isWebLink(link)) return NO_WEB_LINK;
  try {
    if (link.includes(settings.reportSite)) await links.open(link);
    else {
      showLoader(true);
      const path = `${files.downloads}/${downloadName(file)}`;
      // The loader goes first: an iPhone would draw it above the open viewer.
      const view = await download(link, path).finally(() => showLoader(false));
      await view();
    }
    return done();
  } catch (error) {
    logError(`failed during download of file ${file.intId}: ${error}`);
    return notDone('The report could not be opened. Please check your connection and try again.');
  }
}

const SILENCE_LIMIT_MS = 60_000;
const READY = 'The report is ready';

/** Gives what opens the file. */
async function download(link: string, path: string): Promise<() => Promise<void>> {
  const silence = watchSilence(SILENCE_LIMIT_MS);
  try {
    await transfer.download(link, path, silence.hear, silence.signal);
    return () => links.view(fileAddress(path), READY);
  } catch (error) {
    // A browser reports a download that the other host does not allow as a plain TypeError. It can still open the link.
    if (error instanceof TypeError && isOnline()) return () => links.open(link, READY);
    throw error;
  } finally {
    silence.end();
  }
}
