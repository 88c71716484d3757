import { credentials } from '@/platform/credentials';
import type { OfficeUser } from './records';
import type { Tokens } from './storedSession';

/** What lies in the keychain for a company, so that its user can log in without a password. */
export interface BiometricLogIn extends Tokens {
  companyKey: string;
  userName: string;
}

/** `companyKey` comes last: it tells that the others are there. */
const LOG_IN_ENTRIES = ['userName', 'refreshToken', 'accessToken', 'companyKey'] as const;

const write = (entry: string, companyKey: string, secret: string) =>
  credentials.set(`${entry}-${companyKey}`, entry, secret);

async function read(entry: string, companyKey: string): Promise<string> {
  const found = await credentials.get(`${entry}-${companyKey}`);
  if (!found) throw new Error(`No ${entry} in the keychain`);
  return found.secret;
}

/** The secrets themselves are read only after the device has recognised the user. */
export const hasLogIn = async (companyKey: string): Promise<boolean> =>
  Boolean(await credentials.get(`companyKey-${companyKey}`));

export const readLogIn = async (companyKey: string): Promise<BiometricLogIn> => ({
  companyKey,
  userName: await read('userName', companyKey),
  refreshToken: await read('refreshToken', companyKey),
  accessToken: await read('accessToken', companyKey),
});

export async function saveLogIn(logIn: BiometricLogIn): Promise<void> {
  for (const entry of LOG_IN_ENTRIES) await write(entry, logIn.companyKey, logIn[entry]);
}

/** From before the entries were kept for each company. */
const OLDER_ENTRIES = ['userId', 'userIntId', 'officeId', 'isUserInspector'];

/** The user record stays for the next log-in. */
export async function removeLogIn(companyKey: string): Promise<void> {
  const own = LOG_IN_ENTRIES.map((name) => `${name}-${companyKey}`).reverse();
  for (const entry of [...own, ...OLDER_ENTRIES]) await credentials.remove(entry);
}

/** Kept at every log-in, so that one without a connection knows the user. */
export const saveUser = (companyKey: string, userName: string, user: OfficeUser): Promise<void> =>
  write('userQAV', companyKey, JSON.stringify({ ...user, userName }));

/** Somebody else may have logged in since the keychain got the user's tokens. */
export async function readUser({ companyKey, userName }: BiometricLogIn): Promise<OfficeUser> {
  const user = JSON.parse(await read('userQAV', companyKey));
  if (user.userName !== userName) throw new Error('The keychain holds another user');
  return user;
}
