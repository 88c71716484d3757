import { credentials } from '@/platform/credentials';
import type { OfficeUser } from './records';
import type { Tokens } from './storedSession';

/** A company's keychain entries for logging in without a password. */
interface BiometricLogIn extends Tokens {
  companyKey: string;
  userName: string;
}

/** `companyKey` is written last, so its presence means that all entries are stored (see `hasLogIn`). */
const LOG_IN_ENTRIES = ['userName', 'refreshToken', 'accessToken', 'companyKey'] as const;

const write = (entry: string, companyKey: string, secret: string) =>
  credentials.set(`${entry}-${companyKey}`, entry, secret);

async function read(entry: string, companyKey: string): Promise<string> {
  const found = await credentials.get(`${entry}-${companyKey}`);
  if (!found) throw new Error(`No ${entry} in the keychain`);
  return found.secret;
}

/** Reads only the `companyKey` entry: the tokens are read after the biometric check. */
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

/** Legacy entries, whose names lack the company key. */
const OLDER_ENTRIES = ['userId', 'userIntId', 'officeId', 'isUserInspector'];

/** Keeps the `userQAV` entry, which every log-in writes. */
export async function removeLogIn(companyKey: string): Promise<void> {
  const own = LOG_IN_ENTRIES.map((name) => `${name}-${companyKey}`).reverse();
  for (const entry of [...own, ...OLDER_ENTRIES]) await credentials.remove(entry);
}

/** Saved at every log-in, because an offline log-in can't fetch the user. */
export const saveUser = (companyKey: string, userName: string, user: OfficeUser): Promise<void> =>
  write('userQAV', companyKey, JSON.stringify({ ...user, userName }));

/** Rejects when the saved user is not the owner of the saved tokens: another user has logged in since. */
export async function readUser({ companyKey, userName }: BiometricLogIn): Promise<OfficeUser> {
  const user = JSON.parse(await read('userQAV', companyKey));
  if (user.userName !== userName) throw new Error('The keychain holds another user');
  return user;
}
