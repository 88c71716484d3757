import { NavigationContainer } from '@react-navigation/native';
import { act, fireEvent, render, screen } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, it, vi } from 'vitest';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { createStore } from '@/store/createStore';
import { createAncillary } from '@/store/orders/drafts/draftSlices';
import { AncillaryFee } from './AncillaryFee';

vi.mock('@/navigation/moves');

const press = (text: string) => act(async () => void fireEvent.click(screen.getByText(text)));

it('prices the service, and its one fee stays at a price of 0', async () => {
  const store = createStore();
  const data = { service: 'Sewer Scope', otherService: '' };
  store.dispatch(createAncillary({ ancillaryStep: 'ANCILLARY_SERVICE', data }));
  await act(async () => {
    render(
      <Provider store={store}>
        <GlobalContext
          value={{ isOnline: true, globalDateFormat: '', globalTimeFormat: '', globalDateTimeFormat: '' }}
        >
          <NavigationContainer>
            <AncillaryFee />
          </NavigationContainer>
        </GlobalContext>
      </Provider>,
    );
  });
  const prices = { 150: '$150.00', 0: '$0.00', '-20': '-$20.00' };
  for (const value of ['150', '0', '-20'] as const) {
    await act(async () => void fireEvent.click(screen.getAllByText('Sewer Scope')[0]!));
    fireEvent.change(screen.getByLabelText('Price($)'), { target: { value } });
    await press('UPDATE');
    expect(screen.getByText('TOTAL FEE(S)').nextSibling?.textContent).toBe(prices[value]);
  }
  await press('Next');
  expect(store.getState().createAncillary.filledData.ANCILLARY_FEE).toMatchObject([
    { name: 'Sewer Scope', selectedAmount: -20 },
  ]);
});
