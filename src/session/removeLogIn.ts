import { credentials } from '@/platform/credentials';

const entries = ['companyKey', 'userName', 'refreshToken', 'accessToken'];
/** From before the entries were kept for each company. */
const olderEntries = ['userId', 'userIntId', 'officeId', 'isUserInspector'];

/** Takes the log-in of `saveLogIn` out of the keychain. The user record stays for the next one. */
export async function removeLogIn(companyKey: string): Promise<void> {
  for (const entry of [...entries.map((name) => `${name}-${companyKey}`), ...olderEntries])
    await credentials.remove(entry);
}
