import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { isOnline } from '@/foundation/isOnline';
import { logError } from '@/foundation/logger';
import { officePost } from '@/foundation/office/officeRequest';
import { getAccessToken, getCompanyKey } from '@/foundation/storage/sessionGetters';
import { watchSilence } from '@/foundation/watchSilence';
import { done, NO_CONNECTION, noAnswer, notDone, type Outcome } from '@/orders/outcome';
import { refusalOf } from '@/orders/requests/acceptedAnswer';
import { officeOrderId, type ShownOrder } from '@/orders/requests/officeOrderId';
import { transfer } from '@/platform/transfer';
import type { FormFile, FormRequest } from '@/platform/transfer/types';
import { asReply, type Reply, readReply, UNKNOWN_ORDER } from './reply';
import { asWebLink, fetchReports, isWebLink, NO_WEB_LINK, orderFileUrl } from './reportFiles';

export interface ReportUpload extends Pick<FormRequest, 'onProgress' | 'signal'> {
  /** A file of the device, or a link. */
  source: FormFile | string;
  title: string;
  /** Whether the inspection stays open. Otherwise the office marks it as completed. */
  keepsOpen: boolean;
}

const SILENCE_LIMIT_MS = 120_000;

const uploadReportByUrl = (
  id: string,
  url: string,
  { title, keepsOpen, signal }: ReportUpload,
): Promise<Reply> =>
  officePost(
    'uploadReportByUrl',
    orderFileUrl,
    {
      id,
      filename: '',
      title,
      url,
      isPublic: true,
      date: dayjs().format(DATETIME_FORMAT),
      'complete-order': String(!keepsOpen),
    },
    { ...asReply, signal },
  );

function parsed(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined;
  }
}

async function uploadReportFile(
  id: string,
  file: FormFile,
  { title, keepsOpen, onProgress, signal }: ReportUpload,
): Promise<Reply> {
  const silence = watchSilence(SILENCE_LIMIT_MS, signal);
  const [filename, mimetype] = [file.name || 'temp.pdf', 'application/pdf'];
  const fields = {
    id,
    uuid: id,
    mimetype,
    filename,
    title,
    url: '',
    public: 'true',
    'complete-order': String(!keepsOpen),
  };
  try {
    const { status, text } = await transfer.sendForm({
      url: orderFileUrl(await getCompanyKey()),
      headers: { Authorization: `Bearer ${await getAccessToken()}` },
      parts: [...Object.entries(fields), ['file', { url: file.url, name: filename, type: mimetype }]],
      onProgress(sent, expected) {
        silence.hear();
        onProgress?.(sent, expected);
      },
      signal: silence.signal,
    });
    if (status !== 200) logError(`uploadReportFile api call error => status ${status}`);
    return readReply(status, parsed(text));
  } catch (error) {
    logError(`uploadReportFile api call error => ${error}`);
    return { kind: 'unknown' };
  } finally {
    silence.end();
  }
}

/** Sends the report once. It has arrived when the answer has its id, or when the order's list has a new file. */
export async function uploadReport(order: ShownOrder, upload: ReportUpload): Promise<Outcome> {
  const source = typeof upload.source === 'string' ? asWebLink(upload.source) : upload.source;
  if (source === '') return notDone('Please enter the Report URL.');
  if (typeof source === 'string' && !isWebLink(source)) return NO_WEB_LINK;
  if (!isOnline()) return notDone(NO_CONNECTION);
  const orderId = await officeOrderId(order.id, order.orderId);
  if (!orderId) return UNKNOWN_ORDER;

  const listedIds = () =>
    fetchReports(orderId).then(
      (list) => list.map(({ intId }) => intId),
      () => undefined,
    );
  const before = await listedIds();
  const reply = await (typeof source === 'string'
    ? uploadReportByUrl(order.id, source, upload)
    : uploadReportFile(order.id, source, upload));
  if (reply.kind === 'refused') return notDone(reply.text);
  if (reply.kind === 'answered' && reply.answer.id) return done();

  const after = before && (await listedIds());
  if (after?.some((id) => !before?.includes(id))) return done();
  return after && reply.kind === 'answered'
    ? notDone(refusalOf(reply.answer))
    : noAnswer('The report may have been uploaded. Please check before you try again.');
}
