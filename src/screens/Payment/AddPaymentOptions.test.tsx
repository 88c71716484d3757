import { act, render, screen } from '@testing-library/react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { expect, it, onTestFinished } from 'vitest';
import { setData } from '@/foundation/storage/keyValueStorage';
import { COMPANY_CURRENCY_LABEL } from '@/foundation/storage/storageKeys';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import { logPayment } from '@/store/orders/changes/logPayment';
import { openOrderDesk } from '../../../tests/support/orderDesk';
import { AddPaymentOptions } from './AddPaymentOptions';

it('takes a payment that an earlier sheet has sent off the total due, in the company’s currency', async () => {
  const desk = await openOrderDesk();
  onTestFinished(desk.close);
  const [{ id }] = await desk.orders();
  await desk.open(id);
  const order = desk.shown() as InspectionDetail;
  await setData(COMPANY_CURRENCY_LABEL, 'R');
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

  const payment = { method: 'creditBack', amount: '10', notes: '', attempt: {} } as const;
  await act(async () => {
    const { message } = await desk.store().dispatch(logPayment(order, payment));
    expect(message).toMatch(/ R10\.00$/);
  });
  await screen.findByText(`Total Due: R${(due + 10).toFixed(2)}`, {}, patiently);
}, 60_000);
