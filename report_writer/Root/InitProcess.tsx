import { useEffect } from 'react';
import { finishPendingCaptures } from '../media/captures';
import { useGuid, useHasDocument, useReportStore } from '../store/hooks';
import { startLiveSync } from '../sync/liveSync';

/** Once the open order has a report: places left-over captures, and runs the live sync until the writer closes. */
export function InitProcess() {
  const guid = useGuid();
  const store = useReportStore();
  const hasDocument = useHasDocument();
  useEffect(() => {
    if (!hasDocument) return;
    void finishPendingCaptures();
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
