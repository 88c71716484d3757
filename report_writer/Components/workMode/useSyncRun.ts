import { useEffect, useState } from 'react';
import { notices } from '@/platform/notices';
import { logFailure } from '../../foundation/errorLog';
import { SyncSelectedOrder } from '../../sync/send/sender';

const SUCCESS_SHOWN_MS = 2000;

/**
 * The sync while the loader shows. The loader closes however the sync ends; "Sync Failed" shows unless the sync gave
 * true. After `setPhase('none')` a running sync goes on unseen.
 */
export function useSyncRun(guid: string) {
  const [phase, setPhase] = useState<'none' | 'syncing' | 'synced'>('none');

  useEffect(() => {
    if (phase === 'none') return;
    if (phase === 'synced') {
      const timer = setTimeout(() => setPhase('none'), SUCCESS_SHOWN_MS);
      return () => clearTimeout(timer);
    }
    let isShown = true;
    const end = (isSynced: boolean) => {
      if (!isShown) return;
      setPhase(isSynced ? 'synced' : 'none');
      if (isSynced) return;
      notices.alert('Sync Failed', 'An error occurred while syncing.', [
        { text: 'Retry', onPress: () => setPhase('syncing') },
        { text: 'Close', style: 'cancel' },
      ]);
    };
    SyncSelectedOrder(guid).then(end, (error) => {
      logFailure(error, '(RW) useSyncRun', 'SyncSelectedOrder()');
      end(false);
    });
    return () => {
      isShown = false;
    };
  }, [phase, guid]);

  return [phase, setPhase] as const;
}
