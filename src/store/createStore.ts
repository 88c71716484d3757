import { applyMiddleware, legacy_createStore, type Store, type UnknownAction } from 'redux';
import { getObjectData, setObjectData } from '@/foundation/storage/keyValueStorage';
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

/** Brings the saved sign-in back and saves every later change of it. To be awaited before the first screen. */
export async function restoreStore(store: AppStore): Promise<void> {
  const saved = await getObjectData<SavedState>(PERSISTED_STATE);
  if (saved) store.dispatch(onRestored(saved));

  let known = store.getState();
  store.subscribe(() => {
    const state = store.getState();
    if (SAVED_SLICES.every((name) => state[name] === known[name])) return;
    known = state;
    setObjectData(PERSISTED_STATE, Object.fromEntries(SAVED_SLICES.map((name) => [name, state[name]])));
  });
}
