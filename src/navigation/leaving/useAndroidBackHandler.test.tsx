import { NavigationContainer, useNavigationContainerRef } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, render } from '@testing-library/react';
import { Text } from 'react-native';
import { Provider } from 'react-redux';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { LAUNCH, LAUNCH_SCREEN, NEWS } from '@/foundation/constants/routeNames';
import { testDevice } from '@/platform/device/index.node';
import { createStore } from '@/store/createStore';
import { onUser } from '@/store/slices';
import { useAndroidBackHandler } from './useAndroidBackHandler';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const onShowToast = vi.fn();
const onExit = vi.fn();
const { Navigator, Screen } = createNativeStackNavigator();

function First() {
  useAndroidBackHandler({ onShowToast, onExit });
  return <Text>First</Text>;
}
const Inner = () => (
  <Navigator>
    <Screen name={LAUNCH_SCREEN} component={First} />
  </Navigator>
);
let open = (_: string) => {};
function Root() {
  const container = useNavigationContainerRef();
  open = (route) => container.navigate(...([route] as never));
  return (
    <NavigationContainer ref={container}>
      <Navigator>
        <Screen name={LAUNCH} component={Inner} />
        <Screen name={NEWS}>{() => <Text>News</Text>}</Screen>
      </Navigator>
    </NavigationContainer>
  );
}

it('leaves the app at the second press in time, and only from the first screen', () => {
  const store = createStore();
  render(
    <Provider store={store}>
      <Root />
    </Provider>,
  );
  const press = () => {
    testDevice.pressBack();
    return [onShowToast.mock.calls.length, onExit.mock.calls.length];
  };
  expect(press()).toEqual([1, 0]);
  vi.advanceTimersByTime(3001);
  expect(press(), 'too late').toEqual([2, 0]);
  vi.advanceTimersByTime(2000);
  expect(press()).toEqual([2, 1]);
  expect(press(), 'begins anew').toEqual([3, 1]);
  vi.advanceTimersByTime(3001);

  act(() => open(NEWS));
  expect(press(), 'another screen lies on top').toEqual([3, 1]);
  act(() => open(LAUNCH));
  act(() => void store.dispatch(onUser({ id: 'u1' })));
  expect(press(), 'this is not where a signed-in user begins').toEqual([3, 1]);
});
