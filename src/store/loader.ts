import type { displayLoader } from '@/foundation/actions';
import { LOADING_STATE } from '@/foundation/actionTypes';

export interface LoaderState {
  isLoading: boolean;
}

const initialState: LoaderState = { isLoading: false };

export const loaderReducer = (
  state: LoaderState = initialState,
  action: ReturnType<typeof displayLoader> | { type: string },
): LoaderState =>
  action.type === LOADING_STATE && 'payload' in action ? { ...state, isLoading: action.payload } : state;
