import { createStore } from './createStore';

/** The app's one store; tests make their own. */
export const store = createStore();
