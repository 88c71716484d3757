import * as types from '@/foundation/constants/actionTypes';
import { entrySlice } from '@/foundation/sliceKinds';
import type {
  AncillaryFilledData,
  OrderFilledData,
  OtherEventFilledData,
  RadonFilledData,
} from '@/orders/drafts/drafts';

/** What the user has entered so far in a create or edit flow: a step is always written as a whole. */
const draftSlice = <Draft extends object>(type: string, clear: string, empty: Draft) =>
  entrySlice({ type, clear, field: 'filledData', keyField: 'orderStep' }, empty);

export const defaultCreateOrderState: OrderFilledData = {
  TYPE_OF_INSPECTION: {},
  PROPERTY_INFO: {},
  INSPECTION_INSPECTOR: {},
  FOUNDATION_TYPE: {},
  PROPERTY_ADDRESS: {},
  PROPERTY_ACCESS: {},
  PACKAGES_AND_SERVICES: {},
  CUSTOMER_INFO: {},
  AGENT_INFO: {},
  TYPE_OF_APPOINTMENT: {},
  BOOK_INSPECTION_DURATION: {},
  BOOK_INSPECTION_TIME: {},
  FEES: {},
  PAC_CLOSING_DATE: {},
  PAC_COMPANY: {},
  NOTES: [],
  UTILITIES_ON: {},
  CLIENT_PRESENT: {},
  OCCUPIED: {},
};
export const defaultCreateRadonState: RadonFilledData = {
  RADON_PICK_UP: {},
  RADON_DROP_OFF: {},
};

export const [createOrderReducer, createOrder, createOrderClear] = draftSlice(
  types.CREATE_ORDER,
  types.CREATE_ORDER_CLEAR,
  defaultCreateOrderState,
);
export const [editOrderReducer, editOrder, editOrderClear] = draftSlice<OrderFilledData>(
  types.EDIT_ORDER,
  types.EDIT_ORDER_CLEAR,
  { ...defaultCreateOrderState, EDIT_SETTINGS: {} },
);
export const [createRadonReducer, createRadon, createRadonClear] = draftSlice(
  types.CREATE_RADON,
  types.CREATE_RADON_CLEAR,
  defaultCreateRadonState,
);
export const [editRadonReducer, editRadon, editRadonClear] = draftSlice<RadonFilledData>(
  types.EDIT_RADON,
  types.EDIT_RADON_CLEAR,
  { ...defaultCreateRadonState, EDIT_SETTINGS: {} },
);
export const [createAncillaryReducer, createAncillary, createAncillaryClear] = entrySlice(
  {
    type: types.CREATE_ANCILLARY,
    clear: types.CREATE_ANCILLARY_CLEAR,
    field: 'filledData',
    keyField: 'ancillaryStep',
  },
  {
    ANCILLARY_ORDER: {},
    ANCILLARY_INSPECTOR: {},
    ANCILLARY_DATE: {},
    ANCILLARY_SERVICE: {},
  } as AncillaryFilledData,
);
export const [createOtherEventReducer, createOtherEvent, createOtherEventClear] =
  draftSlice<OtherEventFilledData>(types.CREATE_OTHER_EVENT, types.CREATE_OTHER_EVENT_CLEAR, {
    OTHER_EVENT_DESCRIPTION: {},
    OTHER_EVENT_SCHEDULES: {},
    OTHER_EVENT_RECURRENCE: {},
    OTHER_EVENT_RECURRENCE_END_DATE: {},
    EDIT_SETTINGS: {},
  });
export const [sendSampleReportReducer, sendSampleReportStep, sendSampleReportClear] = draftSlice(
  types.SEND_SAMPLE_REPORT,
  types.SEND_SAMPLE_REPORT_CLEAR,
  { SEND_SAMPLE_REPORT_TEMPLATE: {}, SEND_SAMPLE_REPORT_EMAIL: {} } as {
    SEND_SAMPLE_REPORT_TEMPLATE: { template?: string };
    SEND_SAMPLE_REPORT_EMAIL: { emails?: string };
  },
);
