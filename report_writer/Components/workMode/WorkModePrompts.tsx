/*
 * Decides whether the sync loader, the network modal or nothing is shown, and carries out a
 * confirmed switch. A request from the toggle, or a change of the connection or the overview flag,
 * sets `asked`. Confirming stores the new mode, then syncs the order when going online, or fetches
 * templates when going offline with a connection. An open sheet hides the question without
 * dropping it.
 */
import { useEffect, useState } from 'react';
import { rwStorage } from '../../foundation/rwStorage';
import { Strings } from '../../foundation/strings';
import { isOnlineMode, setWorkMode } from '../../foundation/workMode';
import { useGuid, useIsOnline, useReportState } from '../../store/hooks';
import { GetTemplatesRW } from '../../sync/downloads';
import { useIsSheetOpen } from '../modals/openSheets';
import { FullScreenSyncLoader } from './FullScreenSyncLoader';
import { NetworkStatusSwitchModal } from './NetworkStatusSwitchModal';
import { hasInternet, opensByItself, switchRequests } from './switchRules';
import { useSyncRun } from './useSyncRun';

async function downloadTagsSummariesAndCommentsInBG() {
  if (await hasInternet()) await GetTemplatesRW();
}

/** The network modal and the sync loader. They stand once, beside the navigator. */
export function WorkModePrompts() {
  const isOnline = useIsOnline();
  const isConnected = useReportState((state) => state.CommonReducer.networkStatusRes);
  const isOnOverview = useReportState((state) => state.CommonReducer.enableNetworkCheck === true);
  const isSheetOpen = useIsSheetOpen();
  const [phase, setPhase] = useSyncRun(useGuid());
  const [asked, setAsked] = useState<'byHand' | 'byItself'>();

  useEffect(() => switchRequests.add(() => setAsked('byHand')), []);

  // The mode is no dependency: after the switch to offline by hand, the modal must not ask to go online again.
  useEffect(() => {
    const opens = opensByItself({ isConnected, isOnline: isOnlineMode(), isOnOverview });
    // If the connection is lost in online mode, `opens` is true; if it returns before an answer,
    // the question is withdrawn. A question asked by hand survives.
    setAsked((before) => (opens ? 'byItself' : before === 'byHand' ? before : undefined));
    // The loader is drawn in preference to the modal, so it has to go first.
    if (opens) setPhase('none');
  }, [isConnected, isOnOverview, setPhase]);

  const onDoneNetworkModal = () => {
    setAsked(undefined);
    setWorkMode(!isOnline);
    void rwStorage.storeItem(Strings.RWSwitchNetwork, true);
    // `isOnline` still holds the mode before the switch: true means the app has just gone offline.
    if (isOnline) void downloadTagsSummariesAndCommentsInBG();
    else setPhase('syncing');
  };

  if (phase !== 'none') return <FullScreenSyncLoader isDone={phase === 'synced'} />;
  if (!asked || isSheetOpen) return null;
  return (
    <NetworkStatusSwitchModal
      currentStatus={isOnline}
      onDone={onDoneNetworkModal}
      close={() => setAsked(undefined)}
    />
  );
}
