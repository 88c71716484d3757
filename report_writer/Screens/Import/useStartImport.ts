import { notices } from '@/platform/notices';
import { useReportNavigation } from '../../navigation/hooks';
import { useIsOnline, useReportState } from '../../store/hooks';

/** The press of "Import from previous order". The screen also draws a `PreviousOrderDataModal`. */
export function useStartImport(beforeLeaving?: () => void): () => void {
  const navigation = useReportNavigation();
  const isOnline = useIsOnline();
  return () => {
    if (!isOnline) return notices.toast('This option is not available in offline mode.', 'short');
    beforeLeaving?.();
    navigation.navigate('OrderSearch');
  };
}

/** The report that the search has fetched, until the import is done or given up. */
export const usePreviousOrder = () => useReportState((state) => state.MainReducer.previousOrder);
