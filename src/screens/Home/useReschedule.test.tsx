import { act, renderHook } from '@testing-library/react';
import { Provider } from 'react-redux';
import { expect, it, vi } from 'vitest';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import { noAnswer } from '@/orders/outcome';
import { createStore } from '@/store/createStore';
import { useReschedule } from './useReschedule';

vi.mock('@/store/orders/drafts/beginOrderEdit', () => ({ beginOrderEdit: () => async () => true }));
vi.mock('@/store/orders/drafts/saveOrderEdit', () => ({ saveOrderEdit: () => async () => noAnswer() }));

it('without an answer the sheet stays, and the page behind it loads again once it is closed', async () => {
  const onChanged = vi.fn();
  const { result } = renderHook(() => useReschedule({ id: 'order' } as InspectionDetail, onChanged), {
    wrapper: ({ children }) => <Provider store={createStore()}>{children}</Provider>,
  });
  await act(async () => result.current.handleReschedule());
  await act(async () => void (await result.current.sheet.onDone()));
  expect(result.current.sheet.isOpen).toBe(true);
  expect(onChanged).not.toHaveBeenCalled();
  act(() => result.current.sheet.onClose());
  expect(onChanged).toHaveBeenCalledOnce();
});
