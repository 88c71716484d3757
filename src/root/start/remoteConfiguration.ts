import { logError, logInfo } from '@/foundation/logger';
import { initializeFirebaseConfig } from '@/foundation/office/remoteConfig';
import { oneAtATime } from '@/foundation/oneAtATime';
import { remoteSettings } from '@/platform/remoteSettings';

const TIME_LIMIT_MS = 10_000;

async function fetchAndList(): Promise<void> {
  const tooLate = new Promise<never>((_, reject) => {
    setTimeout(() => reject(new Error('no answer in time')), TIME_LIMIT_MS);
  });
  try {
    await Promise.race([initializeFirebaseConfig(), tooLate]);
    logInfo('=>Firebase config initialized');
  } catch (error) {
    logError(`in fetchConfig: ${error}`);
  }
  for (const { key, source, value } of remoteSettings.all()) {
    console.info('=>Key: ', key);
    console.info('=>Source: ', source);
    console.info('=>Value: ', /key|secret|token/i.test(key) ? '(hidden)' : value);
  }
}

/** Fetches the remote settings and writes them to the console. Without an answer the last ones stay valid. */
export const fetchConfig = (): Promise<void> => oneAtATime('fetchConfig', fetchAndList);
