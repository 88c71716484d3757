/*
 * Checks which files an upload row may send. Each case writes real files, builds the request from
 * a row, and compares the addresses in its form, so that neither a main file nor a thumbnail can
 * come from outside what the report may send.
 */
import { expect, test } from 'vitest';
import { files } from '@/platform/files';
import { GUID, photo } from '../../../tests/support/sampleReport';
import { uploadRequest } from './uploadForm';

const at = (path: string) => `file://${files.documents}/${path}`;

async function sent(newUrl: string, inspection_id: string, thumbnail?: string) {
  const row = { inspection_id, data: JSON.stringify(photo('a', { newUrl, thumbnail })) };
  const { form } = await uploadRequest(row);
  // Keeps only the addresses of the file parts; the text fields are dropped.
  return form?.flatMap(([, value]) => (typeof value === 'string' ? [] : value.url));
}

// Earlier releases kept such names, and the files of an order whose details could not be read in "Others".
test.each([`${GUID}/permit #1, 50%?.pdf`, `${GUID}/a%20b.jpg`, 'Others/a.jpg'])(
  '%s is sent',
  async (path) => {
    await files.writeText(at(path), 'x');
    await files.writeText(at('thumbnails/a.jpg'), 'x');
    expect(await sent(at(path), GUID, at('thumbnails/a.jpg'))).toEqual([at(path), at('thumbnails/a.jpg')]);
  },
);

test.each([
  ['SQLite/office.db', GUID],
  ['SQLite/office.db', 'SQLite'],
  ['errorlog.txt', '.'],
  [`${GUID}/../SQLite/office.db`, GUID],
  [`${GUID}/%2e%2e%2fSQLite/office.db`, GUID],
  ['00000000-0000-4000-8000-000000000000/a.jpg', GUID],
])('%s is not sent for the report %s, nor as a thumbnail', async (path, guid) => {
  const own = at(`${GUID}/a.jpg`);
  // These files exist, so a rejection for them comes from their address and not from their
  // absence.
  for (const file of ['SQLite/office.db', 'errorlog.txt', '00000000-0000-4000-8000-000000000000/a.jpg'])
    await files.writeText(at(file), 'secret');
  await files.writeText(own, 'x');
  await expect(sent(at(path), guid)).rejects.toThrow('gone');
  // A thumbnail that may not be sent is replaced by the file itself, hence the same address twice.
  expect(await sent(own, GUID, at(path))).toEqual([own, own]);
});
