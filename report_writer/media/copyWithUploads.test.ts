/*
 * Copies a category whose photos are in various states and checks which items the copy holds,
 * under which ids, and which upload rows are written with it.
 */
import { expect, test } from 'vitest';
import { files } from '@/platform/files';
import {
  category,
  comment,
  control,
  GUID,
  line,
  photo,
  reportOf,
  template,
} from '../../tests/support/sampleReport';
import { phoneWithReport } from '../../tests/support/storedReport';
import { findCategory } from '../document/find';
import { editDocument, readDocument } from '../reports/documents';
import { duplicateWithUploads } from './copyWithUploads';
import { readUploads } from './uploadQueue';

test('in a copy, live items whose files wait on this device get an id and an upload of their own; those of other devices are left out', async () => {
  // The waiting items share this one file, yet each must get its own id and row.
  const newUrl = `${files.documents}/${GUID}/copied.jpg`;
  // This file exists, but lies outside the order's folder, so existence alone must not get an item
  // queued.
  const database = `${files.documents}/SQLite/office.db`;
  const waiting = (id: string, more = {}) => photo(id, { newUrl, ...more });
  const media = (...data: object[]) => control('Media', { data });
  // The first two keep their ids in the copy; the last two are left out, one for its missing file,
  // the other for its place.
  const kept = [
    waiting('sent', { online: 'online' }),
    waiting('deleted', { is_deleted: 1 }),
    photo('elsewhere', { newUrl: `${files.documents}/${GUID}/missing.jpg` }),
    photo('no photo', { newUrl: database }),
  ];
  const lines = [
    line('Furnace', {
      line_input_controls: [
        media(waiting('line'), ...kept),
        control('Nameplate', { data: { image: waiting('plate') } }),
      ],
      comments: [comment('Rust', { comment_input_controls: [media(waiting('comment'))] })],
    }),
    line('Gone', { is_deleted: 1, line_input_controls: [media(waiting('gone'))] }),
  ];
  const report = await phoneWithReport(
    reportOf([
      template('Home', [category('Heating', lines, { introductory_text_media: [waiting('intro')] })]),
    ]),
  );
  for (const file of [newUrl, database]) await files.writeText(file, 'picture');

  const made = (await duplicateWithUploads(() => report, { template: 'Home', category: 'Heating' }))!;
  // Copy and rows go into one edit, as a row names the places inside the copy.
  await editDocument(GUID, made.insert, made.uploads);

  const copy = findCategory((await readDocument(GUID))!, made.at)!;
  const furnace = copy.lines![0]!;
  const rows = await readUploads(GUID);
  // The rows point to the uuids of the copy, not to those of the original category. Sorted,
  // because their order doesn't matter here.
  expect(rows.map((row) => [row.mediatype, row.category_id, row.line_id, row.comment_id]).sort()).toEqual([
    ['comment', copy.uuid, furnace.uuid, furnace.comments![0]!.uuid],
    ['details', copy.uuid, furnace.uuid, ''],
    ['introductory_text_media', copy.uuid, '', ''],
    ['nameplate', copy.uuid, furnace.uuid, ''],
  ]);
  // Gathers the ids found anywhere in the copy: four new ones, and three kept. `gone` keeps its id
  // because its line is deleted, so it isn't live.
  const ids = [...JSON.stringify(copy).matchAll(/"id":"(.*?)"/g)].map(([, id]) => id);
  expect(ids.sort()).toEqual([...rows.map((row) => row.uuid), 'sent', 'deleted', 'gone'].sort());
});
