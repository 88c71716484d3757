import { logError } from '@/foundation/logger';
import { readData, setData } from '@/foundation/storage/keyValueStorage';
import { device } from '@/platform/device';

const KEY = 'appVersionNumber';

/** Number by number: "7.0.10" is higher than "7.0.9". */
function isHigher(version: string, other: string): boolean {
  const [numbers = [], others = []] = [version, other].map((text) => text.split('.').map(Number));
  const index = numbers.findIndex((number, at) => number !== (others[at] ?? 0));
  return (numbers[index] ?? 0) > (others[index] ?? 0);
}

/** Whether this version is higher than any in which a user has logged in here. False when that can't be read. */
export async function isNewVersion(): Promise<boolean> {
  try {
    const known = await readData(KEY);
    return known === null || isHigher(device.version, known);
  } catch (error) {
    logError(`in isNewVersion: ${error}`);
    return false;
  }
}

/** Called at each log-in. A lower version never replaces a higher one: a browser may open the old one once more. */
export async function noteVersion(): Promise<void> {
  if (await isNewVersion()) setData(KEY, device.version);
}
