import type { Middleware } from 'redux';
import { isOnline } from '@/foundation/isOnline';
import { logInfo } from '@/foundation/logger';
import { network } from '@/platform/network';
import { type AppThunk, endsSession } from './thunks';

const RELEASE_APART_MS = 200;

interface HeldThunk<Result = unknown> extends AppThunk<Promise<Result | undefined>> {
  interceptInOffline: true;
  meta: { retry: true; name: string };
}

/**
 * Marks a thunk that needs the office. Dispatched offline it waits for the connection, and `dispatch` returns at once
 * without a result. `name` is the type of the action that the thunk ends with.
 */
export const heldOffline = <Result>(name: string, run: AppThunk<Promise<Result>>): HeldThunk<Result> =>
  Object.assign(run, { interceptInOffline: true, meta: { retry: true, name } } as const);

const isHeldOffline = (action: unknown): action is HeldThunk =>
  typeof action === 'function' && 'interceptInOffline' in action;

/** Keeps the marked thunks of an offline device and releases them one by one; a log-out drops them. */
export const offlineQueue: Middleware = ({ dispatch }) => {
  let held: HeldThunk[] = [];
  let releasing = false;

  async function release() {
    if (releasing) return;
    releasing = true;
    while (held.length && isOnline()) {
      const [first, ...rest] = held;
      held = rest;
      dispatch(first as never);
      await new Promise((resolve) => setTimeout(resolve, RELEASE_APART_MS));
    }
    releasing = false;
  }
  network.subscribe(() => void release());

  return (next) => (action) => {
    if (isHeldOffline(action) && !isOnline()) {
      held = [...held, action];
      logInfo(`waits for the connection: ${action.meta.name}`);
      return Promise.resolve(undefined);
    }
    if (endsSession(action)) held = [];
    return next(action);
  };
};
