import { ANCILLARY, RADON } from '@/foundation/constants/appConstants';
import { ANCILLARY_SERVICE_DETAIL, RADON_DETAILS } from '@/foundation/constants/routeNames';
import { dayjs } from '@/foundation/format/dates';
import type { Navigation } from '@/navigation/moves';
import {
  navigateToAncillaryService,
  navigateToInspection,
  navigateToRadon,
} from '@/navigation/navigationHelpers';
import type { InspectionSearchRecord } from '@/orders/search/fastSearch';
import { isKnownRadon } from '@/store/calendar/isKnownRadon';
import type { AppThunk } from '@/store/thunks';

/** Opens the details of a result, or tells why that can't be. */
export const openRecord =
  (navigation: Navigation, record: InspectionSearchRecord): AppThunk<Promise<void>> =>
  async (dispatch) => {
    const orderUUID = record.orderId ?? '';
    const event = { orderId: record.eventUuid ?? '', id: record.eventId ?? 0 };
    const isFuture = dayjs().isBefore(record.at);
    if (record.type === RADON) {
      const isKnown = await dispatch(isKnownRadon(record.radonAppointmentTypeId));
      const radon = { ...event, orderUUID, isFuture, isKnownRadon: isKnown, screenName: RADON_DETAILS };
      await dispatch(navigateToRadon(navigation, radon));
    } else if (record.type === ANCILLARY) {
      await dispatch(
        navigateToAncillaryService(navigation, { ...event, screenName: ANCILLARY_SERVICE_DETAIL }),
      );
    } else if (orderUUID) {
      const isScheduled = Boolean(record.scheduledDate);
      const order = { orderUUID, orderIntId: record.id ?? 0, isScheduled };
      await dispatch(
        navigateToInspection(navigation, {
          ...order,
          isFuture: isScheduled && dayjs().isBefore(record.scheduledDate),
        }),
      );
    }
  };
