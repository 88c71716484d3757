import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { Provider } from 'react-redux';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { LOG_IN } from '@/foundation/constants/routeNames';
import { biometrics } from '@/platform/biometrics';
import { links } from '@/platform/links';
import { setAnswer } from '@/platform/signIn/index.node';
import { saveLogIn } from '@/session/biometricLogIn';
import { createStore } from '@/store/createStore';
import { onCk } from '@/store/slices';
import { freshDatabase } from '../../../tests/support/freshDatabase';
import { startServices, type TestServices } from '../../../tests/support/services';
import { LogIn } from './LogIn';

let services: TestServices;
beforeEach(async () => {
  for (const level of ['info', 'error'] as const) vi.spyOn(console, level).mockImplementation(() => {});
  await freshDatabase();
  services = await startServices();
});
afterEach(async () => {
  setAnswer({ kind: 'cancelled' });
  await services.close();
});

const { Navigator, Screen } = createNativeStackNavigator();

function show(companyKeys: string[]) {
  const store = createStore();
  store.dispatch(onCk(companyKeys));
  render(
    <Provider store={store}>
      <NavigationContainer>
        <Navigator>
          <Screen name={LOG_IN} component={LogIn} />
        </Navigator>
      </NavigationContainer>
    </Provider>,
  );
  return store;
}
const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));
const type = (label: string, value: string) =>
  fireEvent.change(screen.getByLabelText(label), { target: { value } });
const complaints = () => screen.queryAllByRole('alert').map((line) => line.lastChild?.textContent);

it('asks for the company first when the user has several', () => {
  const store = show(['harborview', 'solo']);
  type('Username', 'anna@example.com');
  type('Password', 'password');
  for (const button of ['Log in', 'Sign in with Google']) {
    press(button);
    expect(complaints()).toEqual(['Invalid company key.']);
    expect(store.getState().loader.isLoading).toBe(false);
  }
});

it('opens the page for a forgotten password of the picked company only', async () => {
  const opened = vi.spyOn(links, 'sheet').mockResolvedValue(undefined as never);
  show(['harborview', 'solo']);
  fireEvent.click(screen.getByText('Forgot Password?'));
  expect(complaints()).toEqual(['Invalid company key.']);
  expect(opened).not.toHaveBeenCalled();
  fireEvent.click(screen.getByText('Select Company key'));
  press('solo');
  fireEvent.click(screen.getByText('Forgot Password?'));
  expect(opened).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('/solo/welcome/password'));
});

it('says what is missing or wrong, and forgets it field by field', async () => {
  const store = show(['harborview']);
  press('ENABLE BIOMETRIC LOGIN');
  expect(complaints()).toEqual([
    'Username is required to enable biometric.',
    'Password is required to enable biometric.',
  ]);
  press('Log in');
  expect(complaints()).toEqual(['Username is required.', 'Password is required.']);
  type('Username', ' anna@example.com ');
  expect(complaints()).toEqual(['Password is required.']);
  type('Password', 'wrong ');
  expect(complaints()).toEqual([]);

  press('Log in');
  await waitFor(() => expect(complaints()).toEqual(['Please enter valid login credentials.']));
  await services.control('POST', '/faults', { match: { path: '/authorize' }, fault: 'no-answer' });
  press('Log in');
  await waitFor(() => expect(complaints()).toEqual(['Failed to log in, please try again later.']));
  press('Sign in with Google');
  await waitFor(() =>
    expect(complaints()).toEqual(['Please use correct SSO login which is already exist in QAV.']),
  );
  expect(store.getState().loader.isLoading).toBe(false);

  setAnswer({ kind: 'ok', email: 'anna@example.com', idToken: 'proof' });
  press('Sign in with Google');
  await waitFor(() => expect(store.getState().loggedInUser.email).toBe('anna@example.com'));
});

it('says so when the fingerprint or face can’t be checked', async () => {
  await saveLogIn({
    companyKey: 'harborview',
    userName: 'anna@example.com',
    refreshToken: 'r',
    accessToken: 'a',
  });
  vi.spyOn(biometrics, 'hasHardware').mockRejectedValue(new Error('locked'));
  show(['harborview']);
  const button = await screen.findByRole('button', { name: 'BIOMETRIC LOGIN' });
  // A button gets its new `onPress` in an effect, shortly after its new text.
  await act(async () => {});
  fireEvent.click(button);
  await waitFor(() => expect(complaints()).toEqual(['Failed to log in, please try again later.']));
});
