import type { UnknownAction } from 'redux';
import * as routes from '@/foundation/constants/routeNames';
import * as drafts from '@/store/orders/drafts/draftSlices';
import type { AppThunk } from '@/store/thunks';

const orderAndRadon = [
  drafts.createOrderClear(),
  drafts.createRadonClear(),
  drafts.editOrderClear(),
  drafts.editRadonClear(),
];
const otherEvent = [drafts.createOtherEventClear()];

/** What a flow, named by its route, has filled in and drops when it is given up. */
const draftsOf: Record<string, UnknownAction[]> = {
  [routes.CREATE_ORDER]: orderAndRadon,
  [routes.CREATE_ANCILLARY]: [...orderAndRadon, drafts.createAncillaryClear()],
  [routes.CREATE_OTHER_EVENT]: otherEvent,
  [routes.SEND_SAMPLE_REPORT_FLOW]: [drafts.sendSampleReportClear()],
  [routes.EDIT_INSPECTION]: orderAndRadon,
  [routes.EDIT_OTHER_EVENT]: [...orderAndRadon, ...otherEvent],
  [routes.EDIT_RADON_DROP_OFF]: orderAndRadon,
  [routes.EDIT_RADON_PICKUP]: orderAndRadon,
};

export const discardDrafts =
  (flow: string): AppThunk =>
  (dispatch) => {
    for (const clear of draftsOf[flow] ?? []) dispatch(clear);
  };
