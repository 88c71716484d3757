import { configureStore, type Store, Tuple, type UnknownAction } from '@reduxjs/toolkit';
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
  configureStore({
    reducer: rootReducer,
    middleware: () => new Tuple(offlineQueue, thunkRunner, logOutEffects),
    devTools: false,
  });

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
