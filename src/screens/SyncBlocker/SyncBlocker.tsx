import { useNavigation } from '@react-navigation/native';
import { useContext, useEffect, useRef, useState } from 'react';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { LANDING } from '@/foundation/constants/routeNames';
import { logError } from '@/foundation/logger';
import { device } from '@/platform/device';
import { useAppDispatch, useParams } from '@/store/selectors';
import { getParamValue } from '@/store/slices';
import { syncDatabase } from '@/sync/syncDatabase';
import { isFirstSyncPending, runFirstSync } from './firstSync';
import { SyncProgress } from './SyncProgress';

/** Stands between a log-in and the first use of the company's data, until that data is on the device. */
export function SyncBlocker() {
  const params = useParams();
  useEffect(() => {
    syncDatabase.isBlockerShown = true;
    const off = device.onBack(() => true);
    return () => {
      syncDatabase.isBlockerShown = false;
      off();
    };
  }, []);
  useFirstSync(String(getParamValue(params, 'isSyncing')));
  return (
    <SyncProgress
      message={String(getParamValue(params, 'isSyncingCompletedUrlMessage'))}
      percentage={Number(getParamValue(params, 'isSyncingCompletedUrlPercentage'))}
    />
  );
}

/** Starts the first sync as soon as there is a connection, and goes on to the home page after it. */
function useFirstSync(isSyncing: string) {
  const { isOnline } = useContext(GlobalContext);
  const dispatch = useAppDispatch();
  const navigation = useNavigation<{
    navigate(route: string, params: undefined, how: { pop: true }): void;
  }>();
  const [outcome, setOutcome] = useState<'unknown' | 'ended' | 'notNeeded'>('unknown');
  const started = useRef(false);

  useEffect(() => {
    const start = async () => {
      const pending = await isFirstSyncPending();
      if (started.current || (pending && !isOnline)) return;
      started.current = true;
      if (pending) await dispatch(runFirstSync());
      setOutcome(pending ? 'ended' : 'notNeeded');
    };
    start().catch((error) => logError(`in SyncBlocker: ${error}`));
  }, [isOnline, dispatch]);

  // after a failed sync this page stays, and the banner offers to try again
  const isOver =
    outcome === 'ended'
      ? isSyncing === 'false'
      : outcome === 'notNeeded' && !/true|completed/.test(isSyncing);
  useEffect(() => {
    if (isOver) navigation.navigate(LANDING, undefined, { pop: true });
  }, [isOver, navigation]);
}
