import type { ServiceAnswer } from '@/calendar/radon/radonRequests';
import { INSPECTION_DETAIL_DATE_FORMAT } from '@/foundation/format/dateFormats';
import type { Moment } from '@/foundation/format/dates';
import { getApiBaseUrl } from '@/foundation/office/apiClient';
import { officeGet, queryOf, reject, unchecked } from '@/foundation/office/officeRequest';
import type { AncillaryFilledData } from '@/orders/drafts/drafts';

/** The service whose name the user types. */
export const OTHER_SERVICE = 'Other';

/** A typed name does not count: "Other" named "radon test" is no radon service. */
export const isRadonService = ({ service = '' }: AncillaryFilledData['ANCILLARY_SERVICE']): boolean =>
  service.toLowerCase().includes('radon');

interface AncillaryServiceRequest {
  userId?: number;
  startDate: string;
  /** Minutes after midnight. */
  startTime: number;
  appointmentType?: string;
  otherAppointmentType?: string;
  orderId: number;
}

export const ancillaryRequest = (
  { ANCILLARY_SERVICE: { service, otherService }, ANCILLARY_INSPECTOR, ANCILLARY_ORDER }: AncillaryFilledData,
  start: Moment,
): AncillaryServiceRequest => ({
  userId: ANCILLARY_INSPECTOR.intId,
  startDate: start.format(INSPECTION_DETAIL_DATE_FORMAT),
  startTime: start.hour() * 60 + start.minute(),
  appointmentType: service,
  otherAppointmentType: otherService,
  orderId: Number(ANCILLARY_ORDER) || 0,
});

/** Empty texts and zeros are left out, also the start of a slot at midnight. */
const filled = (request: AncillaryServiceRequest) =>
  Object.fromEntries(Object.entries(request).filter(([, value]) => value));

export const createAncillaryService = (request: AncillaryServiceRequest): Promise<ServiceAnswer> =>
  officeGet(
    'createAncillaryService',
    (key) => `${getApiBaseUrl(key)}/create-ancillary-service?${queryOf(filled(request))}`,
    { read: unchecked, onFailure: reject },
  );
