import { network } from '@/platform/network';
import type { Report } from '../document/types';
import { rwStorage } from '../foundation/rwStorage';
import { Strings } from '../foundation/strings';
import { getWorkingGuid, setWorkingGuid } from '../foundation/workingGuid';
import { onWorkMode, setWorkMode } from '../foundation/workMode';
import { onDocument, peekDocument, readDocument } from '../reports/documents';
import { networkCheckRequest, networkStatusCheck, sendDataToReadSection } from './actions';
import { configureStore, type ReportStore } from './configureStore';
import { watchIdleness } from './idleWatch';
import type { ReportWriterInitProps } from './initProps';

export interface Opening {
  store: ReportStore;
  handleInteraction(): void;
  close(): void;
}

/** The entry sequence: the keys of the open report, and a store that mirrors report, work mode and connection. */
export function openReport(opened: ReportWriterInitProps): Opening {
  const guid = opened.inspection_id;
  const store = configureStore(opened);
  const clearWorkingGuid = setWorkingGuid(guid);
  void rwStorage.storeItem(Strings.USER_DATA_ID, opened.userId ?? '');
  setWorkMode(opened.networkStatus);

  const mirrorConnection = () => {
    const { connected, reachable } = network.current();
    store.dispatch(networkStatusCheck(connected && (reachable ?? undefined)));
  };
  mirrorConnection();
  const idle = watchIdleness(store);
  const ends = [
    onDocument(guid, (report) => store.dispatch(sendDataToReadSection(report))),
    onWorkMode((isNetworkStatus) => store.dispatch(networkCheckRequest({ isNetworkStatus }))),
    network.subscribe(mirrorConnection),
    idle.stop,
    clearWorkingGuid,
  ];
  return {
    store,
    handleInteraction: idle.handleInteraction,
    close() {
      for (const end of ends) end();
      // Not when another report was opened since, which has stored its own user.
      if (!getWorkingGuid()) void rwStorage.removeItem(Strings.USER_DATA_ID);
    },
  };
}

/** Puts the device's copy into the store; later versions follow by themselves. Rejects when it can't be read. */
export async function showStoredReport(store: ReportStore): Promise<Report | undefined> {
  const guid = store.getState().CommonReducer.initPropsSavingRes.inspection_id;
  const read = await readDocument(guid);
  // An edit may have come between the read and this line.
  const report = peekDocument(guid) ?? read;
  store.dispatch(sendDataToReadSection(report));
  return report;
}
