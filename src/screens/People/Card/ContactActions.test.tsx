import { expect, it } from 'vitest';
import { currentNotices } from '@/platform/notices';
import { call, email } from './ContactActions';

it('says what a contact lacks instead of doing nothing', () => {
  call.run('');
  expect(currentNotices().toast?.text).toBe('This contact has no phone number.');
  email.run(null);
  expect(currentNotices().toast?.text).toBe('This contact has no email address.');
});
