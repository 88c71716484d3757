/*
 * Runs the comment helper against a spied service call and checks what a refused request leaves
 * behind. The helper is shown in place of a report screen, with a report that has 3 of 20
 * generations left. Three requests follow in order: a success whose text is then edited, a refusal
 * without details, and a refusal with a message and a new count. Each step builds on the state
 * left by the one before, so they cannot be reordered.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { notices } from '@/platform/notices';
import { showReportScreens } from '../../../tests/support/reportScreen';
import { SHINGLES, sampleReport } from '../../../tests/support/sampleReport';
import * as api from '../../api/apiCall';
import * as hooks from '../../store/hooks';
import { AIComment } from './AIComment';

/**
 * Both callbacks do nothing, because the test stays inside the open sheet.
 */
const Helper = () => (
  <AIComment at={SHINGLES} commentTitle="Moss" onSelectComment={() => {}} closeAI={() => {}} />
);

test('a refusal keeps the edited comment, and changes only the figures that it names', async () => {
  vi.spyOn(hooks, 'useIsOnline').mockReturnValue(true);
  const toast = vi.spyOn(notices, 'toast');
  // A spy without an answer calls through to the real function, so each click needs an answer
  // queued first.
  const ask = vi.spyOn(api, 'askService');
  await showReportScreens({ LineItem: Helper }, { report: sampleReport({ limitLeft: 3, quotaLimit: 20 }) });
  // The defaults describe a refusal. Fields in `answer` are spread last and override them, which
  // is how the first call becomes a success.
  const generate = (answer: object) => {
    ask.mockResolvedValueOnce({ status: 200, success: false, isRefusal: true, nextSince: '', ...answer });
    fireEvent.click(screen.getByRole('button', { name: /GENERATE/ }));
  };

  generate({ success: true, data: { generatedComment: 'Moss grows.', limitLeft: 2, quotaLimit: 20 } });
  const comment = await screen.findByLabelText<HTMLTextAreaElement>('Comment');
  fireEvent.change(comment, { target: { value: 'Edited' } });

  generate({});
  await waitFor(() => expect(toast).toHaveBeenLastCalledWith('AI Service Unavailable.', 'short'));
  // The button must show its name again before the next click can find it by that name.
  await screen.findByText('REGENERATE');
  // The refusal carried no figures, so the 2 and the 20 from the first answer still stand.
  screen.getByText('(2/20 left)');

  // Only `limitLeft` is named here, so 2/20 has to become 0/20 with the limit untouched.
  generate({ message: 'Used up.', limitLeft: 0 });
  await screen.findByText('(0/20 left)');
  expect(toast).toHaveBeenLastCalledWith('Used up.', 'short');
  expect(comment.value).toBe('Edited');
});
