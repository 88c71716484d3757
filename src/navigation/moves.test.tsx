import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import { createDrawerNavigator } from '@react-navigation/drawer';
import {
  createNavigationContainerRef,
  NavigationContainer,
  type NavigationState,
  type ParamListBase,
  useIsFocused,
  useNavigation,
} from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, render } from '@testing-library/react';
import type { ComponentType } from 'react';
import { beforeEach, expect, it, vi } from 'vitest';
import * as names from '@/foundation/constants/routeNames';
import { dayjs } from '@/foundation/format/dates';
import { createStore } from '@/store/createStore';
import { createOtherEvent } from '@/store/orders/drafts/draftSlices';
import { setCalendar } from '@/store/slices';
import { backToMenu, inPlaceOfFlow, moveTo, type Navigation, openAnew, startAfresh } from './moves';
import { startOtherEvent } from './startNewOrder';

const { Navigator, Screen } = createNativeStackNavigator();
const Drawer = createDrawerNavigator();
const Tabs = createBottomTabNavigator();

/** The navigation of the screen in view. */
let here: Navigation;
function Page() {
  const navigation = useNavigation<Navigation>();
  const isFocused = useIsFocused();
  if (isFocused) here = navigation;
  return null;
}
const stackOf =
  (screens: string[], content: ComponentType = Page) =>
  () => (
    <Navigator>
      {screens.map((name, index) => (
        <Screen key={name} name={name} component={index === 0 ? content : Page} />
      ))}
    </Navigator>
  );
const HomeTab = stackOf([names.OVERVIEW, names.INSPECTION_DETAILS]);
const CalendarTab = stackOf([names.APPOINTMENTS_OVERVIEW, names.INSPECTION_DETAILS]);
const HomeTabs = () => (
  <Tabs.Navigator>
    <Tabs.Screen name={names.LANDING} component={HomeTab} />
    <Tabs.Screen name={names.CALENDAR} component={CalendarTab} />
  </Tabs.Navigator>
);
const SettingsPages = stackOf([names.SETTINGS, names.ACCOUNT]);
const Home = () => (
  <Drawer.Navigator drawerContent={() => null}>
    <Drawer.Screen name={names.BOTTOM_TABS} component={HomeTabs} />
    <Drawer.Screen name={names.SETTINGS} component={SettingsPages} />
  </Drawer.Navigator>
);
const Booking = stackOf([names.NEW_APPOINTMENT_OPTIONS, names.CREATE_ORDER_BOOKING_CONFIRMATION]);
const Root = () => (
  <Navigator>
    <Screen name={names.LANDING} component={Home} />
    <Screen name={names.INSPECTION_DETAILS} component={Page} />
    <Screen name={names.EDIT_RADON_PICKUP} component={Page} />
    <Screen name={names.NEW_APPOINTMENT} component={Booking} />
  </Navigator>
);

const container = createNavigationContainerRef<ParamListBase>();
/** The routes in view from the outside in, and how many lie on the home screens. */
const where = (state = container.getRootState() as NavigationState): string[] => {
  const route = state.routes[state.index]!;
  return [route.name, ...(route.state ? where(route.state as NavigationState) : [])];
};
const onTop = () => container.getRootState()?.index;
const move = (how: (navigation: Navigation) => void) => act(async () => how(here));
const to = (route: string, params?: object) => move((navigation) => moveTo(navigation, route, params));

beforeEach(() => {
  // some names stand for a page and for the first screen inside it
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  render(
    <NavigationContainer ref={container}>
      <Root />
    </NavigationContainer>,
  );
});

const home = [names.LANDING, names.BOTTOM_TABS, names.LANDING, names.OVERVIEW];
const calendar = [names.LANDING, names.BOTTOM_TABS, names.CALENDAR, names.APPOINTMENTS_OVERVIEW];

it('shows the calendar itself, from wherever the user is and whatever lay on it', async () => {
  await to(names.CALENDAR);
  await to(names.INSPECTION_DETAILS);
  expect(where()).toEqual([...calendar.slice(0, 3), names.INSPECTION_DETAILS]);
  await to(names.EDIT_RADON_PICKUP);
  expect([where(), onTop()]).toEqual([[names.EDIT_RADON_PICKUP], 1]);
  await to(names.CALENDAR);
  expect([where(), onTop()]).toEqual([calendar, 0]);
  await to(names.SETTINGS);
  expect(where()).toEqual([names.LANDING, names.SETTINGS, names.SETTINGS]);
  await to(names.CALENDAR);
  expect(where()).toEqual(calendar);
});

