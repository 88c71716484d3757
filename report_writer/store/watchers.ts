import type { Middleware } from '@reduxjs/toolkit';
import type { Action } from '@/foundation/sliceKinds';
import { notices } from '@/platform/notices';
import { Caller, CatchErrorHandler } from '../api/caller';
import { rwEndpoints } from '../api/endpoints';
import { getWorkingGuid } from '../foundation/workingGuid';

interface PlainRequest {
  endpoint: keyof typeof rwEndpoints;
  /** Where the store keeps the answer or the error. */
  key: string;
  method?: 'GET';
  /** Whether a failure goes to the error log. */
  isReported?: true;
  toasts?: [answered: string, failed: string];
}

/** The action "<stem>_REQUEST" sends its payload, and is answered by "<stem>_RESPONSE" or "<stem>_ERROR". */
export const REQUESTS = {
  CHECK_MASTER_TEMPLATES: { endpoint: 'CHECK_MASTER_TEMPLATE', key: 'masterTemplate' },
  MASTER_TEMPLATE_LIST: {
    endpoint: 'GET_MATSER_TEMPLATES',
    key: 'masterTemplateList',
    method: 'GET',
    toasts: ['Template Found.', 'Templates not found.'],
  },
  GET_INSPECTION: { endpoint: 'GET_INSPECTION', key: 'getInspectionRes' },
  GET_INSPECTION_DATA: { endpoint: 'GET_INSPECTION_DATA', key: 'getInspectionDataRes', isReported: true },
  UPDATE_INSPECTION_TEMPLATE: {
    endpoint: 'UPDATE_INSPECTION_TEMPLATE',
    key: 'updateInspectionTemplateRes',
    isReported: true,
  },
  UPDATE_INSPECTION_DATA: {
    endpoint: 'UPDATE_INSPECTION_DATA',
    key: 'updateInspectionDataRes',
    isReported: true,
  },
  GET_LINEITEM: { endpoint: 'GET_LINE_ITEM', key: 'getLineItemRes' },
  GET_LINEINPUT_CONTROLS: { endpoint: 'GET_LINEINPUT_CONTROLS', key: 'getLineInputControlRes' },
  ALL_INSPECTION_LIST: { endpoint: 'ALL_INSPECTION_LIST', key: 'allInspectionListRes' },
  DATE_BASED_INSPECTION_LIST: { endpoint: 'DATE_BASED_INSPECTION_LIST', key: 'landingScreenInspectionList' },
  GET_INSPECTION_DETAILS: { endpoint: 'GET_INSPECTION_DETAILS', key: 'inspectionDetailsRes' },
  CHANGE_ORDER_STATUS: { endpoint: 'CHANGE_ORDER_STATUS', key: 'changeOrderRes' },
  SEND_REPORT: { endpoint: 'SEND_REPORT', key: 'sendReportRes' },
} as const satisfies Record<string, PlainRequest>;

/** Runs the plain requests of one opening. Of two of one type only the later is answered. */
export const rootWatcherTask =
  (guid: string): Middleware =>
  ({ dispatch }) => {
    const newest = new Map<string, Action>();

    async function run(stem: string, request: PlainRequest, action: Action<object | undefined>) {
      const { endpoint, method = 'POST', isReported, toasts } = request;
      newest.set(stem, action);
      const end = (ending: string, payload: unknown, toast?: string) => {
        if (newest.get(stem) !== action || getWorkingGuid() !== guid) return;
        dispatch({ type: `${stem}_${ending}`, payload });
        if (toast) notices.toast(toast, 'long');
      };
      try {
        end('RESPONSE', (await Caller(method, rwEndpoints[endpoint], action.payload)).data, toasts?.[0]);
      } catch (error) {
        end('ERROR', error, toasts?.[1]);
        if (isReported) await CatchErrorHandler(rwEndpoints[endpoint], error, action.payload);
      }
    }

    return (next) => (action) => {
      const result = next(action);
      const stem = /^(.*)_REQUEST$/.exec((action as Action).type)?.[1] as keyof typeof REQUESTS;
      if (REQUESTS[stem]) void run(stem, REQUESTS[stem], action as Action<object | undefined>);
      return result;
    };
  };
