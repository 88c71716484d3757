import { notices } from '@/platform/notices';

const names = { phone: 'phone number', email: 'email address', address: 'address' };

export type ContactKind = keyof typeof names;

/** Says why Call, Text, Email and the like open nothing for a person. */
export const tellMissing = (kind: ContactKind): void =>
  notices.toast(`This contact has no ${names[kind]}.`, 'short');
