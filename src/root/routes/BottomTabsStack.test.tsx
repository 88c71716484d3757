import { NavigationContainer } from '@react-navigation/native';
import { fireEvent, render, screen } from '@testing-library/react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { afterEach, expect, it, vi } from 'vitest';
import { setNetwork } from '@/platform/network/index.node';
import { createStore } from '@/store/createStore';
import { openPhone, type Phone } from '../../../tests/support/phone';
import { DrawerNavigator } from './DrawerNavigator';

const metrics = {
  frame: { x: 0, y: 0, width: 390, height: 844 },
  insets: { top: 0, left: 0, right: 0, bottom: 0 },
};

let phone: Phone;
afterEach(() => phone.close());

it('asks for the next appointment at each press on Home, and offline not at all', async () => {
  phone = await openPhone();
  const asked = async () =>
    (await phone.services.requests('office')).filter((request) => request.includes('duration gt')).length;
  render(
    <Provider store={createStore()}>
      <SafeAreaProvider initialMetrics={metrics}>
        <NavigationContainer>
          <DrawerNavigator />
        </NavigationContainer>
      </SafeAreaProvider>
    </Provider>,
  );
  const press = async () => fireEvent.click(await screen.findByRole('tab', { name: /Home/ }));
  setNetwork(false);
  for (let presses = 0; presses < 3; presses += 1) await press();
  setNetwork(true);
  await new Promise((resolve) => setTimeout(resolve, 300));
  expect(await asked(), 'nothing was held').toBe(0);
  await press();
  await vi.waitFor(async () => expect(await asked()).toBe(1));
});
