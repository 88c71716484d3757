import { LOADING_STATE, PARAM_STATE } from '@/foundation/constants/actionTypes';

/** One app-wide flag, such as "isSyncing". */
export interface Param {
  label: string;
  value: string | number;
}

export const setParams = (payload: Param) => ({ type: PARAM_STATE, payload });

/** Shows or hides the full-screen loading overlay. It is one flag, not a counter: the last call wins. */
export const displayLoader = (payload: boolean) => ({ type: LOADING_STATE, payload });
