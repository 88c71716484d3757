import type { ThunkDispatch, UnknownAction } from '@reduxjs/toolkit';
import type { RootState } from './rootReducer';

export type AppDispatch = ThunkDispatch<RootState, undefined, UnknownAction>;

/** Work that the store runs; its dispatch does nothing any more once the session has ended. */
export type AppThunk<Result = void> = (dispatch: AppDispatch, getState: () => RootState) => Result;

export interface HeldThunk<Result = void> extends AppThunk<Promise<Result | undefined>> {
  interceptInOffline: true;
  meta: { retry: true; name: string };
}

/**
 * Marks a thunk that needs the office. Dispatched while the device is offline it waits for the connection,
 * and whoever dispatched it goes on at once, with no result. The name, an action type, is for the log.
 */
export const heldOffline = <Result>(name: string, run: AppThunk<Promise<Result>>): HeldThunk<Result> =>
  Object.assign(run, { interceptInOffline: true, meta: { retry: true, name } } as const);
