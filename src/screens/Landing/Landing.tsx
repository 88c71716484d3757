import { useIsFocused, useNavigation } from '@react-navigation/native';
import { useContext, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { loadable } from '@/components/display/loadable';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { ToastNotification } from '@/components/overlays/ToastNotification';
import { SYNC_BLOCKER } from '@/foundation/constants/routeNames';
import { dayjs } from '@/foundation/format/dates';
import { getConfigFromFirebase } from '@/foundation/office/remoteConfig';
import { setObjectData } from '@/foundation/storage/keyValueStorage';
import { LAST_LOGIN } from '@/foundation/storage/storageKeys';
import { MeCompanyTabs } from '@/navigation/headers/MeCompanyTabs';
import { useAndroidBackHandler } from '@/navigation/leaving/useAndroidBackHandler';
import { appFeedbackRemoveExtraData } from '@/session/appFeedback';
import { useCompanyKeys } from '@/store/selectors';
import { canViewCompanyCalendar } from '@/store/session/rights';
import { siteColors } from '@/styles/appColors';
import { Me } from '../Home/Me';
import { isFirstSyncPending } from '../SyncBlocker/firstSync';

const MyCompany = loadable(() => import('../MyCompany/Dashboard/MyCompany'), 'MyCompany');

/** The first page of a signed-in user, beside it the company's for who may see that. */
export function Landing() {
  const [toast, setToast] = useState('');
  const hasCompany = useHasCompanyPage();
  useFirstSyncCheck();
  useEffect(() => {
    void appFeedbackRemoveExtraData();
    setObjectData(LAST_LOGIN, dayjs().toISOString());
  }, []);
  useAndroidBackHandler({ exitMessage: 'Press back again to exit', onShowToast: setToast });

  return (
    <View style={styles.page}>
      {hasCompany === true && <MeCompanyTabs me={Me} company={MyCompany} />}
      {hasCompany === false && <Me />}
      <ToastNotification visible={toast !== ''} message={toast} onHide={() => setToast('')} />
    </View>
  );
}

/** All companies, or those named, have a page with their figures. */
const hasFigures = (companyKey: string): boolean => {
  const companies = getConfigFromFirebase('MY_COMPANY_CK_LIST');
  return companies === 'ALL' || companies.split(',').includes(companyKey);
};

/** Nothing until it is known. A first sync brings the right to see it, so it is looked up whenever the page is. */
function useHasCompanyPage(): boolean | undefined {
  const { selected: companyKey } = useCompanyKeys();
  const isFocused = useIsFocused();
  const [mayView, setMayView] = useState<boolean>();
  useEffect(() => {
    if (isFocused) void canViewCompanyCalendar().then(setMayView);
  }, [isFocused]);
  return mayView && Boolean(companyKey) && hasFigures(companyKey as string);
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
  page: { flex: 1, backgroundColor: siteColors.lightGrey },
});
