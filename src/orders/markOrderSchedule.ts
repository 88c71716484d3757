import { getApiBaseUrl } from '@/foundation/apiClient';
import { officeGet, reject } from '@/foundation/officeRequest';

/** Puts an unscheduled order on the schedule; the service changes it in answer to a GET. */
export const markOrderSchedule = (orderUUID: string): Promise<{ status?: string }> =>
  officeGet(
    'markOrderSchedule',
    (key) => `${getApiBaseUrl(key)}/mark-inspection-schedule?${orderUUID ? `id=${orderUUID}` : ''}`,
    { onFailure: reject },
  );
