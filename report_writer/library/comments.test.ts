/*
 * Fills the `Comments` table once with downloaded entries and one added on the device, then checks
 * what `readLibraryPage` gives back. The tests only read, so they share these rows, and a new row
 * can change several expected lists at once.
 */
import { beforeAll, expect, it } from 'vitest';
import { inTransaction, runStatements } from '../database/db';
import { addCommentToLibrary, type LibraryQuery, readLibraryPage } from './comments';
import { storeComments } from './storeDownloads';

const downloaded = (uuid: string, tags: string[], more: object = {}) => ({
  uuid,
  title: uuid,
  tags: tags.map((name, id) => ({ tag: { id, name } })),
  ...more,
});
/**
 * Holds no options: each entry adds its own, wrapped in `values` when downloaded and bare when
 * added on the device.
 */
const dropdown = { dropdown_uuid: 'd', selected_value: null };

beforeAll(async () => {
  await inTransaction((tx) =>
    storeComments(tx, [
      downloaded('leak', ['Plumbing'], { comment_text: 'Moisture of 20% under the roof' }),
      downloaded('tiles', ['Roofing']),
      downloaded('vent', ['Attic'], {
        comment_dropdowns: [{ ...dropdown, dropdowns_values: { values: ['minor'] } }],
      }),
      downloaded('gone', ['Roof'], { deleted_at: '2026-01-01 10:00:00' }),
      downloaded('moss', ['Gutters', 'Roof']),
    ]),
  );
  await runStatements([
    addCommentToLibrary({
      uuid: 'own',
      title: 'own',
      tags: [{ id: 0, name: 'Attic', color: '' }],
      comment_dropdowns: [{ ...dropdown, dropdowns_values: ['minor'] }],
    }),
  ]);
});

// A category word matches inside a tag, so "Roof" lifts `tiles` with its tag "Roofing"; a chosen
// tag must match whole and leaves `tiles` out. "or" leaves no word to look for, so the rows come
// by `data`, descending. A typed "%" is escaped and finds only the text that holds one.
it.each<[Omit<LibraryQuery, 'page'>, string]>([
  [{ categoryName: 'Roof & Attic Ventilation' }, 'tiles vent moss own leak'],
  [{ categoryName: 'Gutters and Plumbing' }, 'leak moss tiles vent own'],
  [{ categoryName: 'or' }, 'vent tiles own moss leak'],
  [{ tags: ['Roof', 'Attic'] }, 'moss vent own'],
  [{ searchText: 'roof' }, 'leak tiles moss'],
  [{ searchText: '%' }, 'leak'],
  [{ searchText: 'o', tags: ['Roof', 'Attic'] }, 'moss own'],
])('lists %j page by page, up to its total', async (request, expected) => {
  const { total = 0, comments } = await readLibraryPage({ ...request, page: 1, limit: 2 });
  // Three pages of two have room for all five live rows. Only page 1 carries the total.
  for (const page of [2, 3])
    comments.push(...(await readLibraryPage({ ...request, page, limit: 2 })).comments);
  expect(comments.map(({ uuid }) => uuid).join(' ')).toBe(expected);
  expect(total).toBe(comments.length);
});

it('reads a downloaded entry and one added on the device in the same form', async () => {
  const { comments } = await readLibraryPage({ page: 1, tags: ['Attic'] });
  const form = {
    tags: [{ name: 'Attic' }],
    comment_dropdowns: [{ dropdowns_values: ['minor'] }],
    summaries: [],
  };
  expect(comments).toMatchObject([form, form]);
});
