/*
 * Presses one button on each of three screens whose work then fails, and expects the failure to
 * appear as a toast. The picker and the link opener are replaced by failing ones, and the order
 * search by a single fixed order.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import type { ReactElement } from 'react';
import { expect, test, vi } from 'vitest';
import { links } from '@/platform/links';
import { currentNotices } from '@/platform/notices';
import { pickers } from '@/platform/pickers';
import { quiet } from '../../tests/support/phone';
import { showReportScreens } from '../../tests/support/reportScreen';
import { setWorkMode } from '../foundation/workMode';
import { Attachments } from './Attachments/Attachments';
import { OrderSearch } from './Import/OrderSearch';
import { Intermediary } from './Overview/Intermediary';

vi.mock('../sync/otherOrders', () => ({
  // Only page 1 has a row, so a request for a further page finds the end of the list.
  searchOrders: async (_: string, page: number) =>
    page === 1 ? [{ orderId: 7, address1: '1 Elm Street' }] : [],
}));
// Nothing has a size here, so the real list would draw no row.
vi.mock('@shopify/flash-list', () => ({
  FlashList: (list: { data?: object[]; renderItem(row: object): ReactElement }) =>
    list.data?.map((item) => <div key={JSON.stringify(item)}>{list.renderItem({ item })}</div>),
}));

// The order's button is matched by a pattern, so its name may hold more than the address.
test.each([
  ['an order without a report', { OrderSearch }, /Elm Street/, 'Report not found.'],
  ['a file that cannot be read', { Attachments }, 'Add attachment', 'Failed to pick file.'],
  ['a preview that does not open', { Intermediary }, 'Report Preview', 'The report could not be opened.'],
])('%s is announced', async (_, screens, button, text) => {
  quiet();
  vi.spyOn(pickers, 'document').mockResolvedValue({ kind: 'error', code: 'others' });
  vi.spyOn(links, 'open').mockRejectedValue(new Error('No browser'));
  await showReportScreens(screens);
  // Switched after the screen is shown, inside `act`, so that React applies the resulting updates
  // before the press.
  act(() => setWorkMode(true));
  fireEvent.click(await screen.findByRole('button', { name: button }));
  await waitFor(() => expect(currentNotices().toast?.text).toBe(text));
});
