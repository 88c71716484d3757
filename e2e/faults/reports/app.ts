/**
 * The report writer as it runs on one phone, and what the inspector does in it. The file is loaded anew for each
 * phone and each start, so import only types from it.
 */
import { getAuthDomain, initializeFirebaseConfig } from '@/foundation/office/remoteConfig';
import { recordCompanyOfLocalCopy } from '@/foundation/storage/companyOfLocalCopy';
import { getData, setData } from '@/foundation/storage/keyValueStorage';
import * as keys from '@/foundation/storage/storageKeys';
import { lookAtOffice } from '@/orders/requests/lookAtOffice';
import { files } from '@/platform/files';
import { plainPath } from '@/platform/files/paths';
import { setNetwork } from '@/platform/network/index.node';
import { notices } from '@/platform/notices';
import { remoteSettings } from '@/platform/remoteSettings';
import type { Off } from '@/platform/types';
import type { Chance } from '../../../dev_server/src/seed/chance.ts';
import type { Change } from '../../../report_writer/document/change';
import type { Place } from '../../../report_writer/document/find';
import { isUploaded } from '../../../report_writer/document/media/items';
import type { MediaTarget } from '../../../report_writer/document/media/targets';
import { placeCopies } from '../../../report_writer/document/mediaLibrary/changes';
import { libraryOf } from '../../../report_writer/document/mediaLibrary/entries';
import { markComplete } from '../../../report_writer/document/review/publishStatus';
import { stampNow } from '../../../report_writer/document/stamps';
import type { Arrangement } from '../../../report_writer/document/templates/arrangeTemplates';
import type { ImportSwitches } from '../../../report_writer/document/templates/templateDataExtractor';
import type { InspectionTemplate, Report } from '../../../report_writer/document/types';
import { isOnlineMode, setWorkMode } from '../../../report_writer/foundation/workMode';
import { addCommentToLibrary } from '../../../report_writer/library/comments';
import { addPicked } from '../../../report_writer/media/addPicked';
import { deleteAttachment, updateAttachment } from '../../../report_writer/media/attachments';
import { arrangeWithUploads, duplicateWithUploads } from '../../../report_writer/media/copyWithUploads';
import { EditSaveFile, RevertFile } from '../../../report_writer/media/edits';
import { copyFromLibrary } from '../../../report_writer/media/libraryCopies';
import { rowOf } from '../../../report_writer/media/rowOf';
import { queueUpload } from '../../../report_writer/media/uploadQueue';
import {
  editDocument,
  onDocument,
  peekDocument,
  readDocument,
  type Statement,
} from '../../../report_writer/reports/documents';
import { queueCompletion } from '../../../report_writer/reports/outboxes';
import { saveTemplatesToRW, withOwnIdentity } from '../../../report_writer/Screens/Import/saveTemplatesToRW';
import { SubmitTemplateChanges } from '../../../report_writer/Screens/ManageTemplates/SubmitTemplateChanges';
import { CreateTemplate } from '../../../report_writer/Screens/Templates/CreateTemplate';
import {
  BulkSync,
  countUnsentReports,
  dropCompletionsWithoutOrder,
  dropReportsWithoutOrder,
  loadReportSync,
  stopReportSync,
} from '../../../report_writer/sync';
import { type LiveSync, startLiveSync } from '../../../report_writer/sync/liveSync';
import { loadReport } from '../../../report_writer/sync/pull';
import { isKnownAtService } from '../../../report_writer/sync/reportTimes';
import { saveAttachments } from '../../../report_writer/sync/send/saveAttachments';
import { SyncSelectedOrder } from '../../../report_writer/sync/send/sender';

// Loaded now: later, `import()` would give the modules of the phone that was started last.
await loadReportSync();

export { countUnsentReports, readDocument, setNetwork };

/** The files of a phone, by path. They are texts in memory: a real disk answers at its own pace. */
export type Disk = Map<string, string>;

