import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { Provider } from 'react-redux';
import { expect, it, onTestFinished } from 'vitest';
import * as names from '@/foundation/constants/routeNames';
import { createHeader, editHeader } from '@/navigation/headers/headerOptions';
import { testDevice } from '@/platform/device/index.node';
import { currentNotices, pressAlertButton } from '@/platform/notices';
import { createStore } from '@/store/createStore';
import * as drafts from '@/store/orders/drafts/draftSlices';
import { pageInput } from './pageInput';

const { Navigator, Screen } = createNativeStackNavigator();

/** A step with this header on top of a page, and every draft begun. */
function openStep(header: object) {
  const store = createStore();
  for (const begun of [drafts.createOrder, drafts.editOrder])
    store.dispatch(begun({ orderStep: 'OCCUPIED', data: { id: '1' } }));
  store.dispatch(drafts.createRadon({ orderStep: 'RADON_PICK_UP', data: { id: 'x' } as never }));
  store.dispatch(drafts.createOtherEvent({ orderStep: 'EDIT_SETTINGS', data: { isEdit: true } as never }));
  render(
    <Provider store={store}>
      <NavigationContainer
        initialState={{ index: 1, routes: [{ name: names.NEW_APPOINTMENT }, { name: names.CREATE_ORDER }] }}
      >
        <Navigator>
          <Screen name={names.NEW_APPOINTMENT}>{() => <Text>Page below</Text>}</Screen>
          <Screen name={names.CREATE_ORDER} options={header}>
            {() => <Text>Step</Text>}
          </Screen>
        </Navigator>
      </NavigationContainer>
    </Provider>,
  );
  const begun = () => {
    const { createOrder, editOrder, createRadon, createOtherEvent } = store.getState();
    const filled = {
      createOrder: createOrder.filledData.OCCUPIED,
      editOrder: editOrder.filledData.OCCUPIED,
      createRadon: createRadon.filledData.RADON_PICK_UP,
      createOtherEvent: createOtherEvent.filledData.EDIT_SETTINGS,
    };
    return Object.keys(filled).filter((name) => Object.keys(filled[name as never] ?? {}).length > 0);
  };
  return { begun, isOpen: () => screen.queryByText('Step') !== null };
}

const press = (name: string) => fireEvent.click(screen.getByRole('button', { name }));
const answer = (text: string) =>
  pressAlertButton(currentNotices().alert!.buttons.find((button) => button.text === text)!);
const event = { screenType: names.CREATE_OTHER_EVENT, redirectToScreen: names.NEW_APPOINTMENT };

it('drops a new event only after a question, and no draft of another flow', async () => {
  const { begun, isOpen } = openStep(createHeader({ ...event, processPercent: 40, hideBackButton: true }));
  expect(screen.getByRole('progressbar').getAttribute('aria-valuenow')).toBe('40');
  expect(screen.queryByRole('button', { name: 'Back' })).toBeNull();
  press('Close');
  expect(currentNotices().alert?.title).toBe('Cancel Order?');
  answer('Continue Scheduling');
  expect([isOpen(), begun()]).toEqual([
    true,
    ['createOrder', 'editOrder', 'createRadon', 'createOtherEvent'],
  ]);
  expect(testDevice.unload(), 'a browser asks, too').toBe(true);
  press('Close');
  press('Close');
  answer('Discard');
  expect(currentNotices().alert, 'a double press asks once').toBeNull();
  await screen.findByText('Page below');
  expect([isOpen(), begun()]).toEqual([false, ['editOrder', 'createRadon']]);
  expect(testDevice.unload()).toBe(false);
});

it('ends an edit at once, but asks when a change would be lost', async () => {
  const unchanged = openStep(editHeader({ screenType: names.EDIT_RADON_PICKUP }));
  press('Close');
  await screen.findByText('Page below');
  expect([unchanged.isOpen(), unchanged.begun()]).toEqual([false, ['createOtherEvent']]);
  cleanup();

  pageInput.add('step');
  onTestFinished(() => pageInput.clear());
  const first = openStep(editHeader({ screenType: names.EDIT_RADON_PICKUP }));
  press('Close');
  expect(currentNotices().alert?.title).toBe('Discard Changes?');
  answer('Discard Changes');
  await screen.findByText('Page below');
  expect([first.isOpen(), first.begun()]).toEqual([false, ['createOtherEvent']]);
});

it('returns from a later step of an edit to the summary, at once unless the step holds input', async () => {
  const { begun, isOpen } = openStep(
    editHeader({
      screenType: names.EDIT_RADON_PICKUP,
      redirectToScreen: names.NEW_APPOINTMENT,
      hideBackButton: true,
    }),
  );
  pageInput.add('step');
  onTestFinished(() => pageInput.clear());
  for (const leave of [() => press('Close'), testDevice.pressBack]) {
    act(() => void leave());
    expect(currentNotices().alert?.title).toBe('Discard Changes?');
    answer('Continue Editing');
    expect(isOpen()).toBe(true);
  }
  pageInput.clear();
  press('Close');
  await screen.findByText('Page below');
  expect([isOpen(), begun().length, currentNotices().alert]).toEqual([false, 4, null]);
});
