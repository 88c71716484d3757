import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { createRef } from 'react';
import { expect, it } from 'vitest';
import type { SheetHandle } from '@/components/overlays/BottomSheetRBSheet';
import { getObjectData } from '@/foundation/storage/keyValueStorage';
import { getUserId } from '@/foundation/storage/sessionGetters';
import { APP_FEEDBACK_ASYNC_STORAGE_NAME } from '@/foundation/storage/storageKeys';
import { currentNotices } from '@/platform/notices';
import { openPhone } from '../../../tests/support/phone';
import { AppFeedbackYesNo } from './AppFeedbackYesNo';

it('sends what a user misses to the office; a text that was not sent stays in the form', async () => {
  const phone = await openPhone();
  const question = createRef<SheetHandle>();
  render(<AppFeedbackYesNo refRBBottomSheetAppFeedback={question} />);
  const press = (text: string) => act(async () => void fireEvent.click(screen.getByText(text)));
  const criticise = async () => {
    act(() => question.current?.open());
    await press('Not so much');
    return screen.findByLabelText<HTMLTextAreaElement>('Feedback');
  };

  act(() => question.current?.open());
  await press('Yes, I like it');
  await waitFor(() => expect(screen.queryByText('Yes, I like it')).toBeNull());
  expect(await getObjectData(APP_FEEDBACK_ASYNC_STORAGE_NAME), 'without a store nothing is noted').toBeNull();

  fireEvent.change(await criticise(), { target: { value: 'More colours' } });
  expect(await getObjectData(APP_FEEDBACK_ASYNC_STORAGE_NAME)).toMatchObject({
    appStatistics: { prompted: { isPrompted: true } },
  });
  await phone.fault('POST', '/user-in-app-rating', { fault: 'status', status: 500 });
  await press('Submit');
  await expect.poll(() => currentNotices().toast?.text).toBe('Your feedback was not sent.');

  expect((await screen.findByLabelText<HTMLTextAreaElement>('Feedback')).value).toBe('More colours');
  await press('Submit');
  await screen.findByText('Thank you for submitting feedback!');
  const requests: { body: object }[] = await phone.services.control(
    'GET',
    '/requests?path=/user-in-app-rating',
  );
  expect(requests.at(-1)?.body).toEqual({
    platform: 'Android',
    appVersion: '7.0.3',
    osVersion: '1',
    reviewOnStore: false,
    userHappy: false,
    rating: 0,
    feedback: 'More colours',
    remindLater: false,
    createdBy: await getUserId(),
  });
  await phone.close();
});
