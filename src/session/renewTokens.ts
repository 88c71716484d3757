import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { oneAtATime } from '@/foundation/oneAtATime';
import { getData } from '@/foundation/storage/keyValueStorage';
import { QAV_API_ACCESS_TOKEN_RENEW_ON, QAV_API_REFRESH_TOKEN_KEY } from '@/foundation/storage/storageKeys';
import { storeTokens } from './storedSession';
import { renewToken } from './tokenRequests';

/** "expired": the service no longer accepts the session. "broken": it has no tokens to go on with. */
export type SessionState = 'valid' | 'expired' | 'broken';

async function renewWhenDue(): Promise<SessionState> {
  const refreshToken = await getData(QAV_API_REFRESH_TOKEN_KEY);
  if (!refreshToken) return 'broken';
  const renewOn = await getData(QAV_API_ACCESS_TOKEN_RENEW_ON);
  // a date that is missing or unreadable is before nothing
  if (!dayjs(renewOn ?? '', DATETIME_FORMAT).isBefore(dayjs())) return 'valid';

  const { status, reply } = await renewToken(refreshToken);
  // somebody else may have logged in meanwhile
  if ((await getData(QAV_API_REFRESH_TOKEN_KEY)) !== refreshToken) return 'valid';
  if (status === 401) return 'expired';
  if (status !== 200) return 'valid';
  if (!reply?.access_token || !reply.refresh_token) return 'broken';
  storeTokens({ accessToken: reply.access_token, refreshToken: reply.refresh_token });
  return 'valid';
}

/** Renews the session's tokens when they are due, once however many ask at the same time. */
export const renewTokens = (): Promise<SessionState> => oneAtATime('renewTokens', renewWhenDue);
