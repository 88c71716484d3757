import { files } from '@/platform/files';
import { asFileName, inTodaysFolder, plainPath } from '@/platform/files/paths';
import { logFailure } from '../foundation/errorLog';

const inFolder = (folder: string, name: string) =>
  `file://${files.documents}/${asFileName(folder)}/${asFileName(name)}`;

/** The order's folder is named by the report's guid. */
export const orderFile = (guid: string, name: string): string => inFolder(guid || 'Others', name);

/** Captures wait here until they are in the report: the system may empty its own temporary folder. */
export const keptCapture = (name: string): string => inFolder('temp', name);

/** One folder serves all orders. A PNG's thumbnail stays a PNG, since it may be transparent. */
export const thumbnailFile = (name: string): string =>
  inFolder('thumbnails', /\.png$/i.test(name) ? name : `${name.replace(/\.[^.]*$/, '')}.jpg`);

export const fileNameOf = (file: string): string => plainPath(file).split('/').pop() ?? '';

let lastStamp = 0;

/** Milliseconds for the front of a file's name, never the same twice. */
export function nextStamp(): number {
  lastStamp = Math.max(Date.now(), lastStamp + 1);
  return lastStamp;
}

/** For showing a file: an address that can't be looked up counts as missing. */
export const isOnDevice = async (file: string | null | undefined): Promise<boolean> =>
  Boolean(file) && files.exists(String(file)).catch(() => false);

/** The address may have come from the service, and must not name any other file of the app. */
export async function isInOrderFolder(guid: string, file: string | null | undefined): Promise<boolean> {
  if (!file || !(await isOnDevice(file))) return false;
  return inTodaysFolder(plainPath(file), files.documents) === plainPath(orderFile(guid, fileNameOf(file)));
}

/** Never rejects. */
export const UnlinkFile = (file: string): Promise<void> =>
  files
    .remove(file)
    .catch((error) => logFailure(error, '(RW) UnlinkFile', 'UnlinkFile()', ' err UnlinkFile  ===> '));
