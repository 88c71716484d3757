import { useIsFocused, useNavigation } from '@react-navigation/native';
import { useContext, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { GlobalContext } from '@/components/GlobalContext';
import { QavButton } from '@/components/QavButton';
import { QavText } from '@/components/QavText';
import { ToastNotification } from '@/components/ToastNotification';
import { setParams } from '@/foundation/actions';
import { BODY_REGULAR, OUTLINE, SOLID, TITLE } from '@/foundation/componentTypes';
import { DATETIME_FORMAT } from '@/foundation/dateFormats';
import { dayjs } from '@/foundation/dates';
import { getData, setObjectData } from '@/foundation/keyValueStorage';
import { SYNC_BLOCKER } from '@/foundation/routeNames';
import { LAST_LOGIN } from '@/foundation/storageKeys';
import { useAndroidBackHandler } from '@/navigation/useAndroidBackHandler';
import { fetchAgentsList, fetchClientsList } from '@/store/localLists';
import { forcedLogOutUserFromApp } from '@/store/logOut';
import {
  useAgentsList,
  useAppDispatch,
  useClientsList,
  useCompanyKeys,
  useLoggedInUser,
  useParams,
} from '@/store/selectors';
import { getParamValue } from '@/store/slices';
import type { AppThunk } from '@/store/thunks';
import { siteColors } from '@/styles/appColors';
import { syncDatabase } from '@/sync/syncDatabase';
import { isFirstSyncPending } from '../SyncBlocker/firstSync';

/** The home page of a signed-in user. */
export function Landing() {
  const { display, first } = useLoggedInUser();
  const { selected } = useCompanyKeys();
  const clients = useClientsList().length;
  const agents = useAgentsList().length;
  const dispatch = useAppDispatch();
  const [toast, setToast] = useState('');
  const sync = useSync();
  useFirstSyncCheck();
  useEffect(() => setObjectData(LAST_LOGIN, dayjs().toISOString()), []);
  useAndroidBackHandler({ exitMessage: 'Press back again to exit', onShowToast: setToast });

  return (
    <SafeAreaView style={styles.page}>
      <View style={styles.column}>
        <QavText type={TITLE} role="heading">
          {`Hello ${first || display || ''}`}
        </QavText>
        <QavText type={BODY_REGULAR}>{`Company key: ${selected ?? ''}`}</QavText>
        <QavText type={BODY_REGULAR}>{`On this device: ${clients} clients, ${agents} agents`}</QavText>
        <QavText type={BODY_REGULAR}>{`Last sync: ${sync.last || 'never'}`}</QavText>
        <QavButton type={SOLID} buttonStyle={styles.button} disabled={!sync.isPossible} onPress={sync.start}>
          Sync now
        </QavButton>
        <QavButton
          type={OUTLINE}
          buttonStyle={styles.button}
          onPress={() => dispatch(forcedLogOutUserFromApp())}
        >
          Log out
        </QavButton>
      </View>
      <ToastNotification visible={toast !== ''} message={toast} onHide={() => setToast('')} />
    </SafeAreaView>
  );
}

const syncByHand = (): AppThunk<Promise<void>> => (dispatch, getState) => {
  dispatch(setParams({ label: 'manualSync', value: 'true' }));
  return syncDatabase.sync(dispatch, getState().loggedInUser);
};

/** The time of the last sync, and a sync by hand. What a sync has brought shows when it ends. */
function useSync() {
  const dispatch = useAppDispatch();
  const isSyncing = getParamValue(useParams(), 'isSyncing');
  const [last, setLast] = useState('');
  const { globalDateTimeFormat, isOnline } = useContext(GlobalContext);

  useEffect(() => {
    if (isSyncing === 'true') return;
    void getData('syncDate').then((date) => setLast(date ?? ''));
    void dispatch(fetchClientsList());
    void dispatch(fetchAgentsList());
  }, [isSyncing, dispatch]);

  return {
    isPossible: isOnline !== false && isSyncing !== 'true',
    last: last && dayjs(last, DATETIME_FORMAT).format(globalDateTimeFormat),
    start: () => void dispatch(syncByHand()),
  };
}

/** Nobody works with a company's data before it is on the device. */
function useFirstSyncCheck() {
  const { isOnline } = useContext(GlobalContext);
  const isFocused = useIsFocused();
  const navigation = useNavigation<{ navigate(route: string): void }>();
  useEffect(() => {
    if (!isOnline || !isFocused) return;
    let isWanted = true;
    void isFirstSyncPending().then((pending) => {
      if (pending && isWanted) navigation.navigate(SYNC_BLOCKER);
    });
    return () => {
      isWanted = false;
    };
  }, [isOnline, isFocused, navigation]);
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: siteColors.white },
  column: { flex: 1, width: '100%', maxWidth: 480, alignSelf: 'center', padding: 24, gap: 16 },
  button: { width: '100%' },
});
