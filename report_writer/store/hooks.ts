import { createContext, useCallback } from 'react';
import {
  createDispatchHook,
  createSelectorHook,
  createStoreHook,
  type ReactReduxContextValue,
  shallowEqual,
} from 'react-redux';
import { notices } from '@/platform/notices';
import type { Change } from '../document/change';
import type { Report } from '../document/types';
import { logFailure } from '../foundation/errorLog';
import { editDocument, NotStoredError, type Statement } from '../reports/documents';
import type { ReportStore } from './configureStore';
import type { ReportState } from './rwRootReducer';

export const ReportStoreContext = createContext<ReactReduxContextValue | null>(null);

export const useReportState = createSelectorHook(ReportStoreContext).withTypes<ReportState>();
export const useReportDispatch = createDispatchHook(ReportStoreContext);
export const useReportStore = createStoreHook(ReportStoreContext) as () => ReportStore;

/** What the report writer was opened with. */
export const useOpening = () => useReportState((state) => state.CommonReducer.initPropsSavingRes);
export const useGuid = () => useOpening().inspection_id;
/** The work mode, not the connection. */
export const useIsOnline = () =>
  useReportState((state) => state.CommonReducer.networkCheckRes.isNetworkStatus);
export const useHasDocument = () => useReportState((state) => state.MainReducer.report !== undefined);

const NO_REPORT = { guid: '', inspectiontemplates: [] } as unknown as Report;

/** For the moment of a press: `documentOf(store.getState())`. Without a report it gives an empty one. */
export const documentOf = (state: ReportState): Report => state.MainReducer.report ?? NO_REPORT;

/** Draws again only when the selection changes. A list or record is compared by its entries. */
export const useDocument = <T>(
  select: (report: Report) => T,
  isEqual: (one: T, other: T) => boolean = shallowEqual,
): T => useReportState((state) => select(documentOf(state)), isEqual);

export type Edit = (change: Change, alongside?: readonly Statement[]) => Promise<boolean>;

/**
 * `editDocument` for the report that the screen was opened with, also after the screen has gone. A failure is
 * logged and shown, and gives false. `page` names screen and step: "EditLineName, saveClick".
 */
export function useEdit(page: string): Edit {
  const guid = useGuid();
  return useCallback(
    (change, alongside) =>
      editDocument(guid, change, alongside).then(
        () => true,
        (error) => {
          // A failed write has been logged and shown already, and is tried again.
          if (error instanceof NotStoredError) return false;
          logFailure(error, `(RW) ${page}`, 'editDocument()');
          notices.toast('This change could not be saved.', 'long');
          return false;
        },
      ),
    [guid, page],
  );
}
