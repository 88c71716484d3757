import { useEffect, useState } from 'react';
import { logFailure } from '../../foundation/errorLog';
import { isOnlineMode } from '../../foundation/workMode';
import {
  CheckMasterTemplatesList,
  CheckMasterTemplatesListClear,
  MasterTemplateList,
} from '../../store/actions';
import type { ReportStore } from '../../store/configureStore';
import { useReportDispatch, useReportState, useReportStore } from '../../store/hooks';
import { showStoredReport } from '../../store/opening';
import { ensureToken, refreshMasterTemplates, tidyTables } from '../../sync/openingWork';
import { loadReport } from '../../sync/pull';
import { isKnownAtService } from '../../sync/reportTimes';
import { SyncSelectedOrder } from '../../sync/send/sender';
import { type HomeOutcome, homeOutcome } from './homeOutcome';

interface Search {
  outcome: HomeOutcome;
  /** Resolves when the download of the master templates has ended, with or without success. */
  templatesReady: Promise<unknown>;
}

async function findReport(store: ReportStore): Promise<Search> {
  const { inspection_id: guid, company_name, create_rw } = store.getState().CommonReducer.initPropsSavingRes;
  const isOnline = isOnlineMode();
  const token = isOnline ? ensureToken(company_name) : Promise.resolve(false);
  const templatesReady = Promise.all([token, tidyTables()]).then(([hasToken]) => {
    if (!hasToken) return;
    store.dispatch(CheckMasterTemplatesList({ guid }));
    return refreshMasterTemplates();
  });
  const ended = (outcome: HomeOutcome) => ({ outcome, templatesReady });
  try {
    // A stored report opens at once: its live sync sends what waits and merges the service's copy.
    if (await showStoredReport(store)) return ended('opened');
    const isKnown = Boolean(Number(create_rw)) || (await isKnownAtService(guid));
    if (!isOnline) return ended(homeOutcome('offline', isKnown));
    await token;
    await SyncSelectedOrder(guid);
    const outcome = homeOutcome(await loadReport(guid), isKnown);
    if (outcome === 'opened') await showStoredReport(store);
    return ended(outcome);
  } catch (error) {
    logFailure(error, '(RW) Templates index', 'getDataFromLocalDB', 'callGetInspectionData error  ===> ');
    return ended('failed');
  }
}

/** Looks for the order's report, on the device and then at the service. `search` is unset meanwhile. */
export function useFindReport() {
  const store = useReportStore();
  const [search, setSearch] = useState<Search>();
  useEffect(() => {
    if (search) return;
    let isCurrent = true;
    void findReport(store).then((ended) => isCurrent && setSearch(ended));
    return () => {
      isCurrent = false;
    };
  }, [store, search]);
  useMasterTemplateCheck();
  return { search, retry: () => setSearch(undefined) };
}

/** Where the service knows no report for the order, its list of master templates is asked for. */
function useMasterTemplateCheck() {
  const dispatch = useReportDispatch();
  const answer = useReportState((state) => state.AnswerReducer.masterTemplate);
  useEffect(() => {
    if (!answer) return;
    if (!(answer instanceof Error || answer.data)) dispatch(MasterTemplateList());
    dispatch(CheckMasterTemplatesListClear());
  }, [answer, dispatch]);
}
