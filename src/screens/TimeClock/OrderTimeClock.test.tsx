import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { CREATE_ORDER_SYNC_PROCESS, TABLE_ORDER } from '@/database/schema';
import { insertSync } from '@/database/tables/syncTable';
import { getUserIntId } from '@/foundation/storage/sessionGetters';
import { MUST_SYNC_FIRST } from '@/orders/outcome';
import { currentNotices, pressAlertButton } from '@/platform/notices';
import { createStore } from '@/store/createStore';
import { openPhone, type Phone } from '../../../tests/support/phone';
import { OrderTimeClock } from './OrderTimeClock';

let phone: Phone;
beforeEach(async () => {
  phone = await openPhone();
});
afterEach(() => phone.close());

const online = { isOnline: true, globalDateFormat: '', globalTimeFormat: '', globalDateTimeFormat: '' };

async function open(orderId: number, id = `order-${orderId}`) {
  render(
    <Provider store={createStore()}>
      <GlobalContext value={online}>
        <OrderTimeClock order={{ id, orderId }} />
      </GlobalContext>
    </Provider>,
  );
  fireEvent.click(screen.getByLabelText('Time Tracker'));
  await screen.findByText(/^[A-Z]+ [A-Z]+$/);
}
const press = async (label: string, then: string) => {
  await act(async () => void fireEvent.click(screen.getByText(label)));
  await screen.findByText(then);
};
const takeAlert = () => {
  const { alert } = currentNotices();
  act(() => pressAlertButton(alert!.buttons[0]!));
  return alert?.title;
};

it('writes each moment, and nothing of one that the office did not take', async () => {
  await open(57);
  screen.getByText('No entries today');
  await press('CLOCK IN', 'START BREAK');

  await phone.fault('PUT', '/timeclock', { fault: 'status', status: 500 });
  await press('START BREAK', 'START BREAK');
  expect(takeAlert()).toBe('Something went wrong');
  expect(screen.queryByText('Started Break')).toBeNull();
  await press('CLOCK OUT', 'CLOCK IN');
  screen.getByText('Clocked Out');
  expect(await phone.office('timeclock')).toEqual([
    expect.objectContaining({
      userId: await getUserIntId(),
      orderId: 57,
      checkInDate: expect.any(String),
      lunchStartDate: null,
      checkOutDate: expect.any(String),
    }),
  ]);
});

it('clocks in once, also when the answer was lost and while another order is open', async () => {
  await open(57);
  await phone.fault('POST', '/timeclock', { fault: 'lost-answer' });
  await press('CLOCK IN', 'CLOCK OUT');
  takeAlert();
  cleanup();
  await open(58);
  await press('CLOCK IN', 'CLOCK IN');
  expect(takeAlert()).toBe('Clock In not allowed as it is active for orderId 57');
  expect(await phone.office('timeclock')).toHaveLength(1);
});

it('sends nothing for an order that the office does not know yet', async () => {
  await insertSync({
    intId: 59,
    id: 'new',
    tableName: TABLE_ORDER,
    uploadable: true,
    synced: false,
    process: CREATE_ORDER_SYNC_PROCESS,
  });
  await open(59, 'new');
  screen.getByText(MUST_SYNC_FIRST);
  expect((await phone.services.requests()).filter((request) => /timeclock/.test(request))).toEqual([]);
});
