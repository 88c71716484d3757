import { applyMiddleware, legacy_createStore, type Store } from 'redux';
import type { ReportWriterInitProps } from './initProps';
import { type ReportState, rwRootReducer } from './rwRootReducer';
import { rootWatcherTask } from './watchers';

export type ReportStore = Store<ReportState>;

/** Every opening has a store of its own, so a late answer for one order can't land in the next. */
export const configureStore = (opened: ReportWriterInitProps): ReportStore =>
  legacy_createStore(
    rwRootReducer(opened),
    undefined,
    applyMiddleware(rootWatcherTask(opened.inspection_id)),
  );
