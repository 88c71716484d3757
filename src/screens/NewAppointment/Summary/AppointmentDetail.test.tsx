import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, it, vi } from 'vitest';
import { currentNotices, pressAlertButton } from '@/platform/notices';
import type { OrderStepProps } from '@/screens/OrderSteps/useOrderStep';
import { createStore } from '@/store/createStore';
import { createOrder } from '@/store/orders/drafts/draftSlices';
import { AppointmentDetail } from './AppointmentDetail';

// Each step is one button that bears its key and finishes it.
vi.mock('@/screens/OrderSteps/stepScreens', () => {
  const buttonOf =
    (step: string) =>
    ({ callbackFunction }: OrderStepProps) => (
      <input type="button" aria-label={step} onClick={callbackFunction} />
    );
  const steps = ['FOUNDATION_TYPE', 'CUSTOMER_INFO', 'FEES'];
  return { stepScreens: Object.fromEntries(steps.map((step) => [step, buttonOf(step)])) };
});

const click = (element: Element) => act(async () => void fireEvent.click(element));
async function dismissAlert() {
  const alert = await vi.waitUntil(() => currentNotices().alert);
  pressAlertButton(alert.buttons[0]!);
  return alert.title;
}

async function open() {
  const store = createStore();
  await act(async () => {
    render(
      <Provider store={store}>
        <NavigationContainer>
          <AppointmentDetail />
        </NavigationContainer>
      </Provider>,
    );
  });
  return store;
}

it('the fees show, and follow a step', async () => {
  await open();
  screen.getByText(/^TOTAL FEES/);
  await click(screen.getByText('Foundation Type'));
  await click(screen.getByLabelText('FOUNDATION_TYPE'));
  screen.getByLabelText('FEES');
});

it('the client step is not left without a client', async () => {
  await open();
  await click(screen.getByText('Customer'));
  await click(screen.getByLabelText('Close'));
  expect(await dismissAlert()).toBe('Please select client');
  screen.getByLabelText('CUSTOMER_INFO');
});

it('a refused time is named until another one is chosen', async () => {
  const store = await open();
  const choose = (day: string) =>
    act(async () => {
      const timeSlot = { startTime: `${day} 09:00:00`, endTime: `${day} 10:00:00` };
      const data = { date: timeSlot.startTime, timeSlot, chosenAt: '2020-01-01 08:00:00' };
      store.dispatch(createOrder({ orderStep: 'BOOK_INSPECTION_TIME', data }));
    });
  await choose('2020-01-02');
  await click(screen.getByText('BOOK INSPECTION'));
  screen.getByText(/^The inspection time has passed/);
  await choose('2099-01-02');
  expect(screen.queryByText(/has passed/)).toBeNull();
});
