import { randomBytes, scryptSync, timingSafeEqual } from 'node:crypto';

/** Salt and hash, both hexadecimal, with a dot between. */
export const hashPassword = (password: string, salt = randomBytes(16).toString('hex')): string =>
  `${salt}.${scryptSync(password, salt, 32).toString('hex')}`;

export const isPassword = (password: string, stored: string): boolean => {
  const [salt = '', hash = ''] = stored.split('.');
  const expected = Buffer.from(hash, 'hex');
  return expected.length === 32 && timingSafeEqual(scryptSync(password, salt, 32), expected);
};
