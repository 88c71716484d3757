/*
 * Drives the work mode prompts through a rendered page: the tests change the network, the mode and
 * the store, press buttons by their labels, and read the mode and the visible texts. The template
 * download and the order sync are mocked, so the tests see whether they were started and choose
 * how the sync ends.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { setNetwork } from '@/platform/network/index.node';
import { notices } from '@/platform/notices';
import { showReportScreens } from '../../../tests/support/reportScreen';
import { isOnlineMode, setWorkMode } from '../../foundation/workMode';
import { networkStatusCheckOnIntermediary } from '../../store/actions';
import { GetTemplatesRW } from '../../sync/downloads';
import { SyncSelectedOrder } from '../../sync/send/sender';
import { PlainColorButton } from '../buttons/buttons';
import { CustomModal } from '../modals/CustomModal';
import { Page } from '../page/Page';
import { WorkModePrompts } from './WorkModePrompts';

// Vitest hoists these calls above the imports, so the components already get the mocked modules.
vi.mock('../../sync/send/sender');
vi.mock('../../sync/downloads', () => ({ GetTemplatesRW: vi.fn() }));

/**
 * Holds a sheet next to the prompts, so that a test can have both compete for the screen.
 */
function Reportwriter() {
  const [isOpen, setOpen] = useState(false);
  return (
    <Page title="Roof">
      <PlainColorButton name="Rename" onItemClick={() => setOpen(true)} />
      <CustomModal isVisible={isOpen} title="New name" onClose={() => setOpen(false)} />
      <WorkModePrompts />
    </Page>
  );
}

const [LOST, BACK] = ['You have no internet connection', 'The internet is now available'];
const press = async (name: string) => fireEvent.click(await screen.findByLabelText(name));

beforeEach(() => {
  // Forgets the calls of earlier tests; otherwise `toHaveBeenCalledOnce` would count across tests.
  vi.clearAllMocks();
  // The first test cuts the connection, so it is restored here.
  setNetwork(true);
});

test('a lost connection waits for the open sheet, and then only "Continue" leads on', async () => {
  const alert = vi.spyOn(notices, 'alert').mockImplementation(() => {});
  await showReportScreens({ Reportwriter });
  act(() => setWorkMode(true));
  await press('Rename');
  act(() => setNetwork(false));
  expect(screen.queryByText(LOST)).toBeNull();

  await press('Close');
  await screen.findByText(LOST);
  // Escape asks to close, which in online mode needs a connection. The modal must therefore still
  // be there for "Continue".
  fireEvent.keyDown(document, { key: 'Escape' });
  await press('Continue');
  expect([isOnlineMode(), screen.queryByText(LOST)]).toEqual([false, null]);

  await press('Online mode');
  await waitFor(() => expect(alert).toHaveBeenCalledWith('Attention!', expect.any(String)));
  expect(screen.queryByText(BACK)).toBeNull();
  expect(GetTemplatesRW).not.toHaveBeenCalled();
});

test('going online is offered only on the overview, and not right after going offline by hand', async () => {
  const { store } = await showReportScreens({ Reportwriter });
  expect(screen.queryByText(BACK)).toBeNull();
  // The connection was there before, but the offer to go online waits for this flag.
  act(() => void store.dispatch(networkStatusCheckOnIntermediary(true)));
  await press('No');

  act(() => setWorkMode(true));
  await press('Online mode');
  await press('Continue');
  await waitFor(() => expect(GetTemplatesRW).toHaveBeenCalledOnce());
  // Mode and connection now differ on the overview, which would normally open the offer. It stays
  // away because the mode change alone does not run the check again.
  expect([isOnlineMode(), screen.queryByText(BACK)]).toEqual([false, null]);
});

test('a sync that throws ends the loader as failed; "Retry" brings it back at once', async () => {
  vi.spyOn(console, 'info').mockImplementation(() => {});
  const alert = vi.spyOn(notices, 'alert').mockImplementation(() => {});
  let finish = (_: boolean) => {};
  vi.mocked(SyncSelectedOrder)
    .mockRejectedValueOnce(new Error('broken'))
    .mockReturnValueOnce(
      new Promise((resolve) => {
        // The promise runs this function while the mock is set up, so `finish` is ready before the
        // second sync begins.
        finish = resolve;
      }),
    );
  await showReportScreens({ Reportwriter });
  await press('Online mode');
  await press('Yes');
  await waitFor(() => expect(alert.mock.lastCall?.[0]).toBe('Sync Failed'));
  await waitFor(() => expect(screen.queryByText(/Syncing/)).toBeNull());
  // The mode is switched before the sync starts, and a failed sync does not switch it back.
  expect(isOnlineMode()).toBe(true);

  // The alert is mocked, so the test presses its first button by hand: argument 2 is the button
  // list, and entry 0 is "Retry".
  act(() => alert.mock.lastCall?.[2]?.[0]?.onPress?.());
  await screen.findByText(/Syncing/);
  finish(true);
  await screen.findByText(/Successfully/);
  // The success text stays for 2000 ms before the loader closes, longer than the default wait.
  await waitFor(() => expect(screen.queryByText(/Successfully/)).toBeNull(), { timeout: 20_000 });
}, 30_000);
