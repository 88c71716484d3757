/*
 * Runs the attachments screen through an upload that fails once and then succeeds, with the file
 * picker and the upload replaced. The title is typed a single time, so the second call can carry
 * it only if the screen kept it. The mocked answers are used up in order, which ties them to the
 * two rounds of the loop.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { pickers } from '@/platform/pickers';
import { showReportScreens } from '../../../tests/support/reportScreen';
import { saveAttachments } from '../../sync/send/saveAttachments';
import { Attachments } from './Attachments';

vi.mock('../../sync/send/saveAttachments');

test('after a failed upload the file and its title are there for another try', async () => {
  const permit = { url: 'file:///cache/permit.pdf', name: 'permit.pdf', type: 'application/pdf' };
  vi.spyOn(pickers, 'document').mockResolvedValue({ kind: 'picked', files: [permit] });
  // False is the answer for an upload that was not taken, and it makes the hook open the sheet
  // again; true lets it stay closed.
  vi.mocked(saveAttachments).mockResolvedValueOnce(false).mockResolvedValueOnce(true);
  await showReportScreens({ Attachments });
  fireEvent.click(await screen.findByRole('button', { name: 'Add attachment' }));
  fireEvent.change(await screen.findByLabelText('File Name'), { target: { value: 'Roof permit' } });
  for (const tries of [1, 2]) {
    // Searched for anew in each round, because the sheet is taken down while an upload runs and
    // DONE is then another element.
    const done = await screen.findByRole('button', { name: 'DONE' });
    await act(async () => void fireEvent.click(done));
    await waitFor(() => expect(saveAttachments).toHaveBeenCalledTimes(tries));
  }
  // The second try sends the same picked file and the title from before the failure.
  expect(saveAttachments).toHaveBeenLastCalledWith(expect.any(String), permit, 'Roof permit');
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
});
