import type { LastEventModel, NextEventModel } from '@/calendar/appointmentModels';
import * as types from '@/foundation/constants/actionTypes';
import { APPOINTMENTS_FILTER } from '@/foundation/constants/appConstants';
import { type Action, creator, fieldsReducer, pickSlice } from '@/foundation/sliceKinds';

// No screen reads these slices: the home page asks for its next inspection itself (`useNextInspection`).

const LAST_FIELDS: (keyof LastEventModel)[] = [
  'id',
  'intId',
  'orderId',
  'orderUUID',
  'radonOrderId',
  'radonOrderUUID',
  'date',
  'address',
  'title',
  'isRecurrence',
  'isScheduled',
  'isFuture',
  'isKnownRadon',
  'type',
];
export const [getLastAppointmentReducer, onFetchLastAppointment] = pickSlice<LastEventModel>(
  types.FETCH_LAST_APPOINTMENT,
  LAST_FIELDS,
);
export const [getNextAppointmentReducer, onFetchNextAppointment] = pickSlice<NextEventModel>(
  types.FETCH_NEXT_APPOINTMENT,
  [...LAST_FIELDS, 'startTime', 'endTime'],
);

interface AppointmentCount {
  range: 'Today';
  count: number;
}
export const onFetchAppointmentCount = creator<AppointmentCount>(types.FETCH_APPOINTMENT_COUNT);
export function getAppointmentCountReducer(state: { Today?: number } = {}, action: { type: string }) {
  if (action.type !== types.FETCH_APPOINTMENT_COUNT) return state;
  const { range, count } = (action as Action<AppointmentCount>).payload;
  return { ...state, [range]: count };
}

const withoutActions = <State extends object>(state: State) => fieldsReducer(() => state, {});
type Weeks = 'TwoWeeksAgo' | 'LastWeek' | 'ThisWeek' | 'NextWeek';
export const getInspectionCountByWeekReducer = withoutActions<{ [week in Weeks]?: number }>({});
export const CreateOrderMetaReducer = withoutActions({ filledData: { ORDER_META: {} } });
export const appointmentsFilterReducer = withoutActions({
  appointmentFilter: {
    [APPOINTMENTS_FILTER]: { types: ['scheduled', 'unscheduled', 'ancillary', 'radon'] },
  },
});
