import { logError } from '@/foundation/logger';
import { getApiBaseUrl } from '@/foundation/office/apiClient';
import { nothing, officePost, unchecked } from '@/foundation/office/officeRequest';
import { officeOrderId, type ShownOrder } from './officeOrderId';
import type { OrderAnswer } from './orderWrites';

const TIME_LIMIT_MS = 5000;

interface CreateOrderMetaRequestType {
  orderId: number;
  key: string;
  value: string;
}

/** Undefined when the request fails or takes too long. */
const processCreateOrderMeta = (
  request: CreateOrderMetaRequestType,
): Promise<Pick<OrderAnswer, 'error' | 'errors'> | undefined> =>
  officePost('processCreateOrderMeta', (key) => `${getApiBaseUrl(key)}/order-meta`, request, {
    read: unchecked,
    onFailure: nothing,
    signal: AbortSignal.timeout(TIME_LIMIT_MS),
  });

/**
 * Tells the office that the report is being written, and gives whether the report writer may open. Only a refusal
 * prevents that, not a failed request: reports can also be written offline.
 */
export async function onReportWriterPressValidate({ id, orderId }: ShownOrder): Promise<boolean> {
  const number = await officeOrderId(id, orderId);
  if (!number) return true;
  const answer = await processCreateOrderMeta({ orderId: number, key: 'WEB_REPORT_WRITER', value: 'yes' });
  if (!answer?.errors && !answer?.error) return true;
  const reason = answer.errors?.length ? answer.errors.join('\n') : answer.error;
  logError(`Failed to create inspection meta data::onReportWriterPressValidate::\n${reason}`);
  return false;
}
