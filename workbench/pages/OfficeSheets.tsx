/*
 * Offers buttons and a time clock for trying out sheets inside the app's store and global context.
 * Logging in prepares the database and the remote configuration before it dispatches the sign-in,
 * then shows the outcome as a toast. The online buttons change only the context value, and the
 * review button opens its sheet through a ref.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Provider } from 'react-redux';
import { QavButtonWithMinimumWidth } from '@/components/buttons/QavButtonWithMinimumWidth';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import type { SheetHandle } from '@/components/overlays/BottomSheetRBSheet';
import { updateDB } from '@/database/updateDB';
import { OUTLINE } from '@/foundation/constants/componentTypes';
import { initializeFirebaseConfig } from '@/foundation/office/remoteConfig';
import { notices } from '@/platform/notices';
import { AppFeedbackYesNo } from '@/screens/AppFeedback/AppFeedbackYesNo';
import { OrderTimeClock } from '@/screens/TimeClock/OrderTimeClock';
import { signIn } from '@/store/session/signIn';
import { store } from '@/store/store';

async function logIn() {
  // Each step is awaited, so a failure here or in the configuration ends the function before the
  // sign-in is dispatched.
  await updateDB();
  await initializeFirebaseConfig();
  const outcome = await store.dispatch(
    signIn({ ck: 'harborview', username: 'owner@example.com', password: 'password' }),
  );
  notices.toast(outcome, 'short');
}

/** The sheets that talk to the office, apart from the pages that open them. */
export function OfficeSheets() {
  // Components that read the context see this flag. The network itself is untouched, so "Go
  // offline" does not stop a request made without consulting it.
  const [isOnline, setOnline] = useState(true);
  // The sheet is mounted from the start and opened by its handle, so no state records whether it
  // is open.
  const question = useRef<SheetHandle>(null);
  // The first entry of each pair is both the button's text and its React key, so the texts must
  // stay distinct.
  const actions: [string, () => void][] = [
    ['Log in', () => void logIn()],
    ['Go offline', () => setOnline(false)],
    ['Go online', () => setOnline(true)],
    ['Ask for a review', () => question.current?.open()],
  ];
  return (
    <Provider store={store}>
      <GlobalContext
        value={{ isOnline, globalDateFormat: '', globalTimeFormat: '', globalDateTimeFormat: '' }}
      >
        <View style={styles.page}>
          {actions.map(([text, onPress]) => (
            <QavButtonWithMinimumWidth key={text} type={OUTLINE} text={text} onPress={onPress} />
          ))}
          <OrderTimeClock order={{ id: 'order', orderId: 57 }} />
        </View>
        <AppFeedbackYesNo refRBBottomSheetAppFeedback={question} />
      </GlobalContext>
    </Provider>
  );
}

const styles = StyleSheet.create({
  page: { alignItems: 'flex-start', gap: 12, padding: 16 },
});
