import { useEffect, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useInternetStatus } from '@/components/hooks/useInternetStatus';
import { Icon } from '@/components/icons/Icon';
import { useKeptClear } from '@/components/overlays/toastPosition';
import { QavText } from '@/components/text/QavText';
import { setParams } from '@/foundation/actions';
import { BODY_BOLD, BODY_REGULAR, SUB_BODY_REGULAR } from '@/foundation/constants/componentTypes';
import { DATETIME_FORMAT, LAST_SYNC_DATE_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { getData } from '@/foundation/storage/keyValueStorage';
import { SYNC_DATE } from '@/foundation/storage/storageKeys';
import { useIsShown } from '@/navigation/headers/TopTabs';
import { useAppDispatch, useLoggedInUser, useSyncState } from '@/store/selectors';
import type { AppThunk } from '@/store/thunks';
import { siteColors } from '@/styles/appColors';
import { syncDatabase } from '@/sync/syncDatabase';

/** The sync banner above every page shows the progress. */
const syncByHand = (): AppThunk => (dispatch, getState) => {
  dispatch(setParams({ label: 'manualSync', value: 'true' }));
  void syncDatabase.sync(dispatch, getState().loggedInUser);
};

/** When the last sync was, and a sync by hand. */
export function SyncBand() {
  const dispatch = useAppDispatch();
  const last = useLastSync();
  const isReachable = useInternetStatus().online === true;
  const isPossible = Boolean(useLoggedInUser().id) && isReachable;
  return (
    <View ref={useKeptClear()} style={styles.band}>
      <View style={styles.texts}>
        <QavText type={SUB_BODY_REGULAR}>Last sync</QavText>
        <QavText type={BODY_REGULAR}>{last}</QavText>
      </View>
      <Pressable
        role="button"
        aria-label="Sync now"
        disabled={!isPossible}
        onPress={() => dispatch(syncByHand())}
        style={({ pressed }) => [styles.button, (pressed || !isPossible) && styles.faded]}
      >
        <Icon name="Feather/refresh-ccw" size={16} color={siteColors.blue500} />
        <QavText type={BODY_BOLD} selectable={false} style={styles.label}>
          SYNC
        </QavText>
      </Pressable>
    </View>
  );
}

function useLastSync(): string {
  const isShown = useIsShown();
  const isSyncing = useSyncState() === 'true';
  const [last, setLast] = useState('');
  useEffect(() => {
    if (!isShown || isSyncing) return;
    void getData(SYNC_DATE).then((date) => {
      if (date) setLast(dayjs(date, DATETIME_FORMAT).format(LAST_SYNC_DATE_FORMAT));
    });
  }, [isShown, isSyncing]);
  return last;
}

const styles = StyleSheet.create({
  band: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: 60,
    paddingVertical: 8,
    paddingHorizontal: 16,
    borderTopWidth: 1,
    borderTopColor: siteColors.lighterGrey,
    backgroundColor: siteColors.white,
  },
  texts: { flexShrink: 1, minHeight: 40 },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: 44,
    paddingHorizontal: 12,
    borderRadius: 5,
  },
  faded: { opacity: 0.4 },
  label: { color: siteColors.blue500 },
});
