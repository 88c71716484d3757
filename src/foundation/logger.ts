import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { getConfigFromFirebase, IsInfoLoggingEnabled } from '@/foundation/office/remoteConfig';
import { COMPANY_KEY, USER_ID } from '@/foundation/storage/storageKeys';
import { keyValue } from '@/platform/keyValue';
import { openLogSink } from '@/platform/logSink';
import type { LogSink } from '@/platform/logSink/types';

let open: { credentials: string; sink: LogSink } | undefined;

/** The stream that all lines of the app share. Rejects while the remote settings hold no credentials. */
async function getLogger(): Promise<LogSink> {
  const accessKeyId = getConfigFromFirebase('LOGGER_ACCESS_KEY_ID');
  const secretAccessKey = getConfigFromFirebase('LOGGER_SECRET_ACCESS_KEY');
  const credentials = `${accessKeyId} ${secretAccessKey}`;
  if (open?.credentials !== credentials)
    open = {
      credentials,
      sink: openLogSink({
        group: 'qav-mobile-app',
        stream: 'general',
        region: 'us-west-2',
        accessKeyId,
        secretAccessKey,
        periodMs: 10000,
      }),
    };
  return open.sink;
}

// Straight from the port: keyValueStorage logs its own failures, and one broken read would log without end.
const stored = (key: string) =>
  keyValue.get(key).then(
    (text) => text ?? undefined,
    () => undefined,
  );

async function lineOf(prefix: string, message: unknown, tag: unknown, company?: string): Promise<string> {
  const [companyKey, userId] = await Promise.all([company ?? stored(COMPANY_KEY), stored(USER_ID)]);
  const body = tag ? `${tag} - ${message}` : `${message}`;
  return `${prefix}CK:${companyKey}::userId:${userId}::Date:${dayjs().format(DATETIME_FORMAT)} ${body}`;
}

async function send(line: string) {
  try {
    (await getLogger()).log(line);
  } catch {
    // Without credentials the line stays on the device. Callers don't wait for the result.
  }
}

/** Never rejects, and need not be awaited. `companyKey` defaults to the stored one. */
type Log = (message: unknown, tag?: unknown, companyKey?: string) => void;

/** A milestone. */
export const logInfo: Log = async (message, tag, companyKey) => {
  const line = await lineOf('##==> INFO: ', message, tag, companyKey);
  console.info(line);
  if (IsInfoLoggingEnabled() === 'true') await send(line);
};

/** A failure, by the name of the operation and ids; no names, texts, tokens or passwords. */
export const logError: Log = async (message, tag, companyKey) => {
  const line = await lineOf('##===> ERROR: ', message, tag, companyKey);
  // expected often while a calendar loads: it would flood the console
  const quiet =
    tag === 'fetchClientById' && `${message}`.includes('Error while getting clients inspection details');
  if (!quiet) console.error(line);
  await send(line);
};
