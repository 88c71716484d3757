import { applyMiddleware, legacy_createStore, type Store, type UnknownAction } from 'redux';
import { readObjectData, setObjectData } from '@/foundation/storage/keyValueStorage';
import { PERSISTED_STATE } from '@/foundation/storage/storageKeys';
import { logOutEffects } from '@/store/session/logOutEffects';
import { offlineQueue } from './offlineQueue';
import { onRestored, type RootState, rootReducer, SAVED_SLICES, type SavedState } from './rootReducer';
import { type AppDispatch, thunkRunner } from './thunks';

export interface AppStore extends Store<RootState, UnknownAction> {
  dispatch: AppDispatch;
}

export const createStore = (): AppStore =>
  legacy_createStore(rootReducer, undefined, applyMiddleware(offlineQueue, thunkRunner, logOutEffects));

/**
 * Restores the saved sign-in and saves every later change of it. Await it before the first screen. Rejects when the
 * sign-in can't be read: the app would show the log-in, and replace it.
 */
export async function restoreStore(store: AppStore): Promise<void> {
  const saved = await readObjectData<SavedState>(PERSISTED_STATE);
  if (saved) store.dispatch(onRestored(saved));

  let known = store.getState();
  store.subscribe(() => {
    const state = store.getState();
    if (SAVED_SLICES.every((name) => state[name] === known[name])) return;
    known = state;
    setObjectData(PERSISTED_STATE, Object.fromEntries(SAVED_SLICES.map((name) => [name, state[name]])));
  });
}
