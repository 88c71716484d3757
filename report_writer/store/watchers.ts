import type { Middleware } from 'redux';
import type { Action } from '@/foundation/sliceKinds';
import { notices } from '@/platform/notices';
import { Caller } from '../api/caller';
import { rwEndpoints } from '../api/endpoints';
import { getWorkingGuid } from '../foundation/workingGuid';

interface PlainRequest {
  endpoint: keyof typeof rwEndpoints;
  /** Where the store keeps the answer or the error. */
  key: string;
  method?: 'GET';
  /** The second is for a failure and for an empty list. */
  toasts?: [found: string, notFound: string];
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
} as const satisfies Record<string, PlainRequest>;

/** Runs the plain requests of one opening. Of two of one type only the later is answered. */
export const rootWatcherTask =
  (guid: string): Middleware =>
  ({ dispatch }) => {
    const newest = new Map<string, Action>();

    async function run(stem: string, request: PlainRequest, action: Action<object | undefined>) {
      const { endpoint, method = 'POST', toasts } = request;
      newest.set(stem, action);
      const end = (ending: string, payload: unknown, toast?: string) => {
        if (newest.get(stem) !== action || getWorkingGuid() !== guid) return;
        dispatch({ type: `${stem}_${ending}`, payload });
        if (toast) notices.toast(toast, 'long');
      };
      try {
        const { data: answer } = await Caller(method, rwEndpoints[endpoint], action.payload);
        const isEmpty = Array.isArray(answer.data) && answer.data.length === 0;
        end('RESPONSE', answer, toasts?.[isEmpty ? 1 : 0]);
      } catch (error) {
        end('ERROR', error, toasts?.[1]);
      }
    }

    return (next) => (action) => {
      const result = next(action);
      const stem = /^(.*)_REQUEST$/.exec((action as Action).type)?.[1] as keyof typeof REQUESTS;
      if (REQUESTS[stem]) void run(stem, REQUESTS[stem], action as Action<object | undefined>);
      return result;
    };
  };
