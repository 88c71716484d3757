import { getNextEvent } from '@/calendar/nextEvent';
import { FETCH_NEXT_APPOINTMENT } from '@/foundation/constants/actionTypes';
import { dayjs, type Moment } from '@/foundation/format/dates';
import { heldOffline } from '@/store/offlineQueue';
import type { AppDispatch } from '@/store/thunks';

const fetchNextAppointment = (from: Moment) =>
  heldOffline(FETCH_NEXT_APPOINTMENT, async () => {
    await getNextEvent(from);
  });

/** Asks the office for the next appointment. The answer is not kept: the home page shows `getNextInspection`. */
export async function fetchHomeData(dispatch: AppDispatch): Promise<void> {
  void dispatch(fetchNextAppointment(dayjs()));
}
