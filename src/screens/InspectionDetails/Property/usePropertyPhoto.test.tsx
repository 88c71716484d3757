import { renderHook, waitFor } from '@testing-library/react';
import type { ContextType, ReactNode } from 'react';
import { expect, it, vi } from 'vitest';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { fetchInspectionPropertyImage } from '@/orders/requests/propertyPhoto';
import { usePropertyPhoto } from './usePropertyPhoto';

vi.mock('@/orders/requests/propertyPhoto');

const online = { isOnline: true } as ContextType<typeof GlobalContext>;
const wrapper = ({ children }: { children: ReactNode }) => (
  <GlobalContext value={online}>{children}</GlobalContext>
);

it('keeps the known photo after a failed request, not after the answer that there is none', async () => {
  const fetchPhoto = vi.mocked(fetchInspectionPropertyImage);
  const open = () => renderHook(() => usePropertyPhoto({ id: 'order', orderId: 7 }), { wrapper }).result;
  fetchPhoto
    .mockResolvedValueOnce('https://office/photo')
    .mockResolvedValueOnce(undefined)
    .mockResolvedValue('');
  const first = open();
  await waitFor(() => expect(first.current).toBe('https://office/photo'));
  const second = open();
  await fetchPhoto.mock.results[1]?.value;
  expect(second.current).toBe('https://office/photo');
  await waitFor(() => expect(open().current).toBe(''));
});