function keepFilesOn(disk: Disk): void {
  const read = (path: string) => {
    const text = disk.get(plainPath(path));
    if (text === undefined) throw new Error(`There is no file ${path}`);
    return Buffer.from(text);
  };
  const inMemory: Partial<typeof files> = {
    exists: async (path) => disk.has(plainPath(path)),
    size: async (path) => read(path).length,
    copy: async (from, to) => void disk.set(plainPath(to), read(from).toString()),
    async remove(path) {
      const removed = plainPath(path);
      for (const file of disk.keys())
        if (file === removed || file.startsWith(`${removed}/`)) disk.delete(file);
    },
    writeText: async (path, text) => void disk.set(plainPath(path), text),
    readBase64: async (path) => read(path).toString('base64'),
    readPart: async (path, start, end) => read(path).subarray(start, end),
  };
  Object.assign(files, inMemory);
}

/** Twice, since one statement may fail. */
async function pickCompany(companyKey: string): Promise<void> {
  for (let time = 0; time < 2; time++) {
    setData(keys.COMPANY_KEY, companyKey);
    await getData(keys.COMPANY_KEY);
  }
}

/** Picks the company first: the app may have been killed on the log-in page, with another company picked. */
export async function start(online: boolean, disk: Disk, companyKey: string): Promise<void> {
  await pickCompany(companyKey);
  keepFilesOn(disk);
  setNetwork(online);
  await remoteSettings.load();
}

/** Leaves the device as the app's own log-in does, whose screens and store the office's runs play. */
export async function logIn(companyKey: string, email: string): Promise<void> {
  await initializeFirebaseConfig();
  const body = new URLSearchParams({ ck: companyKey, username: email, password: 'password' });
  const tokens = await (await fetch(`${getAuthDomain()}/authorize`, { method: 'POST', body })).json();
  setData(keys.COMPANY_KEY, companyKey);
  recordCompanyOfLocalCopy(companyKey);
  setData(keys.QAV_API_ACCESS_TOKEN_KEY, tokens.access_token);
  setData(keys.QAV_API_REFRESH_TOKEN_KEY, tokens.refresh_token);
  await getData(keys.COMPANY_KEY);
}

const isOrderGone = async (guid: string) => (await lookAtOffice('orders', guid)).is === 'gone';

/** Whether it was shown as a success. */
export const sync = (guids: string[]): Promise<boolean> =>
  BulkSync(() => {}, 'Main Office', guids).catch(async () => {
    await dropCompletionsWithoutOrder(isOrderGone);
    return false;
  });

/** What ends a sync: all orders but these have left the device. Says whether it has dropped the report of `left`. */
export async function dropReports(orders: string[], left: string): Promise<boolean> {
  const had = await readDocument(left);
  await dropReportsWithoutOrder(orders, new AbortController().signal);
  return had !== undefined && !(await readDocument(left));
}

let opened: { guid: string; live: LiveSync; off: Off } | undefined;

export const openGuid = async () => opened?.guid;

export async function leave(): Promise<void> {
  opened?.live.stop();
  opened?.off();
  opened = undefined;
}

/**
 * After the log-out the user picks another company on the log-in page, and goes back. A sync that the log-out has
 * aborted may begin meanwhile, if its code was still loading.
 */
export async function logOut(companyKey: string): Promise<void> {
  await leave();
  await stopReportSync();
  setData(keys.COMPANY_KEY, 'another');
  await BulkSync(() => {}, 'Another Office', [], AbortSignal.abort()).catch(() => {});
  await pickCompany(companyKey);
}

/** As the home screen does. Where it finds no report, the inspector starts one from `masters`. */
export async function open(guid: string, isOnline: boolean, masters: string[]): Promise<void> {
  await leave();
  setWorkMode(isOnline);
  if (!(await readDocument(guid))) {
    if (isOnline) await SyncSelectedOrder(guid);
    const found = isOnline ? await loadReport(guid) : (await isKnownAtService(guid)) ? 'failed' : 'none';
    if (found === 'none' && masters.length > 0) await CreateTemplate(guid, masters);
  }
  if (await readDocument(guid)) opened = { guid, live: startLiveSync(guid), off: onDocument(guid, () => {}) };
}

