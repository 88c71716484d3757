/*
 * Queues files through a test phone, drains them with `mediaSync`, and compares the names that
 * reached the service with the rows left behind. The order of calls matters: `drain` skips rows of
 * an unsent report, so tests that expect a live upload have the report sent first. Two of them
 * switch the work mode off while they build the queue, so that live passes start from a known
 * state. Repeated passes then show how the retry count decides what is sent.
 */
import { expect, it } from 'vitest';
import { files } from '@/platform/files';
import { reportPhone, UPLOAD } from '../../../tests/support/reportPhone';
import { photo, SHINGLES, sampleReport } from '../../../tests/support/sampleReport';
import { runStatements } from '../../database/db';
import { findControl } from '../../document/find';
import { setWorkMode } from '../../foundation/workMode';
import { queueUpload, readUploads } from '../../media/uploadQueue';
import { createDocument } from '../../reports/documents';
import { pullReport } from '../pull';
import { mediaSync } from './drain';
import { SyncSelectedOrder } from './sender';

const phone = reportPhone();
/**
 * Refused uploads are listed too, in the order asked, so a repeated name stands for a repeated
 * try.
 */
const uploaded = async () =>
  (await phone.asked(UPLOAD)).map(({ body }) => JSON.parse(String(body.img_object)).name);
/**
 * Name and retry count share one string, so one comparison covers order, leftovers and failures.
 */
const queued = async () =>
  (await readUploads()).map(({ data, retryCount }) => `${JSON.parse(data ?? '').name} ${retryCount}`);

it('sends photos, library files and attachments after their report, and the phone learns that they are online', async () => {
  const item = await phone.addPhoto('a');
  // Copies of one photo under other ids, so that each mediatype has a row of its own.
  const [attachment, file] = [
    { ...item, id: 'permit' },
    { ...item, id: 'spare', uuid: 'spare' },
  ];
  await phone.edit(
    (report) => ({ ...report, attachments: [attachment], report_media_library_files: [file] }),
    [
      queueUpload({ guid: phone.guid, item: attachment, mediatype: 'Attachment' }),
      queueUpload({ guid: phone.guid, item: file, mediatype: 'RML' }),
    ],
  );
  await SyncSelectedOrder(phone.guid);
  await mediaSync('live');
  // The pull brings the service's copy, from which the phone's report gets its online marks.
  await pullReport(phone.guid);
  const report = await phone.here();
  const online = [{ online: 'online' }];
  expect(findControl(report, SHINGLES, { type: 'Media' })?.data).toMatchObject(online);
  expect(report).toMatchObject({ attachments: online, report_media_library_files: online });
  expect(await queued()).toEqual([]);
});

it.each([
  [1, ['a.jpg', 'a.jpg', 'edit.jpg']],
  [4, ['a.jpg', 'a.jpg', 'a.jpg', 'a.jpg', 'edit.jpg']],
])(
  'lets an edit pass its original only when that is gone or has failed four times: %i failures',
  async (times, order) => {
    setWorkMode(false);
    await phone.addPhoto('a');
    await phone.addPhoto('a', 'edit.jpg');
    await SyncSelectedOrder(phone.guid);
    await phone.refuse(UPLOAD, 500, times);
    setWorkMode(true);
    // With four failures, passes 1 to 4 each send `a.jpg` and raise its count. At 4 it has no
    // tries left, so pass 4 goes on to `edit.jpg`, whose success deletes both rows. Pass 5 finds
    // nothing. With one failure, pass 2 sends both.
    for (let pass = 0; pass < 5; pass++) await mediaSync('live');
    expect([await uploaded(), await queued()]).toEqual([order, []]);
  },
);

it('goes on past a file that is gone and past a report that is unsent; only the bulk sync tries for ever', async () => {
  setWorkMode(false);
  await createDocument(sampleReport({ guid: 'unsent' }), [
    queueUpload({ guid: 'unsent', item: photo('held'), mediatype: 'cover' }),
  ]);
  const { newUrl } = await phone.addPhoto('gone');
  await phone.addPhoto('b');
  await files.remove(newUrl ?? '');
  await SyncSelectedOrder(phone.guid);
  setWorkMode(true);
  for (let pass = 0; pass < 5; pass++) await mediaSync('live');
  // The missing file is never uploaded but counts as refused, so pass 5 skips it at 4. The held
  // row stays at 0 because its report is unsent, which is checked before any try.
  expect([await uploaded(), await queued()]).toEqual([['b.jpg'], ['held.jpg 0', 'gone.jpg 4']]);

  await files.writeText(newUrl ?? '', 'found again');
  await mediaSync('bulk');
  expect(await queued()).toEqual(['held.jpg 0']);
});

it('keeps a row that was renewed during its upload', async () => {
  // The first upload stays unanswered, so the row can change while it is under way.
  const upload = phone.holdAnswer(UPLOAD);
  const item = await phone.addPhoto('a');
  await upload.arrived;
  await runStatements([
    queueUpload({ guid: phone.guid, item: { ...item, description: 'North side' }, mediatype: 'details' }),
  ]);
  // Called before the release, so this run has to wait in the lane behind the held one and then
  // finds the renewed row.
  const again = mediaSync('live');
  upload.release();
  await again;
  expect([await uploaded(), await queued()]).toEqual([['a.jpg', 'a.jpg'], []]);
});
