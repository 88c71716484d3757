import { getNextEvent } from '@/calendar/nextEvent';
import { FETCH_NEXT_APPOINTMENT } from '@/foundation/constants/actionTypes';
import { dayjs, type Moment } from '@/foundation/format/dates';
import { heldOffline } from '@/store/offlineQueue';
import { onFetchNextAppointment } from '@/store/slices';
import type { AppDispatch } from '@/store/thunks';

const fetchNextAppointment = (from: Moment) =>
  heldOffline(FETCH_NEXT_APPOINTMENT, async (dispatch) => {
    const next = await getNextEvent(from);
    if (next) dispatch(onFetchNextAppointment(next));
  });

/** Starts to look for the next appointment and does not wait for it. */
export async function fetchHomeData(dispatch: AppDispatch): Promise<void> {
  void dispatch(fetchNextAppointment(dayjs()));
}
