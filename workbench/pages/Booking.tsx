/*
 * Runs the booking steps against the app's real store, inside a small navigator. The menu page
 * prepares a draft order by dispatching its steps, then opens either the page for a new order or
 * the sheet that edits an existing one. The steps write to the drafts in the store, and the menu
 * reads them back to show duration and time. Online state is held at the top and reaches the pages
 * through the context, so the menu can switch it for all of them.
 */
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Provider } from 'react-redux';
import { ButtonGroup } from '@/components/buttons/ButtonGroup';
import { FooterButton } from '@/components/buttons/FooterButton';
import { QavButtonWithMinimumWidth } from '@/components/buttons/QavButtonWithMinimumWidth';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { SvgIcon } from '@/components/icons/SvgIcon';
import { LoadingOverlay } from '@/components/overlays/LoadingOverlay';
import { QavText } from '@/components/text/QavText';
import { updateDB } from '@/database/updateDB';
import { INSPECTION_ONLY } from '@/foundation/constants/appConstants';
import { OUTLINE } from '@/foundation/constants/componentTypes';
import * as routes from '@/foundation/constants/routeNames';
import * as steps from '@/foundation/constants/stepKeys';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { initializeFirebaseConfig } from '@/foundation/office/remoteConfig';
import { notices } from '@/platform/notices';
import { OrderStepSheet } from '@/screens/OrderSteps/OrderStepSheet';
import type { OrderStepKey } from '@/screens/OrderSteps/orderSteps';
import { BookInspectionTime } from '@/screens/OrderSteps/Time/BookInspectionTime';
import { BookingDuration } from '@/screens/OrderSteps/Time/BookingDuration';
import { createOrder, createOrderClear, editOrder, editOrderClear } from '@/store/orders/drafts/draftSlices';
import { useCreateOrder, useEditOrder, useLoaderState } from '@/store/selectors';
import { signIn } from '@/store/session/signIn';
import { store } from '@/store/store';
import { siteColors } from '@/styles/appColors';
import { pinImage } from '@/styles/pinImage';
import { Group } from '../Group';

const { Navigator, Screen } = createNativeStackNavigator();

/**
 * Runs strictly in turn: database, remote configuration, then sign-in. Each step is awaited, so if
 * one fails, the later ones do not start and no toast appears.
 */
async function logIn() {
  await updateDB();
  await initializeFirebaseConfig();
  // The outcome of the dispatch is shown as it comes, so a refused sign-in that returns a result
  // is reported in the same way as a successful one.
  const outcome = await store.dispatch(
    signIn({ ck: 'harborview', username: 'owner@example.com', password: 'password' }),
  );
  notices.toast(outcome, 'short');
}

/**
 * Clears the edit draft as well as the new one, because `Menu` prefers the edit draft for as long
 * as it is marked as an edit. The type of appointment is filled in here since the flow is entered
 * after that step.
 */
function startOrder() {
  store.dispatch(editOrderClear());
  store.dispatch(createOrderClear());
  store.dispatch(createOrder({ orderStep: steps.TYPE_OF_APPOINTMENT, data: { type: INSPECTION_ONLY.id } }));
}

/** An order of two hours, tomorrow at nine. */
function startEdit() {
  // `startOf` drops the time of day before the hour is set. Run on 3 May at 16:20, this gives 4
  // May, 09:00.
  const start = dayjs().add(1, 'day').startOf('day').hour(9);
  // `add` returns a new date and leaves `start` at nine, so the pair is 09:00 and 11:00. Both are
  // formatted, so the store receives strings and not date objects.
  const [startTime, endTime] = [start, start.add(2, 'hour')].map((at) => at.format(DATETIME_FORMAT));
  // Clearing comes first so that nothing of an earlier edit remains. The draft of a new order is
  // left as it is.
  store.dispatch(editOrderClear());
  store.dispatch(editOrder({ orderStep: steps.EDIT_SETTINGS, data: { isEdit: true } }));
  // These 120 minutes have to agree with the two hours between start and end above.
  store.dispatch(editOrder({ orderStep: steps.BOOK_INSPECTION_DURATION, data: { duration: 120 } }));
  store.dispatch(
    editOrder({
      orderStep: steps.BOOK_INSPECTION_TIME,
      data: { date: startTime, timeSlot: { startTime, endTime } },
    }),
  );
}

/**
 * The label is also the id, so "Yes" given as `defaultSelect` matches the first answer by either.
 */
const answers = ['Yes', 'No'].map((label) => ({ id: label, label, selected: false }));

/**
 * Fills the drafts, opens the steps and shows what they have stored. Navigation comes in as
 * `open`, so the menu depends only on a function that takes a route name.
 */
