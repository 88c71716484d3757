import { asList } from '@/foundation/lists';
import { logError } from '@/foundation/logger';
import { getApiBaseUrl, getOrderBaseUrl } from '@/foundation/office/apiClient';
import { nothing, officeGet, reject, unchecked } from '@/foundation/office/officeRequest';
import { getAccessToken, getCompanyKey } from '@/foundation/storage/sessionGetters';
import { settings } from '@/platform/settings';
import { transfer } from '@/platform/transfer';
import type { FormFile } from '@/platform/transfer/types';
import { officeOrderId, type ShownOrder } from './officeOrderId';

/** Long enough for a big picture over a weak connection; the user waits for it. */
const TIME_LIMIT_MS = 120_000;

/** The office answers with a picture of its own for an order that has none. */
const isPlaceholder = (url: string) => url === settings.noPhoto || url.endsWith('/no-propertyfound.png');

/** The address of the photo of an order's property; empty when there is none, undefined after a failed request. */
export async function fetchInspectionPropertyImage({ id, orderId }: ShownOrder): Promise<string | undefined> {
  const number = await officeOrderId(id, orderId);
  if (!number) return '';
  return officeGet(
    'fetchInspectionPropertyImage',
    (key) => `${getOrderBaseUrl(key)}?$filter=orderId in {${number}}&$select=propertyPhoto250`,
    {
      onFailure: nothing,
      read(answer) {
        const url = asList<string | null>(answer)[0] ?? '';
        return isPlaceholder(url) ? '' : url;
      },
    },
  );
}

export const deletePropertyImage = (orderUUID: string): Promise<{ message?: string }> =>
  officeGet(
    'deletePropertyImage',
    (key) => `${getApiBaseUrl(key)}/delete-property-photo?orderId=${orderUUID}`,
    { read: unchecked, onFailure: reject },
  );

/** Rejects when there is no readable answer. */
export async function uploadPropertyImage(
  orderUUID: string,
  image: FormFile,
): Promise<{ status?: string; message?: string }> {
  const contentType = image.type || '';
  try {
    const { text } = await transfer.sendForm({
      url: `${getApiBaseUrl(await getCompanyKey())}/order-photo`,
      headers: { Authorization: `Bearer ${await getAccessToken()}` },
      parts: [
        ['image', image],
        ['orderId', orderUUID],
        ['extension', contentType.slice(contentType.lastIndexOf('/') + 1)],
        ['contentType', contentType],
      ],
      signal: AbortSignal.timeout(TIME_LIMIT_MS),
    });
    return JSON.parse(text);
  } catch (error) {
    logError(`uploadPropertyImage api call error => ${error}`);
    throw error;
  }
}
