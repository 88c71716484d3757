import { displayLoader } from '@/foundation/actions';
import { oneAtATime } from '@/foundation/oneAtATime';
import type { AppThunk } from './thunks';

/** Shows the loading overlay while the work runs, however it ends. */
export const underLoader =
  <Result>(work: AppThunk<Promise<Result>>): AppThunk<Promise<Result>> =>
  async (dispatch, getState) => {
    dispatch(displayLoader(true));
    try {
      return await work(dispatch, getState);
    } finally {
      dispatch(displayLoader(false));
    }
  };

/** The same, once at a time: a second call with the same `what` gets the result of the first (see `oneAtATime`). */
export const onceUnderLoader =
  <Result>(what: string, work: AppThunk<Promise<Result>>): AppThunk<Promise<Result>> =>
  (dispatch, getState) =>
    oneAtATime(what, () => underLoader(work)(dispatch, getState));
