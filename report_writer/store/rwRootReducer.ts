import { combineReducers } from 'redux';
import { type Action, fieldsReducer } from '@/foundation/sliceKinds';
import type { RWApiResponse } from '../api/request';
import type { Report } from '../document/types';
import type { ReportWriterInitProps } from './initProps';
import { LineItemReducer, SharedReducer } from './lineItems';
import { REQUESTS } from './watchers';

interface Common {
  initPropsSavingRes: ReportWriterInitProps;
  /** The work mode. */
  networkCheckRes: { isNetworkStatus: boolean };
  /** Whether the device has a connection; unset until that is known. */
  networkStatusRes?: boolean;
  /** The overview is focused: the network modal also offers to go online. */
  enableNetworkCheck?: boolean;
  /** False while the inspector is idle: no pull starts. */
  fetchLiveUpdates: boolean;
}

const commonReducer = (opened: ReportWriterInitProps) =>
  fieldsReducer<Common>(
    () => ({
      initPropsSavingRes: opened,
      networkCheckRes: { isNetworkStatus: opened.networkStatus },
      fetchLiveUpdates: true,
    }),
    {
      NETWORK_CHECK_REQUEST: 'networkCheckRes',
      NETWORK_STATUS_REQUEST: 'networkStatusRes',
      ENABLE_NETWORK_CHECK_ON_INTERMEDIARY: 'enableNetworkCheck',
      SET_FETCH_LIVE_UPDATES: 'fetchLiveUpdates',
    },
  );

const MainReducer = fieldsReducer<{ report?: Report; previousOrder?: Report }>(() => ({}), {
  SEND_DATA_TO_READ_SECTION: 'report',
  SET_PREVIOUS_ORDER: 'previousOrder',
});

type Answers = {
  [Stem in keyof typeof REQUESTS as (typeof REQUESTS)[Stem]['key']]?: RWApiResponse<unknown> | Error;
};

/** The last answer, or error, of each plain request. */
const AnswerReducer = fieldsReducer<Answers>(
  () => ({}),
  Object.fromEntries(
    Object.entries(REQUESTS).flatMap(([stem, { key }]) =>
      ['RESPONSE', 'ERROR', 'CLEAR'].map((end) => [`${stem}_${end}`, key]),
    ),
  ),
);

interface Media {
  /** The ids of the items that were added since the camera opened. */
  recent: readonly string[];
  mediaAdding: boolean | string;
}

function MediaReducer(state: Media = { recent: [], mediaAdding: false }, action: { type: string }): Media {
  const ids = (action as Action<readonly string[]>).payload;
  switch (action.type) {
    case 'SAVE_RECENT_ITEM':
      return { ...state, recent: [...new Set([...state.recent, ...ids])] };
    case 'CLEAR_RECENT_ITEM':
      return { ...state, recent: [] };
    case 'ADDING_MEDIA':
      return { ...state, mediaAdding: (action as Action<boolean | string>).payload };
    default:
      return state;
  }
}

export const rwRootReducer = (opened: ReportWriterInitProps) =>
  combineReducers({
    CommonReducer: commonReducer(opened),
    MainReducer,
    AnswerReducer,
    MediaReducer,
    SharedReducer,
    LineItemReducer,
  });

export type ReportState = ReturnType<ReturnType<typeof rwRootReducer>>;
