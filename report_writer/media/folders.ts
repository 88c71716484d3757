import { files } from '@/platform/files';
import { asFileName, inTodaysFolder, plainPath } from '@/platform/files/paths';
import { logFailure } from '../foundation/errorLog';

const inFolder = (folder: string, name: string) =>
  `file://${files.documents}/${asFileName(folder)}/${asFileName(name)}`;

const isUuid = (name: string) => /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i.test(name);

/** Named by the report's guid. Only a UUID names an order's folder: on phones the databases lie beside them. */
const orderFolder = (guid: string) => (isUuid(guid) ? guid : 'Others');

export const orderFile = (guid: string, name: string): string => inFolder(orderFolder(guid), name);

/** Captures wait here until they are in the report: the system may empty its own temporary folder. */
export const keptCapture = (name: string): string => inFolder('temp', name);

/** One folder serves all orders. A PNG's thumbnail stays a PNG, since it may be transparent. */
export const thumbnailFile = (name: string): string =>
  inFolder('thumbnails', /\.png$/i.test(name) ? name : `${name.replace(/\.[^.]*$/, '')}.jpg`);

export const fileNameOf = (file: string): string => plainPath(file).split('/').pop() ?? '';

/** With all its files. */
export const removeOrderFolder = async (guid: string): Promise<void> =>
  isUuid(guid) ? files.remove(`file://${files.documents}/${guid}`) : undefined;

/** The folders of these orders, and those that all orders share. Never rejects. */
export async function removeAllFolders(guids: readonly string[]): Promise<void> {
  for (const guid of guids) await removeOrderFolder(guid).catch(reportUnlink);
  for (const folder of ['thumbnails', 'temp', 'Others'])
    await UnlinkFile(`file://${files.documents}/${folder}`);
}

let lastStamp = 0;

/** Milliseconds for the front of a file's name, never the same twice. */
export function nextStamp(): number {
  lastStamp = Math.max(Date.now(), lastStamp + 1);
  return lastStamp;
}

/** For showing a file: an address that can't be looked up counts as missing. */
export const isOnDevice = async (file: string | null | undefined): Promise<boolean> =>
  Boolean(file) && files.exists(String(file)).catch(() => false);

/** Only the folders are compared: earlier releases kept characters in a file's name that `asFileName` replaces. */
function liesIn(folders: readonly string[], file: string): boolean {
  try {
    const path = inTodaysFolder(plainPath(file), files.documents);
    return folders.some((folder) => path === `${files.documents}/${folder}/${fileNameOf(file)}`);
  } catch {
    return false; // The path leads out of its folder.
  }
}

/** The address may have come from the service, and must not name any other file of the app. */
export const isInOrderFolder = async (guid: string, file: string | null | undefined): Promise<boolean> =>
  Boolean(file) && liesIn([orderFolder(guid)], String(file)) && isOnDevice(file);

/**
 * Whether the file may be sent with the order's report. It need not exist. Earlier releases could keep an order's files
 * in "Others".
 */
export const mayBeSent = (guid: string, file: string): boolean =>
  liesIn([orderFolder(guid), 'Others', 'thumbnails'], file);

const reportUnlink = (error: unknown) =>
  logFailure(error, '(RW) UnlinkFile', 'UnlinkFile()', ' err UnlinkFile  ===> ');

/** Never rejects. */
export const UnlinkFile = (file: string): Promise<void> => files.remove(file).catch(reportUnlink);
