import { render, waitFor } from '@testing-library/react';
import type { ContextType } from 'react';
import { expect, it, vi } from 'vitest';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { getData, setData } from '@/foundation/storage/keyValueStorage';
import { rwSync } from '@/sync/refreshes';
import { useReportWriterSync } from './useReportWriterSync';

vi.mock('@react-navigation/native', () => ({ useIsFocused: () => true }));
vi.mock('@/store/selectors', () => ({ useAppDispatch: () => undefined, useLoggedInUser: () => undefined }));
vi.mock('@/sync/refreshes', () => ({ rwSync: vi.fn() }));

function OrderPage() {
  useReportWriterSync();
  return null;
}

const pageWhen = (isOnline: boolean | null) => (
  <GlobalContext value={{ isOnline } as ContextType<typeof GlobalContext>}>
    <OrderPage />
  </GlobalContext>
);

it('syncs the reports after a change of the work mode, but not before there is a connection', async () => {
  setData('RWSwitchNetwork', 'true');
  const { rerender } = render(pageWhen(null));
  rerender(pageWhen(false));
  await getData('RWSwitchNetwork');
  expect(rwSync).not.toHaveBeenCalled();
  rerender(pageWhen(true));
  await waitFor(async () => expect(await getData('RWSwitchNetwork')).toBe('false'));
  expect(rwSync).toHaveBeenCalledOnce();
});
