import { applyMiddleware, legacy_createStore, type Store } from '@reduxjs/toolkit';
import type { ReportWriterInitProps } from './initProps';
import { type ReportState, rwRootReducer } from './rwRootReducer';
import { rootWatcherTask } from './watchers';

export type ReportStore = Store<ReportState>;

/**
 * Every opening has a store of its own, so a late answer for one order can't land in the next. Plain Redux:
 * Immer and the toolkit's checks would walk the whole report at each action.
 */
export const configureStore = (opened: ReportWriterInitProps): ReportStore =>
  legacy_createStore(
    rwRootReducer(opened),
    undefined,
    applyMiddleware(rootWatcherTask(opened.inspection_id)),
  );
