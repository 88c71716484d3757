import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { preloadAll } from '@/components/display/loadable';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { useInternetStatus } from '@/components/hooks/useInternetStatus';
import { NoticesHost } from '@/components/overlays/NoticesHost';
import { WindowInsets } from '@/components/overlays/windowInsets';
import { setEnableAnalytics } from '@/foundation/analytics';
import { push } from '@/platform/push';
import { settings } from '@/platform/settings';
import { crash } from '@/platform/telemetry';
import { companyFormats, defaultFormats, storeCountryLabels } from '@/root/start/companyFormats';
import { keepForOffline } from '@/root/start/keepForOffline';
import { prepareApp } from '@/root/start/prepareApp';
import { StartGate } from '@/root/start/StartGate';
import { startUp } from '@/root/start/startUp';
import { useTodaySelected } from '@/store/calendar/useTodaySelected';
import { useCompanySettings } from '@/store/selectors';
import { store } from '@/store/store';
import { registerFonts } from '@/styles/registerFonts';
import { AppEntry } from './AppEntry';
import { GestureRoot } from './GestureRoot';
import { SyncStatus } from './SyncStatus';

crash.init({ endpoint: settings.crashEndpoint, environment: 'production', replayRate: 1 });
setEnableAnalytics(true);
push.setBackgroundHandler(async (message) =>
  console.info('A new FCM message arrived! (background)', message),
);
void registerFonts();

export const App = crash.wrap(() => (
  <Provider store={store}>
    <GestureRoot style={styles.fill}>
      <SafeAreaProvider>
        <WindowInsets>
          <StartGate prepare={prepareApp}>
            <RunningApp />
          </StartGate>
        </WindowInsets>
        <NoticesHost />
      </SafeAreaProvider>
    </GestureRoot>
  </Provider>
));

/** Long enough for the first screen to be drawn. */
const PRELOAD_AFTER_MS = 500;

function RunningApp() {
  useEffect(() => {
    const timer = setTimeout(() => void preloadAll(), PRELOAD_AFTER_MS);
    return () => clearTimeout(timer);
  }, []);
  // Not before: on a slow line the files of the other screens would delay those of the start.
  useEffect(keepForOffline, []);
  useEffect(() => startUp(store), []);
  useTodaySelected();
  const { online } = useInternetStatus();
  const formats = useCompanyFormats();
  return (
    <GlobalContext value={{ ...formats, isOnline: online }}>
      <SyncStatus />
      {/* A provider of its own, since the page below the strip has other insets than the window. */}
      <View style={styles.page}>
        <SafeAreaProvider>
          <AppEntry />
        </SafeAreaProvider>
      </View>
    </GlobalContext>
  );
}

function useCompanyFormats() {
  const settings = useCompanySettings();
  const [formats, setFormats] = useState(defaultFormats);
  useEffect(() => {
    setFormats((current) => companyFormats(settings, current));
    void storeCountryLabels(settings);
  }, [settings]);
  return formats;
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  // The open menu moves the page to the side. Without `overflow`, a phone's browser would widen the document for it.
  page: { flex: 1, overflow: 'hidden' },
});
