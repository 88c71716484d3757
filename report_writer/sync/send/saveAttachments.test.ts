/*
 * Follows an attachment's file, queue row and report entry through saving, renaming and deleting.
 * Online, `saveAttachments` uploads at once and leaves no row; offline, it lists the attachment
 * and queues it. The tests look at all three places, because each step must keep them in
 * agreement, and they check that addresses outside the report's own files are left alone.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { files } from '@/platform/files';
import { temporaryFile } from '@/platform/files/temporaryFile';
import { reportPhone } from '../../../tests/support/reportPhone';
import { photo } from '../../../tests/support/sampleReport';
import { addAttachment, changeAttachment } from '../../document/media/attachments';
import type { ReportAttachment } from '../../document/types';
import { setWorkMode } from '../../foundation/workMode';
import { deleteAttachment, updateAttachment } from '../../media/attachments';
import { queueAgain } from '../../media/queueAgain';
import { readUploads } from '../../media/uploadQueue';
import { saveAttachments } from './saveAttachments';

const UPLOAD = 'upload_attachments';

const phone = reportPhone();
afterEach(() => vi.restoreAllMocks());

async function attach(name = 'permit.pdf') {
  // Each call writes a new picked file, so one try can't use what another left behind.
  const url = temporaryFile('pdf');
  await files.writeText(url, 'permit');
  return saveAttachments(phone.guid, { url, name, type: 'application/pdf' }, 'Permit');
}

const first = async () => (await phone.here()).attachments?.[0] as ReportAttachment;
const queuedTitles = async () => (await readUploads()).map(({ data }) => JSON.parse(data ?? '').description);

test('online it is listed only when the service took it; else only the picked file stays, for another try', async () => {
  // The spy still copies; it records the source and target of each call for the checks below.
  const copy = vi.spyOn(files, 'copy');
  await phone.refuse(UPLOAD, 422);
  expect(await attach()).toBe(false);
  await phone.fault(UPLOAD, 'no-answer', { times: 9 });
  await expect(attach()).rejects.toThrow();
  // The flat list reads source, target, source, target. Both picked files are still there, and
  // both copies are gone.
  expect(await Promise.all(copy.mock.calls.flat().map(files.exists))).toEqual([true, false, true, false]);
  expect(await first()).toBeUndefined();

  // Clears what is left of the nine faults, which would otherwise hit the next try.
  await phone.services.control('DELETE', '/faults');
  expect(await attach()).toBe(true);
  // After a success it is the other way round: the picked file is gone and the copy stays as the
  // attachment's `newUrl`.
  expect(await files.exists(String(copy.mock.lastCall?.[0]))).toBe(false);
  expect(await files.exists(String((await first()).newUrl))).toBe(true);
  expect(await readUploads()).toEqual([]);
});

test('offline it has one row, which follows its title and goes with it, also in online mode', async () => {
  setWorkMode(false);
  await attach();
  const { id, newUrl } = await first();
  await updateAttachment(phone.guid, id, 'Roof permit');
  expect(await queuedTitles()).toEqual(['Roof permit']);

  // The row was queued offline, and deleting must still find it after the switch to online mode.
  setWorkMode(true);
  await deleteAttachment(phone.guid, id);
  expect(await queuedTitles()).toEqual([]);
  // Deleting only marks the entry, which keeps its title and stays in the list.
  expect(await first()).toMatchObject({ description: 'Roof permit', is_deleted: 1 });

  // a colleague has renamed it meanwhile
  await phone.edit(changeAttachment(id, { description: 'Permit', is_deleted: 0 }));
  // With the mark back at 0 the attachment needs its row again. That works because deleting left
  // the file in place.
  await queueAgain(phone.guid, new Set());
  expect([await queuedTitles(), await files.exists(String(newUrl))]).toEqual([['Permit'], true]);
});

test('an address from the service that names another file of the app is neither queued nor removed', async () => {
  setWorkMode(false);
  const other = `${files.documents}/secret.db`;
  await files.writeText(other, 'secret');
  // The second address starts with the report's own folder but leads out of it through `..` to the
  // same file, so comparing the start of the path would not be enough.
  for (const newUrl of [`file://${other}`, `file://${files.documents}/${phone.guid}/../secret.db`]) {
    // The address also serves as the id, by which the calls below find the entry.
    await phone.edit(addAttachment(photo(newUrl, { newUrl })));
    await updateAttachment(phone.guid, newUrl, 'Renamed');
    expect(await queuedTitles()).toEqual([]);
    await deleteAttachment(phone.guid, newUrl);
  }
  expect(await files.exists(other)).toBe(true);
  // The entry itself still takes the new title and the deletion mark; only the queue and the file
  // are left out.
  expect(await first()).toMatchObject({ description: 'Renamed', is_deleted: 1 });
});
