import { act, renderHook } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, it, vi } from 'vitest';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import { noAnswer } from '@/orders/outcome';
import { createStore } from '@/store/createStore';
import { useReschedule } from './useReschedule';

vi.mock('@/store/orders/drafts/beginOrderEdit', () => ({ beginOrderEdit: () => async () => true }));
vi.mock('@/store/orders/drafts/saveOrderEdit', () => ({ saveOrderEdit: () => async () => noAnswer() }));

it('without an answer the sheet stays until it is closed', async () => {
  const { result } = renderHook(() => useReschedule({ id: 'order' } as InspectionDetail), {
    wrapper: ({ children }) => <Provider store={createStore()}>{children}</Provider>,
  });
  await act(async () => result.current.handleReschedule());
  await act(async () => void (await result.current.sheet.onDone()));
  expect(result.current).toMatchObject({ isRescheduling: true, sheet: { isOpen: true } });
  act(() => result.current.sheet.onClose());
  expect(result.current).toMatchObject({ isRescheduling: false, sheet: { isOpen: false } });
});