/** The header's switch, which goes online only with a connection. */
export async function switchMode(isConnected: boolean): Promise<void> {
  setWorkMode(isConnected && !isOnlineMode());
  if (opened && isOnlineMode()) void SyncSelectedOrder(opened.guid);
}

let warnings = 0;
notices.toast = (text) => {
  if (text.includes('could not be stored')) warnings += 1;
};

/**
 * Passes the version that `work` makes to `hear`, also when the app is killed before that is written. No request is
 * answered meanwhile. False when the inspector was warned that the version is not on disk.
 */
export async function watch(
  guid: string,
  work: () => Promise<unknown>,
  hear: (after: Report) => void,
): Promise<boolean> {
  const before = warnings;
  const off = onDocument(guid, (report) => report && hear(report));
  await work().finally(off);
  return warnings === before;
}

export const edit = (guid: string, change: Change) => editDocument(guid, change);

export const editAndKeepComment = (guid: string, change: Change, uuid: string, title: string) =>
  editDocument(guid, change, [addCommentToLibrary({ uuid, title, comment_text: title })]);

/** The change is made of the newest report, as a screen has it. */
async function editWithUploads(
  guid: string,
  make: (newest: () => Report) => Promise<{ insert: Change; uploads: Statement[] } | undefined>,
): Promise<void> {
  const made = await make(() => peekDocument(guid) as Report);
  if (made) await editDocument(guid, made.insert, made.uploads);
}

export const arrange = (guid: string, arrangement: Arrangement) =>
  editWithUploads(guid, (newest) => arrangeWithUploads(newest, arrangement));

export const duplicate = (guid: string, at: Place) =>
  editWithUploads(guid, (newest) => duplicateWithUploads(newest, at));

/**
 * Saves in offline mode. Online, `saveAttachments` and `saveTemplatesToRW` wait for the service, which answers
 * nothing during a save.
 */
async function offline(work: () => Promise<unknown>): Promise<void> {
  const mode = isOnlineMode();
  setWorkMode(false);
  try {
    await work();
  } finally {
    setWorkMode(mode);
  }
}

export async function attach(guid: string, name: string, title: string): Promise<void> {
  const picked = { url: await newFile(name), name, type: 'application/pdf', size: name.length };
  await offline(() => saveAttachments(guid, picked, title));
}

export const importTemplate = (
  guid: string,
  source: Report,
  template: InspectionTemplate,
  switches: ImportSwitches,
) => offline(() => saveTemplatesToRW(guid, source, [withOwnIdentity(template)], switches));

export { deleteAttachment, updateAttachment as renameAttachment };

export const addTemplate = (guid: string, master: string) => SubmitTemplateChanges(guid, [master]);

export async function complete(guid: string, sendsReport: boolean): Promise<void> {
  await editDocument(guid, markComplete(stampNow()), [queueCompletion(guid, sendsReport)]);
  if (isOnlineMode()) void SyncSelectedOrder(guid);
}

/** A file holds its own name, which stays the end of the stored file's name. */
async function newFile(name: string): Promise<string> {
  const url = `file://${files.temporary}/${name}`;
  await files.writeText(url, name);
  return url;
}

export const addPhoto = async (guid: string, target: MediaTarget, name: string) =>
  addPicked(guid, target, [{ url: await newFile(name), filetype: 'image' }]);

export const editPhoto = async (
  guid: string,
  { target, id, file }: { target: MediaTarget; id: string; file: string },
  name: string,
) => EditSaveFile({ guid, target, id }, await newFile(name), file);

export async function placeFromLibrary(guid: string, target: MediaTarget, chance: Chance): Promise<void> {
  const report = (await readDocument(guid)) as Report;
  const entries = libraryOf(report);
  const copy = entries.length > 0 && (await copyFromLibrary(guid, chance.pick(entries)));
  if (!copy) return;
  const uploads = isUploaded(copy) ? [] : [queueUpload(rowOf(report, target, copy))];
  await editDocument(guid, placeCopies(target, [copy]), uploads);
}

export const restorePhoto = (guid: string, target: MediaTarget, id: string) =>
  RevertFile({ guid, target, id });
