import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, it, vi } from 'vitest';
import { setObjectData } from '@/foundation/storage/keyValueStorage';
import { IS_PAC_SERVICE_ADDED } from '@/foundation/storage/storageKeys';
import { currentNotices, pressAlertButton } from '@/platform/notices';
import type { OrderStepProps } from '@/screens/OrderSteps/useOrderStep';
import { createStore } from '@/store/createStore';
import { editOrder } from '@/store/orders/drafts/draftSlices';
import { useDenyFeeVisibility } from '@/store/session/useDenyFeeVisibility';
import { AppointmentDetail } from './AppointmentDetail';

vi.mock('@/store/session/useDenyFeeVisibility');
// Each step is one button that bears its key and finishes it.
vi.mock('@/screens/OrderSteps/orderSteps', async (original) => ({
  ...(await original<object>()),
  componentOf:
    (step: string) =>
    ({ callbackFunction }: OrderStepProps) => (
      <input type="button" aria-label={step} onClick={callbackFunction} />
    ),
}));

const click = (element: Element) => act(async () => void fireEvent.click(element));
async function dismissAlert() {
  const alert = await vi.waitUntil(() => currentNotices().alert);
  pressAlertButton(alert.buttons[0]!);
  return alert.title;
}

async function openEdit(denied: number, hasSignature = false) {
  vi.mocked(useDenyFeeVisibility).mockReturnValue(denied);
  const store = createStore();
  store.dispatch(
    editOrder({ orderStep: 'EDIT_SETTINGS', data: { isEdit: true, orderUUID: 'a', hasSignature } }),
  );
  await act(async () => {
    render(
      <Provider store={store}>
        <NavigationContainer>
          <AppointmentDetail />
        </NavigationContainer>
      </Provider>,
    );
  });
}

it.each([0, 1])(
  'the fees show, and follow a step, unless they are hidden from the user (%i)',
  async (denied) => {
    await openEdit(denied);
    expect(screen.queryByText(/^TOTAL FEES/) === null).toBe(denied === 1);
    await click(screen.getByText('Foundation Type'));
    await click(screen.getByLabelText('FOUNDATION_TYPE'));
    expect(screen.queryByLabelText('FEES') === null).toBe(denied === 1);
  },
);

it('the client step is not left without a client', async () => {
  await openEdit(0);
  await click(screen.getByText('Customer'));
  await click(screen.getByLabelText('Close'));
  expect(await dismissAlert()).toBe('Please select client');
  screen.getByLabelText('CUSTOMER_INFO');
});

it('reminds to send a signed agreement again after pay at close was added', async () => {
  setObjectData(IS_PAC_SERVICE_ADDED, true);
  await openEdit(0, true);
  expect(await dismissAlert()).toBe('Re-send Inspection Agreement');
});
