import { act, render, screen } from '@testing-library/react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { it, onTestFinished } from 'vitest';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import { logPayment } from '@/store/orders/changes/logPayment';
import { openOrderDesk } from '../../../tests/support/orderDesk';
import { AddPaymentOptions } from './AddPaymentOptions';

it('takes a payment that an earlier sheet has sent off the total due', async () => {
  const desk = await openOrderDesk();
  onTestFinished(desk.close);
  const [{ id }] = await desk.orders();
  await desk.open(id);
  const order = desk.shown() as InspectionDetail;
  render(
    <Provider store={desk.store()}>
      <SafeAreaProvider>
        <AddPaymentOptions order={order} isOpen onClose={() => {}} onAddPayment={() => {}} />
      </SafeAreaProvider>
    </Provider>,
  );
  const patiently = { timeout: 20_000 };
  const due = Number(
    (await screen.findByText(/^Total Due/, {}, patiently)).textContent?.replace(/[^-\d.]/g, ''),
  );

  act(
    () =>
      void desk
        .store()
        .dispatch(logPayment(order, { method: 'creditBack', amount: '10', notes: '', attempt: {} })),
  );
  await screen.findByText(`Total Due: $${(due + 10).toFixed(2)}`, {}, patiently);
}, 60_000);
