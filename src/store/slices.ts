import type { CalendarEvent, DayViewCalendarEvent } from '@/calendar/calendarEventModel';
import type { MapEvent } from '@/calendar/mapEvent';
import type { Privileges } from '@/database/tables/userTable';
import * as types from '@/foundation/constants/actionTypes';
import { AGENTS_FILTER, APPOINTMENTS_FILTER, CLIENTS_FILTER } from '@/foundation/constants/appConstants';
import { DATE_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs, type Moment } from '@/foundation/format/dates';
import {
  creator,
  entrySlice,
  fieldsReducer,
  listSlice,
  pickSlice,
  recordSlice,
} from '@/foundation/sliceKinds';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import type { PacDetail, TitleCompany } from '@/orders/details/pacDetail';
import type { AgentDetailsRecord, ClientDetailsRecord } from '@/people/personRequests';
import { device } from '@/platform/device';
import {
  LOGGED_IN_USER_FIELDS,
  type LoggedInUser,
  type OfficeUser,
  type OptionLists,
  type Session,
  type Setting,
  type TokenReply,
} from '@/session/records';
import type { FastSearchFilterEntry, Message, Person } from './records';

// The app
export const configReducer = fieldsReducer(
  () => ({ app: { version: device.version, build: device.build } }),
  { [types.ON_CONFIG]: 'app' },
);
export const loaderReducer = fieldsReducer(() => ({ isLoading: false }), {
  [types.LOADING_STATE]: 'isLoading',
});
export const [paramsReducer] = entrySlice(
  { type: types.PARAM_STATE, field: 'params', keyField: 'label', valueField: 'value' },
  { label: '', value: '' } as Record<string, string | number>,
);
export const [messageReducer, setMessage] = pickSlice<Message>(types.MESSAGE_STATE, [
  'reference',
  'success',
  'message',
]);

// The session
export const companyKeyReducer = fieldsReducer(
  (): { available: string[]; selected?: string } => ({ available: [] }),
  { [types.FETCH_CK]: 'available', [types.SELECT_CK]: 'selected' },
);
export const onCk = creator<string[]>(types.FETCH_CK);
export const onSelectCk = creator<string>(types.SELECT_CK);
export const [loginReducer, onSession] = pickSlice<Session>(types.ON_LOGIN, [
  'tokenType',
  'accessToken',
  'refreshToken',
  'expiresIn',
  'username',
]);
export const onLogin = (reply: TokenReply) =>
  onSession({
    tokenType: reply.token_type,
    accessToken: reply.access_token,
    refreshToken: reply.refresh_token,
    expiresIn: reply.expires_in,
    username: reply.username,
  });
export const [userReducer, onUser] = pickSlice<LoggedInUser>(types.FETCH_USER, LOGGED_IN_USER_FIELDS);

// Reference data of the company
export const [companySettingsReducer, onCompanySettings] = listSlice<Setting>(types.FETCH_COMPANY_SETTINGS);
export const [officeSettingsReducer, onOfficeSettings] = listSlice<Setting>(types.FETCH_OFFICE_SETTINGS);
export const [userPrivilegesReducer, onUserPrivileges] = recordSlice<Privileges>(types.FETCH_USER_PRIVILEGES);
export const [titleCompanyListReducer, onFetchTitleCompanyList] = listSlice<TitleCompany>(
  types.FETCH_TITLE_COMPANY_LIST,
);
export const [userListReducer, onFetchUsers] = listSlice<OfficeUser>(types.FETCH_USERS);
export const [agentsListReducer, onFetchAgentsList] = listSlice<Person>(types.FETCH_AGENTS_LIST);
export const [clientsListReducer, onFetchClientsList] = listSlice<Person>(types.FETCH_CLIENTS_LIST);
export const radonUserDetailsReducer = fieldsReducer((): { radonUserDetails?: OfficeUser[] } => ({}), {
  [types.FETCH_RADON_USER]: 'radonUserDetails',
});
export const onRadonUsers = creator<OfficeUser[]>(types.FETCH_RADON_USER);
export const [listValuesReducer, fetchListValues] = entrySlice(
  { type: types.LIST_VALUES, field: 'listValues', keyField: 'option' },
  {
    OPTION_LIST_PACKAGES: [],
    OPTION_LIST_SERVICES: [],
    FOUNDATION_LIST: [],
    INSPECTION_TYPE_LIST: [],
  } as OptionLists,
);

// The record that a detail screen shows
export const [radonDetailReducer, onFetchRadonDetail] = recordSlice<CalendarEvent>(types.FETCH_RADON_DETAIL);
export const [inspectionDetailByIdReducer, onFetchInspectionDetailById] = recordSlice<InspectionDetail>(
  types.FETCH_INSPECTION_DETAIL_BY_ID,
);
export const [otherEventDetailReducer, onFetchOtherEventDetail] = recordSlice<CalendarEvent>(
  types.FETCH_OTHER_EVENT_DETAIL,
);
export const [pacDetailReducer, onFetchPacDetail] = recordSlice<PacDetail>(types.FETCH_PAC_DETAIL);
export const [agentDetailsReducer, onFetchAgentDetail] = recordSlice<AgentDetailsRecord>(
  types.FETCH_AGENT_DETAILS,
);
export const [clientDetailsReducer, onFetchClientDetail] = recordSlice<ClientDetailsRecord>(
  types.FETCH_CLIENT_DETAILS,
);

// The calendar
/** Noon, which stays on its day when the phone comes into another time zone. */
const noonOf = (day: Moment) => dayjs(day.format(DATE_FORMAT)).hour(12);
export const calendarReducer = fieldsReducer(
  () => ({
    selectedDate: noonOf(dayjs()),
    dayViewEvents: [] as DayViewCalendarEvent[],
    mapViewEvents: [] as MapEvent[],
  }),
  {
    [types.CALENDAR_STATE]: 'selectedDate',
    [types.DAY_VIEW_EVENT_STATE]: 'dayViewEvents',
    [types.MAP_VIEW_EVENT_STATE]: 'mapViewEvents',
  },
);
export const setCalendar = ({ selectedDate }: { selectedDate: Moment }) => ({
  type: types.CALENDAR_STATE,
  payload: noonOf(selectedDate),
});
export const setDayViewEvents = creator<DayViewCalendarEvent[]>(types.DAY_VIEW_EVENT_STATE);
export const setMapViewEvents = creator<MapEvent[]>(types.MAP_VIEW_EVENT_STATE);

// People search
export const [fastSearchFilterReducer, saveFastSearchFilter] = entrySlice(
  {
    type: types.APPLY_FAST_SEARCH_FILTER,
    field: 'fastSearchFilter',
    keyField: 'type',
  },
  {
    [APPOINTMENTS_FILTER]: { sort: 'newest', types: ['inspection'], statuses: ['scheduled'] },
    [AGENTS_FILTER]: { sort: 'a-z', types: [], statuses: [] },
    [CLIENTS_FILTER]: { sort: 'a-z', types: [], statuses: [] },
  } as Record<string, FastSearchFilterEntry>,
);

/** A flag's value; "" when it is missing, 0 or the map itself is missing. */
export const getParamValue = (params: Record<string, string | number> | undefined, label: string) =>
  params?.[label] || '';
