import { useEffect } from 'react';
import { useGuid, useHasDocument, useReportStore } from '../store/hooks';
import { startLiveSync } from '../sync/liveSync';

/** Runs the live sync from the moment the open order has a report until the report writer closes. */
export function InitProcess() {
  const guid = useGuid();
  const store = useReportStore();
  const hasDocument = useHasDocument();
  useEffect(() => {
    if (!hasDocument) return;
    const isActive = () => store.getState().CommonReducer.fetchLiveUpdates;
    const { stop, wake } = startLiveSync(guid, { isActive });
    let wasActive = isActive();
    const off = store.subscribe(() => {
      const hasWoken = isActive() && !wasActive;
      wasActive = isActive();
      if (hasWoken) void wake();
    });
    return () => {
      off();
      stop();
    };
  }, [guid, store, hasDocument]);
  return null;
}
