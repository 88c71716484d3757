import { expect, it, vi } from 'vitest';
import { links } from '@/platform/links';
import { currentNotices } from '@/platform/notices';
import { call, email } from './ContactActions';

it('says what a contact or the device lacks instead of doing nothing', async () => {
  call.run('');
  expect(currentNotices().toast?.text).toBe('This contact has no phone number.');
  email.run(null);
  expect(currentNotices().toast?.text).toBe('This contact has no email address.');

  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(links, 'open').mockRejectedValue(new Error('There is no app for tel:'));
  call.run('512-555-0100');
  await expect.poll(() => currentNotices().toast?.text).toBe('This could not be opened on your device.');
});
