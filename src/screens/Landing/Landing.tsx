import { useIsFocused, useNavigation } from '@react-navigation/native';
import { useContext, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { loadable } from '@/components/display/loadable';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { ToastNotification } from '@/components/overlays/ToastNotification';
import { SYNC_BLOCKER } from '@/foundation/constants/routeNames';
import { getConfigFromFirebase } from '@/foundation/office/remoteConfig';
import { MeCompanyTabs } from '@/navigation/headers/MeCompanyTabs';
import { useAndroidBackHandler } from '@/navigation/leaving/useAndroidBackHandler';
import { appFeedbackRemoveExtraData } from '@/session/appFeedback';
import { useCompanyKeys } from '@/store/selectors';
import { canViewCompanyCalendar } from '@/store/session/rights';
import { siteColors } from '@/styles/appColors';
import { Me } from '../Home/Me';
import { isFirstSyncPending } from '../SyncBlocker/firstSync';

const MyCompany = loadable(() => import('../MyCompany/Dashboard/MyCompany'), 'MyCompany');

/** The first page of a signed-in user and, for users with the right to see it, the company's in a second tab. */
export function Landing() {
  const [toast, setToast] = useState('');
  const hasCompany = useHasCompanyPage();
  useFirstSyncCheck();
  useEffect(() => void appFeedbackRemoveExtraData(), []);
  useAndroidBackHandler({ exitMessage: 'Press back again to exit', onShowToast: setToast });

  return (
    <View style={styles.page}>
      {hasCompany === true && <MeCompanyTabs me={Me} company={MyCompany} />}
      {hasCompany === false && <Me />}
      <ToastNotification visible={toast !== ''} message={toast} onHide={() => setToast('')} />
    </View>
  );
}

/** Whether the remote settings give this company a page with its figures. */
const hasFigures = (companyKey: string): boolean => {
  const companies = getConfigFromFirebase('MY_COMPANY_CK_LIST');
  return companies === 'ALL' || companies.split(',').includes(companyKey);
};

/**
 * Undefined until it is known. The first sync brings the right to see the page, so it is read again at each return.
 */
function useHasCompanyPage(): boolean | undefined {
  const { selected: companyKey } = useCompanyKeys();
  const isFocused = useIsFocused();
  const [mayView, setMayView] = useState<boolean>();
  useEffect(() => {
    if (isFocused) void canViewCompanyCalendar().then(setMayView);
  }, [isFocused]);
  return mayView && Boolean(companyKey) && hasFigures(companyKey as string);
}

/** Opens the page of the first sync while the company's data is not on the device yet. */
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
