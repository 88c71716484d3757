import { logError } from '@/foundation/logger';
import {
  getFindQavApiKey,
  getFindQavDomain,
  initializeFirebaseConfig,
} from '@/foundation/office/remoteConfig';

const TIME_LIMIT_MS = 30_000;

const isConfigured = () => Boolean(getFindQavDomain() && getFindQavApiKey());

async function askForKeys(email: string): Promise<string[]> {
  // The remote configuration is missing if the first start was offline.
  if (!isConfigured()) await initializeFirebaseConfig().catch(() => undefined);
  if (!isConfigured()) throw new Error('Configuration not ready. Please try again in a moment.');

  const response = await fetch(`${getFindQavDomain()}/api/search?email=${encodeURIComponent(email)}`, {
    headers: { 'X-API-Key': getFindQavApiKey() },
    signal: AbortSignal.timeout(TIME_LIMIT_MS),
  }).catch((cause) => {
    throw new Error('Unable to connect. Please check your internet connection and try again.', { cause });
  });
  if (!response.ok) throw new Error(`API request failed with status ${response.status}`);
  return response.json();
}

/** The keys of the companies that have a user with this e-mail address. The error's message is shown to the user. */
export async function fetchCompanyKeys(email: string): Promise<string[]> {
  try {
    return await askForKeys(email);
  } catch (error) {
    logError(`fetchCompanyKeys api call error => ${(error as Error).cause ?? error}`);
    throw error;
  }
}
