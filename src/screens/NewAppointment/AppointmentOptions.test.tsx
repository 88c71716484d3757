import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { Provider } from 'react-redux';
import { expect, it, vi } from 'vitest';
import * as routes from '@/foundation/constants/routeNames';
import { setObjectData } from '@/foundation/storage/keyValueStorage';
import { CLIENT_DATA_ORIGINAL_FORMAT } from '@/foundation/storage/storageKeys';
import { createStore } from '@/store/createStore';
import { createOrder, editOrder, editRadon } from '@/store/orders/drafts/draftSlices';
import { onUserPrivileges } from '@/store/slices';
import { FoundationType } from '../OrderSteps/Types/FoundationType';
import { AppointmentOptions } from './AppointmentOptions';

const started = vi.hoisted(() => [] as string[]);
vi.mock('@/navigation/startNewOrder', () => ({
  startNewOrder: (_: unknown, route: string) => () => started.push(route),
}));

const { Navigator, Screen } = createNativeStackNavigator();

const show = (store: ReturnType<typeof createStore>, first: string, onRoutes?: (names?: string[]) => void) =>
  act(async () =>
    render(
      <Provider store={store}>
        <NavigationContainer onStateChange={(state) => onRoutes?.(state?.routes.map(({ name }) => name))}>
          <Navigator initialRouteName={first} screenOptions={{ headerShown: false }}>
            <Screen name={routes.NEW_APPOINTMENT_OPTIONS} component={AppointmentOptions} />
            <Screen name={routes.CREATE_ORDER_FOUNDATION_TYPE} component={FoundationType} />
            <Screen name={routes.CREATE_ORDER_PROPERTY_ACCESS}>{() => <Text>Access</Text>}</Screen>
          </Navigator>
        </NavigationContainer>
      </Provider>,
    ),
  );

it('a booking begins with empty drafts and whom it was begun for; a step back to the cards loses nothing', async () => {
  const store = createStore();
  const client = () => store.getState().createOrder.filledData.CUSTOMER_INFO;
  const pressInspection = () => act(async () => void fireEvent.click(screen.getByText('Inspection')));
  store.dispatch(onUserPrivileges({ CREATE_INSPECTIONS: 1 }));
  store.dispatch(editRadon({ orderStep: 'EDIT_SETTINGS', data: { isRadon: true } }));
  store.dispatch(createOrder({ orderStep: 'PROPERTY_INFO', data: { sqft: '900' } }));
  setObjectData(CLIENT_DATA_ORIGINAL_FORMAT, { id: 'ann' });

  await show(store, routes.NEW_APPOINTMENT_OPTIONS);
  await vi.waitFor(() => expect(started).toEqual([routes.CREATE_ORDER_PROPERTY_ADDRESS]));
  expect(store.getState().editRadon.filledData.EDIT_SETTINGS).toEqual({});
  expect(store.getState().createOrder.filledData.PROPERTY_INFO).toEqual({});
  await pressInspection();
  expect(client().id).toBe('ann');

  // The ancillary flow has attached an order meanwhile.
  act(() => void store.dispatch(editOrder({ orderStep: 'EDIT_SETTINGS', data: { orderUUID: 'other' } })));
  await pressInspection();
  expect(client()).toEqual({});
});

it('without foundation types their step gives way to the next one', async () => {
  const onRoutes = vi.fn();
  await show(createStore(), routes.CREATE_ORDER_FOUNDATION_TYPE, onRoutes);
  screen.getByText('Access');
  expect(onRoutes.mock.calls.flat(2)).not.toContain(routes.CREATE_ORDER_FOUNDATION_TYPE);
});