function Menu({ setOnline, open }: { setOnline: (online: boolean) => void; open: (route: string) => void }) {
  const created = useCreateOrder();
  const edited = useEditOrder();
  const [step, setStep] = useState<OrderStepKey>();
  const [isOpen, setOpen] = useState(false);
  // The draft is filled before the sheet opens, so the step finds its order in the store.
  // Resetting the step makes a second press go through the same sequence as the first.
  const reschedule = () => {
    startEdit();
    setStep(undefined);
    setOpen(true);
    // For the first half second the sheet is open with no step. This shows how it behaves when its
    // step arrives late, so `step` has to stay optional.
    setTimeout(() => setStep(steps.APPOINTMENT_DATE_TIME), 500);
  };
  const actions: [string, () => void][] = [
    ['Log in', () => void logIn()],
    ['Go offline', () => setOnline(false)],
    ['Go online', () => setOnline(true)],
    [
      'New order',
      () => {
        // The draft must be in the store before the page opens, as the page is given nothing but
        // its route.
        startOrder();
        open(routes.CREATE_ORDER_BOOKING_DURATION);
      },
    ],
    ['Reschedule', reschedule],
  ];
  // The edit draft is shown once "Reschedule" has marked it. "New order" clears that mark, and the
  // display goes back to the created draft.
  const order = edited.EDIT_SETTINGS?.isEdit ? edited : created;
  const { timeSlot } = order.BOOK_INSPECTION_TIME;
  return (
    <View style={styles.page}>
      <ScrollView contentContainerStyle={styles.content}>
        <View style={styles.row}>
          {actions.map(([text, onPress]) => (
            <QavButtonWithMinimumWidth key={text} type={OUTLINE} text={text} onPress={onPress} />
          ))}
        </View>
        <QavText>{`Duration: ${order.BOOK_INSPECTION_DURATION.duration ?? 'none'}`}</QavText>
        <QavText>{`Time: ${timeSlot ? dayjs(timeSlot.startTime).format(DATETIME_FORMAT) : 'none'}`}</QavText>
        <Group title="Toggle group">
          <ButtonGroup buttons={answers} defaultSelect="Yes" aria-label="Send SMS events" />
        </Group>
        <Group title="Pins">
          <View style={styles.row}>
            {[
              'blue1',
              'blue12',
              'blue25',
              'green3',
              'green20',
              'yellow4',
              'yellow18',
              'defaultProfilePic',
            ].map((key) => (
              <SvgIcon key={key} xml={pinImage(key)} />
            ))}
          </View>
        </Group>
      </ScrollView>
      <FooterButton
        label="Book"
        totalFee={-1234.5}
        offlineMessage="You are offline. The order is sent later."
        action={() => notices.toast('Booked', 'short')}
      />
      <OrderStepSheet
        isOpen={isOpen}
        step={step}
        onClose={() => setOpen(false)}
        onDone={() => {
          // The sheet does not close itself: both callbacks set `isOpen`, and this one also
          // confirms with a toast.
          setOpen(false);
          notices.toast('Saved', 'short');
        }}
      />
    </View>
  );
}

/**
 * A component of its own because the hook has to run below the `Provider`. `Booking` renders that
 * provider, so calling the hook there would be outside it.
 */
const Loader = () => <LoadingOverlay loading={useLoaderState()} />;

/** The booking steps, as pages of a new order and in the sheet that edits one. */
export function Booking() {
  // Held above the navigator so that it outlasts changes of page. The menu screen is written as a
  // function and not as `component`, which lets it receive the setter as a prop.
  const [isOnline, setOnline] = useState(true);
  return (
    <Provider store={store}>
      <GlobalContext
        value={{ isOnline, globalDateFormat: '', globalTimeFormat: '', globalDateTimeFormat: '' }}
      >
        <NavigationContainer>
          <Navigator>
            <Screen name="Booking">
              {({ navigation }) => <Menu setOnline={setOnline} open={navigation.navigate} />}
            </Screen>
            <Screen name={routes.CREATE_ORDER_BOOKING_DURATION} component={BookingDuration} />
            <Screen name={routes.CREATE_ORDER_BOOK_INSPECTION_TIME} component={BookInspectionTime} />
            <Screen name={routes.CREATE_ORDER_CLIENT_INFO}>{() => <QavText>The client</QavText>}</Screen>
          </Navigator>
        </NavigationContainer>
        <Loader />
      </GlobalContext>
    </Provider>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: siteColors.white },
  content: { gap: 16, padding: 16, paddingBottom: 120 },
  row: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12 },
});
