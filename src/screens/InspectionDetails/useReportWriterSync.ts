import { useIsFocused } from '@react-navigation/native';
import { use, useEffect } from 'react';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { logError } from '@/foundation/logger';
import { getData, setData } from '@/foundation/storage/keyValueStorage';
import { useAppDispatch, useLoggedInUser } from '@/store/selectors';
import { rwSync } from '@/sync/refreshes';

/** Set by the report writer when its user went online or offline there. */
const RW_SWITCH_NETWORK = 'RWSwitchNetwork';

/**
 * Brings reports up to date when the user returns from the report writer. After a failure it is tried again.
 * It waits for a connection: a failed run would show "Data failed to sync" until the next whole cycle.
 */
export function useReportWriterSync(): void {
  const dispatch = useAppDispatch();
  const isFocused = useIsFocused();
  const user = useLoggedInUser();
  const { isOnline } = use(GlobalContext);
  useEffect(() => {
    const sync = async () => {
      if ((await getData(RW_SWITCH_NETWORK)) !== 'true') return;
      await rwSync(dispatch, user);
      setData(RW_SWITCH_NETWORK, 'false');
    };
    if (isFocused && isOnline) sync().catch((error) => logError(`in useReportWriterSync: ${error}`));
  }, [isFocused, isOnline, user, dispatch]);
}
