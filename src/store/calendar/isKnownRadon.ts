import { getKnownRadonTypeIds } from '@/calendar/radon/radonAppointmentTypes';
import { isOnline } from '@/foundation/isOnline';
import { fetchRadonAppointmentTypes } from '@/session/referenceRequests';
import type { AppThunk } from '@/store/thunks';

/** Whether it is one of the appointments that the app can change. Without the list of kinds it is not. */
export const isKnownRadon =
  (typeId: number | string | null | undefined): AppThunk<Promise<boolean>> =>
  async (_, getState) => {
    if (!Number(typeId)) return false;
    const held = getState().listValues.listValues.RADON_APPOINTMENT_TYPE_LIST;
    const types = held?.length || !isOnline() ? held : await fetchRadonAppointmentTypes().catch(() => []);
    return getKnownRadonTypeIds(types).includes(Number(typeId));
  };
