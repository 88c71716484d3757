import { files } from '@/platform/files';
import { notices } from '@/platform/notices';
import { transfer } from '@/platform/transfer';
import { type AnyMedia, isUploaded, isVideo } from '../document/media/items';
import type { Report } from '../document/types';
import { logFailure } from '../foundation/errorLog';
import { isOnDevice, orderFile, thumbnailFile } from './folders';

/** The fields of a report that tell where its files are. */
export type MediaHome = Pick<Report, 'guid' | 'bucket_url'>;

/** `status` true: `url` is a file on the device. False: it is the address to download from, or null. */
type FileResult = { status: true; url: string } | { status: false; url: string | null };

const atService = ({ bucket_url }: MediaHome, item: AnyMedia, path: string | null | undefined) =>
  isUploaded(item) && path ? `${bucket_url ?? ''}${path}` : null;

/** The service's names are not unique, and another name is another version of the item. */
const downloadOf = ({ guid }: MediaHome, item: AnyMedia) =>
  orderFile(guid, `${item.id ?? item.uuid}_${item.name ?? ''}`);

async function firstOnDevice(candidates: (string | null | undefined | false)[]): Promise<string | undefined> {
  for (const file of candidates) if (file && (await isOnDevice(file))) return file;
}

/** Looks for the item's present version on the device. Never rejects. */
export async function CheckLocalFile(home: MediaHome, item: AnyMedia): Promise<FileResult> {
  const name = item.name ?? item.id;
  const url = await firstOnDevice([
    name && orderFile(home.guid, name),
    ...(isUploaded(item) ? [downloadOf(home, item)] : [item.localUrl, item.newUrl]),
  ]);
  return url
    ? { status: true, url }
    : { status: false, url: atService(home, item, item.onlineUrl || item.online_url) };
}

/** The file on the device, fetched into the order's folder when it is not there. A failure shows a toast. */
export async function DownloadFile(
  home: MediaHome,
  item: AnyMedia,
  signal?: AbortSignal,
): Promise<FileResult> {
  const found = await CheckLocalFile(home, item);
  if (found.status) return found;
  try {
    if (!found.url) throw new Error('The file has not been uploaded yet');
    const url = downloadOf(home, item);
    await transfer.download(found.url, url, undefined, signal);
    return { status: true, url };
  } catch (error) {
    if (!signal?.aborted) {
      logFailure(error, '(RW) OpenEditor', 'DownloadFile()', ' err Download fails  ===> ');
      notices.toast('Download failed.', 'long');
    }
    return { status: false, url: null };
  }
}

const shown = (file: string) => files.displayUrl(file).catch(() => null);

/** An address from which a picture or player can load the whole file; null when neither the device nor the service has it yet. */
export async function fullUrl(home: MediaHome, item: AnyMedia): Promise<string | null> {
  const { status, url } = await CheckLocalFile(home, item);
  return status ? shown(url) : url;
}

/** The same for its thumbnail. A photo on the device stands in for a thumbnail that is missing. */
export async function thumbnailUrl(home: MediaHome, item: AnyMedia): Promise<string | null> {
  const { name } = item;
  const [isPhoto, isWaiting] = [!isVideo(item), !isUploaded(item)];
  const local = await firstOnDevice([
    name && thumbnailFile(name),
    isWaiting && item.thumbnail,
    isPhoto && name && orderFile(home.guid, name),
    isPhoto && isWaiting && item.newUrl,
  ]);
  if (local) return shown(local);
  const whole = isPhoto ? item.onlineUrl || item.online_url : undefined;
  return atService(home, item, item.thumbnail || item.thumbnail_url || whole);
}
