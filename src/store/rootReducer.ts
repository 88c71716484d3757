import { combineReducers, type UnknownAction } from 'redux';
import { ON_LOGOUT, RESET_STORE } from '@/foundation/constants/actionTypes';
import { cacheReducer } from '@/store/calendar/cacheSlice';
import * as home from '@/store/calendar/homeSlices';
import * as drafts from '@/store/orders/drafts/draftSlices';
import * as slices from './slices';

const reducers = combineReducers({
  settings: slices.configReducer,
  companyKeys: slices.companyKeyReducer,
  session: slices.loginReducer,
  loggedInUser: slices.userReducer,
  loader: slices.loaderReducer,
  cacheData: cacheReducer,
  createOrder: drafts.createOrderReducer,
  sendSampleReport: drafts.sendSampleReportReducer,
  createAncillary: drafts.createAncillaryReducer,
  editOrder: drafts.editOrderReducer,
  listValues: slices.listValuesReducer,
  createOtherEvent: drafts.createOtherEventReducer,
  companySettings: slices.companySettingsReducer,
  calendar: slices.calendarReducer,
  params: slices.paramsReducer,
  message: slices.messageReducer,
  officeSettings: slices.officeSettingsReducer,
  userPrivileges: slices.userPrivilegesReducer,
  agentsList: slices.agentsListReducer,
  clientsList: slices.clientsListReducer,
  usersList: slices.userListReducer,
  titleCompanyList: slices.titleCompanyListReducer,
  radonDetail: slices.radonDetailReducer,
  inspectionDetailById: slices.inspectionDetailByIdReducer,
  otherEventDetail: slices.otherEventDetailReducer,
  createRadon: drafts.createRadonReducer,
  editRadon: drafts.editRadonReducer,
  pacDetail: slices.pacDetailReducer,
  radonUserDetails: slices.radonUserDetailsReducer,
  agentDetails: slices.agentDetailsReducer,
  clientDetails: slices.clientDetailsReducer,
  fastSearchFilter: slices.fastSearchFilterReducer,
  nextAppointment: home.getNextAppointmentReducer,
  lastAppointment: home.getLastAppointmentReducer,
  appointmentCount: home.getAppointmentCountReducer,
  inspectionsCountByWeek: home.getInspectionCountByWeekReducer,
  createOrderMeta: home.CreateOrderMetaReducer,
  appointmentFilter: home.appointmentsFilterReducer,
});

export type RootState = ReturnType<typeof reducers>;
export type SavedState = Pick<RootState, (typeof SAVED_SLICES)[number]>;

/** What a sign-in consists of; the only slices that outlive the process. */
export const SAVED_SLICES = ['session', 'loggedInUser', 'companyKeys'] as const;

const RESTORED = 'RESTORED';
export const onRestored = (payload: Partial<SavedState>) => ({ type: RESTORED, payload });

/** A log-out keeps the company keys, so that the log-in screen can offer them. */
function startOf(state: RootState | undefined, action: UnknownAction): Partial<RootState> | undefined {
  if (action.type === RESET_STORE) return undefined;
  if (action.type === ON_LOGOUT) return { companyKeys: state?.companyKeys };
  return state;
}

export function rootReducer(state: RootState | undefined, action: UnknownAction): RootState {
  if (action.type !== RESTORED) return reducers(startOf(state, action), action);
  const saved = (action as ReturnType<typeof onRestored>).payload;
  const current = reducers(state, action);
  return {
    ...current,
    ...Object.fromEntries(SAVED_SLICES.map((name) => [name, { ...current[name], ...saved[name] }])),
  };
}
