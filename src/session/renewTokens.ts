import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { logError } from '@/foundation/logger';
import { oneAtATime } from '@/foundation/oneAtATime';
import { getData, readData } from '@/foundation/storage/keyValueStorage';
import { QAV_API_ACCESS_TOKEN_RENEW_ON, QAV_API_REFRESH_TOKEN_KEY } from '@/foundation/storage/storageKeys';
import { storeTokens } from './storedSession';
import { renewToken } from './tokenRequests';

/** "expired": the renewal was refused with 401. "broken": no refresh token is stored. */
type SessionState = 'valid' | 'expired' | 'broken';

async function renewWhenDue(): Promise<SessionState> {
  const refreshToken = await readData(QAV_API_REFRESH_TOKEN_KEY);
  if (!refreshToken) return 'broken';
  const renewOn = await getData(QAV_API_ACCESS_TOKEN_RENEW_ON);
  // A missing or invalid date makes `isBefore` false: no renewal.
  if (!dayjs(renewOn ?? '', DATETIME_FORMAT).isBefore(dayjs())) return 'valid';

  const { status, reply } = await renewToken(refreshToken);
  // Another log-in has replaced the tokens during the request: discard this reply.
  if ((await getData(QAV_API_REFRESH_TOKEN_KEY)) !== refreshToken) return 'valid';
  if (status === 401) return 'expired';
  // Without both tokens it is no answer of the service, but perhaps a gateway's: the next check asks again.
  if (!reply?.access_token || !reply.refresh_token) return 'valid';
  storeTokens({ accessToken: reply.access_token, refreshToken: reply.refresh_token });
  return 'valid';
}

/** Renews the tokens when they are due. Concurrent callers share one request. After a failure the next call tries again. */
export const renewTokens = (): Promise<SessionState> =>
  oneAtATime('renewTokens', () =>
    renewWhenDue().catch((error): SessionState => {
      logError(`in renewTokens: ${error}`);
      return 'valid';
    }),
  );
