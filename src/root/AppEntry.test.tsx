import {
  createNavigationContainerRef,
  NavigationContainer,
  type ParamListBase,
} from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { FIND_MY_QAV } from '@/foundation/constants/routeNames';
import { analytics } from '@/platform/telemetry';
import { createStore } from '@/store/createStore';
import { onCk } from '@/store/slices';
import { freshDatabase } from '../../tests/support/freshDatabase';
import { startServices, type TestServices } from '../../tests/support/services';
import { AppEntry } from './AppEntry';
import { RouteStack } from './routes/RouteStack';
import { logInRoutes } from './routes/routes';

const metrics = {
  frame: { x: 0, y: 0, width: 390, height: 844 },
  insets: { top: 0, left: 0, right: 0, bottom: 0 },
};

let services: TestServices;
beforeEach(async () => {
  for (const level of ['info', 'error', 'warn'] as const)
    vi.spyOn(console, level).mockImplementation(() => {});
  await freshDatabase();
  services = await startServices();
});
afterEach(() => services.close());

function show(content: ReactNode) {
  const store = createStore();
  render(
    <Provider store={store}>
      <SafeAreaProvider initialMetrics={metrics}>{content}</SafeAreaProvider>
    </Provider>,
  );
  return store;
}

const findCompany = async (email: string) => {
  fireEvent.change(await screen.findByLabelText('Email'), { target: { value: email } });
  fireEvent.click(screen.getByRole('button', { name: 'Find my qav' }));
};

it('counts each change between the search for the company and the log-in', async () => {
  const views = vi.spyOn(analytics, 'screen');
  show(<AppEntry />);
  await findCompany('anna@example.com');
  fireEvent.click(await screen.findByText('Use a different email'));
  await screen.findByLabelText('Email');
  expect(views.mock.calls.map(([view]) => view.screen_name)).toEqual(['LogIn', 'LaunchScreen']);
});

it('leads from a later search for the company back to the log-in, and forgets none for a typing error', async () => {
  const container = createNavigationContainerRef<ParamListBase>();
  const store = show(
    <NavigationContainer ref={container}>
      <RouteStack routes={logInRoutes} />
    </NavigationContainer>,
  );
  act(() => {
    store.dispatch(onCk(['harborview']));
    container.navigate(FIND_MY_QAV);
  });
  await findCompany('nobody@example.com');
  await screen.findByRole('alert');
  expect(store.getState().companyKeys.available).toEqual(['harborview']);
  await findCompany('solo@example.com');
  await vi.waitFor(() => expect(container.getCurrentRoute()?.name).toBe('LogIn'));
  expect(store.getState().companyKeys.available).toEqual(['smallco']);
});
