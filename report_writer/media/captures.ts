import { album } from '@/platform/album';
import { files } from '@/platform/files';
import { jobQueue } from '@/platform/jobQueue';
import { notices } from '@/platform/notices';
import { newUuid } from '@/platform/uuid';
import { readRows, runStatements } from '../database/db';
import { deleteStatement, insertStatement } from '../database/statements';
import { findMedia, mediaOf } from '../document/media/items';
import { holdsOne, type MediaTarget } from '../document/media/targets';
import { stampNow } from '../document/stamps';
import { logFailure } from '../foundation/errorLog';
import { editDocument, readDocument } from '../reports/documents';
import { fileNameOf, keptCapture, nextStamp, UnlinkFile } from './folders';
import { compressandSave, type FileKind, getLoggedUserId, inIntakeLane } from './intake';
import { LIBRARY, placeNew } from './placeNew';

/** A photo or video that was taken and is not in its report yet: a row of `pendingCaptures`. */
interface Capture {
  /** The id that its item gets. */
  uuid: string;
  guid: string;
  target: MediaTarget;
  file: string;
  filetype: FileKind;
  user: number | string | null;
  takenAt: string;
}

/** The captures that this run of the app is working on. */
const inWork = new Set<string>();
/** The captures whose row could not be written, by `uuid`. */
const withoutRow = new Map<string, Capture>();
const inShutterOrder = jobQueue();

const report = (error: unknown, step: string) =>
  logFailure(error, '(RW) Media index', `Media()-->${step}()`, `${step} error  ===> `);

const forget = ({ uuid }: Capture) => deleteStatement('pendingCaptures', { uuid });

/**
 * Copies the file and notes it in `pendingCaptures`: from then on the capture survives the end of the app. When one
 * of the two fails the work goes on, since the item may still get into the report.
 */
async function keep(taken: Omit<Capture, 'user'>): Promise<Capture> {
  const copy = keptCapture(`${nextStamp()}${fileNameOf(taken.file)}`);
  const [user, file] = await Promise.all([
    getLoggedUserId(),
    files.copy(taken.file, copy).then(
      () => copy,
      () => taken.file,
    ),
  ]);
  const capture = { ...taken, user, file };
  const row = { ...capture, target: JSON.stringify(capture.target) };
  await runStatements([insertStatement('pendingCaptures', row)]).catch((error) => {
    report(error, 'keep');
    withoutRow.set(capture.uuid, capture);
  });
  return capture;
}

/** True when the item is on disk, so that the capture's file may go. */
async function place(capture: Capture, target: MediaTarget): Promise<boolean> {
  const { uuid, guid, file, filetype, user, takenAt } = capture;
  const stored = await compressandSave(file, filetype, guid);
  const item = { ...stored, id: uuid, created_at: takenAt, uploaded_by: user };
  return placeNew(guid, target, [item], [forget(capture)]);
}

const sayKept = () =>
  notices.toast('This could not be saved yet. It is kept and will be tried again.', 'long');

/**
 * Takes over a file of the camera, and gives its item's id once that is in the report. It goes on when the screen
 * or the report writer closes. Never rejects: what can't be saved waits for `finishPendingCaptures`.
 */
export async function addCapture(
  guid: string,
  target: MediaTarget,
  file: string,
  filetype: FileKind,
  { toAlbum = true } = {},
): Promise<string | undefined> {
  const uuid = newUuid();
  const takenAt = stampNow();
  inWork.add(uuid);
  const inAlbum = toAlbum && album.save(file).catch((error) => report(error, 'savePictureToGallery'));
  try {
    const capture = await inShutterOrder(() => keep({ uuid, guid, target, file, filetype, takenAt }));
    if (await inIntakeLane(() => place(capture, target))) {
      withoutRow.delete(uuid);
      if (capture.file !== file) await UnlinkFile(capture.file);
      // The album may still be asking for its permission.
      void Promise.resolve(inAlbum).then(() => UnlinkFile(file));
    }
    return uuid;
  } catch (error) {
    report(error, 'compressSave');
    sayKept();
  } finally {
    inWork.delete(uuid);
  }
}

async function finish(capture: Capture): Promise<void> {
  const { uuid, guid, target, file, takenAt } = capture;
  const document = await readDocument(guid);
  if (!document) return;
  if (findMedia(document, target, uuid) ?? findMedia(document, LIBRARY, uuid)) {
    // The item is in the report, but its write had failed.
    await editDocument(guid, (same) => same, [forget(capture)]);
  } else if (await files.exists(file)) {
    const [present] = holdsOne(target) ? mediaOf(document, target) : [];
    const isOvertaken = (present?.created_at ?? present?.updated_at ?? '') > takenAt;
    if (!(await place(capture, isOvertaken ? LIBRARY : target))) return;
  } else {
    await runStatements([forget(capture)]);
  }
  withoutRow.delete(uuid);
  await UnlinkFile(file);
}

/** Places the captures of all reports that a killed app or a failure left over. Never rejects. */
export const finishPendingCaptures = (): Promise<void> =>
  inIntakeLane(async () => {
    const rows = await readRows('pendingCaptures');
    const recorded = rows.map((row) => ({ ...row, target: JSON.parse(String(row.target)) }) as Capture);
    for (const capture of [...recorded, ...withoutRow.values()]) {
      if (inWork.has(capture.uuid)) continue;
      try {
        await finish(capture);
      } catch (error) {
        report(error, 'finishPendingCaptures');
        sayKept();
      }
    }
  }).catch((error) => report(error, 'finishPendingCaptures'));
