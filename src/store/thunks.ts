import type { Middleware, UnknownAction } from 'redux';
import { ON_LOGOUT, RESET_STORE } from '@/foundation/constants/actionTypes';
import type { RootState } from './rootReducer';

export interface AppDispatch {
  <Result>(thunk: AppThunk<Result>): Result;
  <Action extends UnknownAction>(action: Action): Action;
}

export type AppThunk<Result = void> = (dispatch: AppDispatch, getState: () => RootState) => Result;

export const endsSession = (action: unknown): boolean => {
  const { type } = action as UnknownAction;
  return type === ON_LOGOUT || type === RESET_STORE;
};

/**
 * Runs thunks. Each gets a dispatch that ends with the session in which the thunk began, so that an answer
 * that arrives after a log-out does not fill the next user's store.
 */
export const thunkRunner: Middleware = ({ dispatch, getState }) => {
  let session = {};
  return (next) => (action) => {
    if (typeof action === 'function') {
      const begun = session;
      const ownDispatch = (inner: UnknownAction) =>
        session === begun ? dispatch(inner) : Promise.resolve(undefined);
      return action(ownDispatch, getState);
    }
    if (endsSession(action)) session = {};
    return next(action);
  };
};
