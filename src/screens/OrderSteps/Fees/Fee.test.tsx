import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen, within } from '@testing-library/react';
import { Provider } from 'react-redux';
import { beforeEach, expect, it, vi } from 'vitest';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { BOTTOM_SHEET } from '@/foundation/constants/stepKeys';
import { fetchFeeList } from '@/orders/fees/getFeeSummaryV2';
import type { FeeSummaryItem } from '@/orders/fees/priceHelpers';
import { currentNotices, pressAlertButton } from '@/platform/notices';
import { SheetInput } from '@/screens/shared/sheetInput';
import { createStore } from '@/store/createStore';
import { editOrder } from '@/store/orders/drafts/draftSlices';
import { useDenyFeeVisibility } from '@/store/session/useDenyFeeVisibility';
import { Fee } from './Fee';

vi.mock('@/orders/fees/getFeeSummaryV2');
vi.mock('@/store/session/useDenyFeeVisibility');
vi.mock('@/foundation/logger');

const welcome = { id: 'welcome', name: 'Welcome', amount: '25', percentage: false, applied: false };
const stored: FeeSummaryItem[] = [
  { id: 'a', feeId: 1, name: 'Inspection', selectedAmount: 400, coupons: [welcome] },
];

beforeEach(() => {
  vi.mocked(fetchFeeList).mockReset().mockResolvedValue(stored);
  vi.mocked(useDenyFeeVisibility).mockReturnValue(0);
});

const click = (element: Element) => act(async () => void fireEvent.click(element));
const press = (text: string) => click(screen.getByText(text));
const type = (value: string) => fireEvent.change(screen.getByLabelText('Price($)'), { target: { value } });
const canUpdate = () =>
  screen.getByText('UPDATE').closest('[role=button]')?.getAttribute('aria-disabled') !== 'true';
const total = () => screen.getByText('TOTAL FEE(S)').nextSibling?.textContent;
const agree = () => act(async () => pressAlertButton(currentNotices().alert!.buttons[0]!));

async function openStep(isOnline = true) {
  const store = createStore();
  store.dispatch(editOrder({ orderStep: 'EDIT_SETTINGS', data: { isEdit: true, orderUUID: 'order' } }));
  store.dispatch(editOrder({ orderStep: 'FEES', data: { orderFees: stored } }));
  const onDone = vi.fn();
  const held = new Set<string>();
  await act(async () => {
    render(
      <Provider store={store}>
        <GlobalContext
          value={{ isOnline, globalDateFormat: '', globalTimeFormat: '', globalDateTimeFormat: '' }}
        >
          <NavigationContainer>
            <SheetInput value={held}>
              <Fee calledFrom={BOTTOM_SHEET} callbackFunction={onDone} />
            </SheetInput>
          </NavigationContainer>
        </GlobalContext>
      </Provider>,
    );
  });
  return { onDone, held, fees: () => store.getState().editOrder.filledData.FEES.orderFees };
}

it.each([
  ['offline', false, /cannot be set while offline/],
  ['after a failure', true, /could not be loaded/],
])('%s the order keeps its fees', async (_, isOnline, told) => {
  vi.mocked(fetchFeeList).mockRejectedValue(new Error('500'));
  const { onDone, fees } = await openStep(isOnline);
  screen.getByText(told);
  await press('Done');
  expect(onDone).toHaveBeenCalledOnce();
  expect(fees()).toBe(stored);
});

it('loads again when asked to; the draft changes with "Done" only, in whole cents', async () => {
  vi.mocked(fetchFeeList).mockRejectedValueOnce(new Error('500'));
  const { fees, held } = await openStep();
  await press('Try again');
  await press('Inspection');
  expect(canUpdate()).toBe(false);
  type('-');
  fireEvent.blur(screen.getByLabelText('Price($)'));
  await click(screen.getByLabelText('Welcome'));
  expect(canUpdate()).toBe(false);
  await click(within(screen.getByRole('dialog')).getAllByLabelText('Close')[0]!);
  expect(total()).toBe('$400.00');
  expect(held.size, 'the sheet closes without a question').toBe(0);

  await press('Inspection');
  type('112.345');
  type('112.345x');
  await click(screen.getByLabelText('Welcome'));
  await press('UPDATE');
  expect(total()).toBe('$87.35');
  expect(fees()).toBe(stored);
  expect(held.size).toBe(1);
  await press('Done');
  expect(fees()).toMatchObject([{ selectedAmount: 112.35, coupons: [{ applied: true }] }]);
});

it.each([
  ['450,50', '$450.50'],
  ['-1,200', '-$1,200.00'],
  ['1,200.5', '$1,200.50'],
])('the price %s, typed key by key, is %s', async (price, shown) => {
  await openStep();
  await press('Inspection');
  for (let length = 1; length <= price.length; length++) type(price.slice(0, length));
  await press('UPDATE');
  expect(total()).toBe(shown);
});

it('a removed coupon and a removed fee leave the total; the fee can be added again', async () => {
  vi.mocked(fetchFeeList).mockResolvedValue([{ ...stored[0]!, coupons: [{ ...welcome, applied: true }] }]);
  await openStep();
  await press('Applied to Inspection');
  await press('REMOVE COUPON');
  await agree();
  expect(total()).toBe('$400.00');
  await press('Inspection');
  await press('Remove Fee');
  await agree();
  expect(total()).toBe('$0.00');
  await press('Add additional fee');
  await press('Inspection');
  await press('ADD AMOUNT');
  type('-5');
  await press('ADD FEE');
  expect(total()).toBe('-$5.00');
});

it('shows nothing to a user from whom fees are hidden', async () => {
  vi.mocked(useDenyFeeVisibility).mockReturnValue(1);
  const { onDone, fees } = await openStep();
  expect(fetchFeeList).not.toHaveBeenCalled();
  expect(screen.queryByText(/\$/)).toBeNull();
  expect(onDone).toHaveBeenCalledOnce();
  expect(fees()).toBe(stored);
});
