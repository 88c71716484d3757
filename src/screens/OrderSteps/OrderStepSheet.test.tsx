import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, it, vi } from 'vitest';
import { preloadAll } from '@/components/display/loadable';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import * as keys from '@/foundation/constants/stepKeys';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs, type Moment } from '@/foundation/format/dates';
import { createStore } from '@/store/createStore';
import { createOrder, editOrder } from '@/store/orders/drafts/draftSlices';
import { fillDraft } from '@/store/orders/drafts/fillDraft';
import { onOfficeSettings } from '@/store/slices';
import { OrderStepSheet } from './OrderStepSheet';

const offline = { isOnline: false, globalDateFormat: '', globalTimeFormat: '', globalDateTimeFormat: '' };
// found by text and label: looking for roles takes seconds in the long list of times
const press = (text: string) => act(async () => void fireEvent.click(screen.getByText(text)));
const open = (label: string) => act(async () => void fireEvent.click(screen.getByLabelText(label)));
const isDisabled = (label: string) =>
  screen.getByText(label).closest('[role=button]')?.getAttribute('aria-disabled') === 'true';

async function openSheet(store = createStore()) {
  await preloadAll();
  const onDone = vi.fn();
  await act(async () => {
    render(
      <Provider store={store}>
        <GlobalContext value={offline}>
          <NavigationContainer>
            <OrderStepSheet isOpen step={keys.APPOINTMENT_DATE_TIME} onClose={() => {}} onDone={onDone} />
          </NavigationContainer>
        </GlobalContext>
      </Provider>,
    );
  });
  return { store, onDone };
}

it('leads from a new duration to a new time; the order keeps its time until another is chosen', async () => {
  const store = createStore();
  const start = dayjs().add(1, 'day').startOf('day').hour(9);
  const text = (at: Moment) => at.format(DATETIME_FORMAT);
  const timeSlot = { startTime: text(start), endTime: text(start.add(2, 'hour')) };
  store.dispatch(editOrder({ orderStep: keys.EDIT_SETTINGS, data: { isEdit: true, orderUUID: 'order' } }));
  store.dispatch(editOrder({ orderStep: keys.BOOK_INSPECTION_DURATION, data: { duration: 120 } }));
  store.dispatch(
    editOrder({ orderStep: keys.BOOK_INSPECTION_TIME, data: { date: timeSlot.startTime, timeSlot } }),
  );
  await openSheet(store);
  const draft = () => store.getState().editOrder.filledData;

  await open('Duration, 2 Hours');
  await press('1 Hour 30 Minutes');
  expect(draft().BOOK_INSPECTION_DURATION).toEqual({ duration: 90 });
  expect(draft().EDIT_SETTINGS).toMatchObject({ orderUUID: 'order', isCurrentScreenRecordUpdated: true });
  await press('Next');
  expect(isDisabled('Done'), 'it can keep its start').toBe(false);

  const nextDay = start.add(1, 'day');
  fireEvent.keyDown(screen.getByLabelText('Day'), { key: 'ArrowRight' });
  expect(document.activeElement?.getAttribute('aria-label')).toBe(nextDay.format('dddd, MMMM D'));
  expect(draft().BOOK_INSPECTION_TIME.timeSlot).toEqual(timeSlot);
  expect(isDisabled('Done')).toBe(true);

  await open('Inspection Time, Select a timeslot...');
  await press('1:15 pm - 2:45 pm');
  expect(isDisabled('Done')).toBe(false);
  expect(text(dayjs(draft().BOOK_INSPECTION_TIME.timeSlot?.startTime))).toBe(
    `${nextDay.format('YYYY-MM-DD')} 13:15:00`,
  );
});

it('after a refusal the new time can be sent again, unless it no longer fits', async () => {
  const store = createStore();
  const start = dayjs().add(1, 'day').startOf('day').hour(9);
  const text = (at: Moment) => at.format(DATETIME_FORMAT);
  const timeSlot = { startTime: text(start), endTime: text(start.add(2, 'hour')) };
  const loaded = { isScheduled: true, start: text(start.subtract(1, 'day')) };
  store.dispatch(
    fillDraft(editOrder, {
      [keys.EDIT_SETTINGS]: { isEdit: true, orderUUID: 'order', loaded },
      [keys.BOOK_INSPECTION_DURATION]: { duration: 120 },
      [keys.BOOK_INSPECTION_TIME]: { date: timeSlot.startTime, timeSlot },
    }),
  );
  const { onDone } = await openSheet(store);
  onDone.mockResolvedValue({ success: false, message: 'The fee is too low.' });
  await press('Next');
  await press('Done');
  await screen.findByText('Applicable fees');
  await press('Done');
  screen.getByText('The fee is too low.');

  await press('Next');
  expect(isDisabled('Done')).toBe(false);
  fireEvent.keyDown(screen.getByLabelText('Day'), { key: 'ArrowRight' });
  expect(isDisabled('Done')).toBe(true);
});

it('a new order starts with the duration of the office, and ends when its last step does', async () => {
  const store = createStore();
  store.dispatch(onOfficeSettings([{ key: 'DEFAULT_DURATION', value: '180' }]));
  store.dispatch(createOrder({ orderStep: keys.TYPE_OF_APPOINTMENT, data: { type: '1' } }));
  const { onDone } = await openSheet(store);
  expect(store.getState().createOrder.filledData.BOOK_INSPECTION_DURATION).toEqual({ duration: 180 });
  screen.getByLabelText('Duration, 3 Hours (System default duration)');
  await press('Next');
  expect(isDisabled('Next')).toBe(true);

  await open('Inspection Time, Select a timeslot...');
  await press('9:00 am - 12:00 pm');
  await press('Next');
  await screen.findByText('Applicable fees');
  expect(onDone).not.toHaveBeenCalled();
  await press('Next');
  expect(onDone).toHaveBeenCalledOnce();
});

it('without a default the user has to choose a duration', async () => {
  await openSheet();
  expect(isDisabled('Next')).toBe(true);
});
