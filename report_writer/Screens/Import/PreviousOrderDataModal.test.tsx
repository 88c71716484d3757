/*
 * Holds the save open with a promise that the test settles itself, so that the sheet stays busy
 * for as long as the checks need. It first tries the ways out during the import, then takes the
 * order from the store, opens a second sheet and lets the save fail. The failure must unlock that
 * second sheet, although the first one began the save.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { testDevice } from '@/platform/device/index.node';
import { notices } from '@/platform/notices';
import { showReportScreens } from '../../../tests/support/reportScreen';
import { sampleReport } from '../../../tests/support/sampleReport';
import { setPreviousOrder } from '../../store/actions';
import { PreviousOrderDataModal } from './PreviousOrderDataModal';
import { saveTemplatesToRW } from './saveTemplatesToRW';

vi.mock('./saveTemplatesToRW', async (original) => ({ ...(await original()), saveTemplatesToRW: vi.fn() }));

test('nothing closes the sheet while the import runs; a failure frees it', async () => {
  const { promise, reject } = Promise.withResolvers<void>();
  // The mock answers a single call with this promise, so the second add below has to join the
  // import already running.
  vi.mocked(saveTemplatesToRW).mockReturnValueOnce(promise);
  const alert = vi.spyOn(notices, 'alert').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { store } = await showReportScreens({ CategoryList: PreviousOrderDataModal });
  // Returns once the waiting text is shown, so what follows an add runs in the middle of the
  // import.
  const add = async () => {
    act(() => void store.dispatch(setPreviousOrder(sampleReport({ guid: 'earlier' }))));
    fireEvent.click(await screen.findByRole('checkbox', { name: /^Home/ }));
    fireEvent.click(screen.getByRole('button', { name: 'Add' }));
    await screen.findByText(/^Adding the templates/);
  };
  await add();

  fireEvent.click(screen.getByRole('button', { name: 'Close' }));
  fireEvent.click(screen.getByTestId('backdrop'));
  testDevice.pressBack();
  // The one dialog is still there, and true from unload() shows that the sheet's listener still
  // holds the page.
  expect([screen.getAllByRole('dialog').length, testDevice.unload()]).toEqual([1, true]);

  // As after a step back that the browser did not let us stop.
  act(() => void store.dispatch(setPreviousOrder(undefined)));
  await add();
  reject(new Error('Not today.'));
  await waitFor(() => expect(alert).toHaveBeenCalled());
  await waitFor(() => expect(screen.queryByText(/^Adding the templates/)).toBeNull());
  expect(testDevice.unload()).toBe(false);
  testDevice.pressBack();
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
});
