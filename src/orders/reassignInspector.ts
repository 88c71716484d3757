import { getApiBaseUrl } from '@/foundation/apiClient';
import { officeGet, reject } from '@/foundation/officeRequest';
import type { OrderAnswer } from './orderRequests';

/** Gives an order to the inspector with this integer id; the service changes it in answer to a GET. */
export const reassignInspector = (
  orderUUID: string | undefined,
  inspectorIntId: number | undefined,
): Promise<OrderAnswer & { status?: string }> =>
  officeGet(
    'reassignInspector',
    (key) =>
      `${getApiBaseUrl(key)}/reassign-inspector?${orderUUID ? `id=${orderUUID}` : ''}${inspectorIntId ? `&inspectorId=${inspectorIntId}` : ''}`,
    { onFailure: reject },
  );