it('leaves a flow for the home screens as they were, and a tab for the Home tab', async () => {
  await to(names.CALENDAR);
  await to(names.EDIT_RADON_PICKUP);
  await to(names.LANDING);
  expect([where(), onTop()]).toEqual([calendar, 0]);
  await to(names.LANDING);
  expect(where()).toEqual(home);
});

it('brings a screen back that is already open, with what it is given now', async () => {
  await to(names.EDIT_RADON_PICKUP);
  await to(names.INSPECTION_DETAILS, { orderUUID: 'a' });
  await to(names.EDIT_RADON_PICKUP);
  expect(onTop()).toBe(1);
  await to(names.INSPECTION_DETAILS, { orderUUID: 'b' });
  expect([where(), onTop(), container.getCurrentRoute()?.params]).toEqual([
    [names.INSPECTION_DETAILS],
    2,
    { orderUUID: 'b' },
  ]);
});

it('begins a flow anew over an earlier run of it, once however often the button is tapped', async () => {
  await to(names.NEW_APPOINTMENT);
  await to(names.CREATE_ORDER_BOOKING_CONFIRMATION);
  await to(names.INSPECTION_DETAILS);
  const prepare = vi.fn();
  await move((navigation) => {
    openAnew(navigation, names.NEW_APPOINTMENT, prepare);
    openAnew(navigation, names.NEW_APPOINTMENT, prepare);
  });
  expect(prepare).toHaveBeenCalledOnce();
  expect([where(), onTop()]).toEqual([[names.NEW_APPOINTMENT, names.NEW_APPOINTMENT_OPTIONS], 3]);
});

it('what a confirmation opens takes the place of its flow', async () => {
  await to(names.CALENDAR);
  await to(names.NEW_APPOINTMENT);
  await to(names.CREATE_ORDER_BOOKING_CONFIRMATION);
  await move((navigation) => inPlaceOfFlow(navigation).navigate(names.INSPECTION_DETAILS, { id: 'a' }));
  expect([where(), container.getCurrentRoute()?.params]).toEqual([[names.INSPECTION_DETAILS], { id: 'a' }]);
  await move((navigation) => navigation.goBack());
  expect(where()).toEqual(calendar);
});

it('begins afresh from inside the menu’s pages, and goes back from them to the open menu', async () => {
  await to(names.CALENDAR);
  await to(names.SETTINGS);
  await move(backToMenu);
  const drawer = container.getRootState()?.routes[0]?.state as NavigationState;
  expect([where(), drawer.history?.at(-1)]).toEqual([calendar, { type: 'drawer', status: 'open' }]);
  await to(names.SETTINGS);
  await move(startAfresh);
  expect([where(), onTop()]).toEqual([home, 0]);
});

it('a new event begins on a day that is over only from the calendar, where that day is seen', async () => {
  const store = createStore();
  const past = dayjs().subtract(8, 'week').format('YYYY-MM-DD');
  // The step then proposes the day on which it opens.
  const today = undefined;
  const begin = async () => {
    await move((navigation) => store.dispatch(startOtherEvent(navigation, names.NEW_APPOINTMENT)));
    return store.getState().createOtherEvent.filledData.OTHER_EVENT_SCHEDULES.selectedDate;
  };
  store.dispatch(setCalendar({ selectedDate: dayjs(past) }));
  expect(await begin()).toBe(today);
  await to(names.CALENDAR);
  expect(await begin()).toBe(past);
  expect(await begin(), 'from the options over it').toBe(past);
  const startDateTime = `${past} 09:00:00`;
  const left = { selectedDate: past, startDateTime, endDateTime: startDateTime };
  store.dispatch(createOtherEvent({ orderStep: 'OTHER_EVENT_SCHEDULES', data: left }));
  await move(startAfresh);
  expect(await begin()).toBe(today);
});
