import { type NavigationProp, type ParamListBase, useNavigation } from '@react-navigation/native';
import { use, useEffect, useState } from 'react';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { openReportWriter } from '@/navigation/openReportWriter';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import { notices } from '@/platform/notices';
import { useAppDispatch, useSyncState } from '@/store/selectors';

/**
 * The press of "Write Report". While the company's data is being synced it only shows the `SyncingDialog`, which
 * closes `closesAfterMs` after the sync has ended. The user then presses again.
 */
export function useWriteReport(closesAfterMs = 0) {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<NavigationProp<ParamListBase>>();
  const { isOnline } = use(GlobalContext);
  const isSyncing = useSyncState() === 'true';
  // offline a press never waits: a sync may take long to notice that the connection is gone
  const isHeldBack = isOnline && isSyncing;
  const [isWaiting, setWaiting] = useState(false);

  useEffect(() => {
    if (!isWaiting || isHeldBack) return;
    const timer = setTimeout(() => setWaiting(false), closesAfterMs);
    return () => clearTimeout(timer);
  }, [isWaiting, isHeldBack, closesAfterMs]);

  const writeReport = async (order: InspectionDetail) => {
    if (isHeldBack) return setWaiting(true);
    if (!(await dispatch(openReportWriter(navigation, order))))
      notices.toast('The report can not be opened now. Please try again later.', 'long');
  };
  return { writeReport, isWaiting };
}
