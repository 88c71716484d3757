/*
 * Runs the report store against a working SQLite database and checks what survives simultaneous
 * edits, failed writes, damaged rows and reports leaving memory. The tests act mostly through
 * `editDocument`, `createDocument` and `createRWData`, then compare the row on disk, the upload
 * queue and what memory returns. `forgetDocuments` empties memory, so a read after it shows what
 * the disk holds. A test that breaks the disk has to mend it before it expects queue rows to be
 * stored again.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { notices } from '@/platform/notices';
import { quiet } from '../../tests/support/phone';
import {
  category,
  GUID,
  GUTTERS,
  largeReport,
  line,
  photo,
  SHINGLES,
  sampleReport,
} from '../../tests/support/sampleReport';
import { phoneWithReport, reportOnDisk } from '../../tests/support/storedReport';
import { OpenDb, readRows, runStatements } from '../database/db';
import { insertStatement, updateStatement } from '../database/statements';
import { changeLine } from '../document/change';
import { findLine, type Place } from '../document/find';
import type { MasterTemplate, Report } from '../document/types';
import { queueUpload, readUploads, unqueueUpload } from '../media/uploadQueue';
import { createRWData } from './createRWData';
import { createDocument, editDocument, NotStoredError, onDocument, readDocument } from './documents';
import { forgetDocuments } from './heldReports';
import { countUnwritten, markSent, readUnsent } from './unsent';

const rename = (at: Place, prompt: string) => changeLine(at, (old) => ({ ...old, prompt }));
const upload = (id: string, name?: string) =>
  queueUpload({ guid: GUID, item: photo(id, name ? { name } : {}), mediatype: 'details' });
/**
 * Read from the row on disk, because memory is ahead of it while a write runs or after one has
 * failed.
 */
const storedName = async (at: Place) => findLine((await reportOnDisk(GUID)).report, at)?.prompt;

/** The disk refuses every new queue row, which is the second statement of its transaction. */
async function breakDisk() {
  await runStatements([
    {
      sql: "CREATE TEMP TRIGGER full BEFORE INSERT ON uploadMedia BEGIN SELECT RAISE(ABORT, 'disk full'); END",
    },
  ]);
  return () => runStatements([{ sql: 'DROP TRIGGER full' }]);
}

beforeEach(async () => {
  quiet();
  await phoneWithReport();
});
// Done here rather than at the end of a test, so that a failed expectation can't leave fake timers
// to the next one.
afterEach(() => vi.useRealTimers());

it.each(['in memory', 'not read yet'])(
  'keeps fifty edits made without waiting, in two writes at most: %s',
  async (state) => {
    // `Report` has no such key, hence the cast: content the app doesn't know, non-ASCII and over a
    // million characters long, must come back unchanged.
    const odd = { unknown: `é😀${'x'.repeat(1_000_001)}` } as Partial<Report>;
    await phoneWithReport(largeReport(0.5, odd));
    if (state === 'not read yet') await forgetDocuments();
    // Spied on only now, so that the writes of the setup don't count.
    const writes = vi.spyOn(await OpenDb(), 'write');
    // Fifty different lines, since i is three times the line number plus the category number: 4
    // gives c1 and l1, 49 gives c1 and l16.
    const places = Array.from({ length: 50 }, (_, i) => ({
      template: 'Large',
      category: `c${i % 3}`,
      line: `l${Math.floor(i / 3)}`,
    }));
    await Promise.all(places.map((at, i) => editDocument(GUID, rename(at, `name ${i}`), [upload(`p${i}`)])));
    // In memory, all fifty edits are applied before the first save starts, so that write takes
    // them all and the other saves share the next. Edits that wait for the read run in turns, with
    // writes possible in between, so they get no limit.
    if (state === 'in memory') expect(writes.mock.calls.length).toBeLessThanOrEqual(2);

    await forgetDocuments();
    const report = (await readDocument(GUID)) as Report;
    expect(places.map((at) => findLine(report, at)?.prompt)).toEqual(places.map((_, i) => `name ${i}`));
    expect(report).toMatchObject(odd);
    expect(await readUploads()).toHaveLength(50);
    // After a restart from disk only the edited flag is known, not which pieces changed, so the
    // whole report counts as unsent.
    expect((await readUnsent(GUID))?.pieces).toEqual([{ kind: 'rest' }]);
  },
);

it('shows an edit before the call returns, and ignores one that alters nothing or throws', async () => {
  const shown: unknown[] = [];
  const off = onDocument(GUID, (report) => shown.push(report && findLine(report, SHINGLES)?.prompt));
  // The line already has this prompt. The new but equal node must not reach the listener, which is
  // why `shown` later holds "Tiles" alone.
  await editDocument(GUID, rename(SHINGLES, 'Shingles'));
  await expect(
    editDocument(GUID, rename({ ...SHINGLES, line: 'gone' }, 'x'), [upload('a')]),
  ).rejects.toThrow();
  expect([(await reportOnDisk(GUID)).isEdited, await readUploads()]).toEqual([false, []]);

  // Not awaited, so the next line proves that the listener ran within the call, before the write.
  const saved = editDocument(GUID, rename(SHINGLES, 'Tiles'));
  expect(shown).toEqual(['Tiles']);
  await saved;
  off();
});

it.each(['the next save', 'five seconds'])(
  'writes a failed edit and its rows again with %s',
  async (occasion) => {
    // Only the timers of the retry are faked; the database goes on in real time.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    const toast = vi.spyOn(notices, 'toast').mockImplementation(() => {});
    const mend = await breakDisk();
    await expect(editDocument(GUID, rename(SHINGLES, 'Tiles'), [upload('a')])).rejects.toThrow(
      NotStoredError,
    );
    expect(toast).toHaveBeenCalledWith('This change could not be stored on the device.', 'long');
    expect([await storedName(SHINGLES), await readUnsent(GUID), countUnwritten()]).toEqual([
      'Shingles',
      undefined,
      1,
    ]);

    await mend();
    // Both ways write "a", which stayed in memory after the failure. The second edit adds "b"
    // behind it in the same transaction.
    if (occasion === 'five seconds') await vi.advanceTimersByTimeAsync(5000);
    else await editDocument(GUID, rename(GUTTERS, 'Drains'), [upload('b')]);
    expect(await storedName(SHINGLES)).toBe('Tiles');
    expect((await readUploads()).map(({ uuid }) => uuid)).toEqual(
      occasion === 'five seconds' ? ['a'] : ['a', 'b'],
    );
  },
);

it('clears the edited flag only for the newest revision, also after the report has left memory', async () => {
  await editDocument(GUID, rename(SHINGLES, 'Tiles'));
  const first = await readUnsent(GUID);
  await editDocument(GUID, rename(GUTTERS, 'Drains'));
  // Enough other reports to push this one out of memory. Its revisions must outlive that: if the
  // edits were 1 and 2, confirming 1 leaves the flag set.
  for (let other = 0; other < 10; other++) await createDocument(sampleReport({ guid: `other ${other}` }));
  await markSent(GUID, first?.revision ?? 0);
  expect((await reportOnDisk(GUID)).isEdited).toBe(true);

  const second = await readUnsent(GUID);
  expect(second?.pieces).toEqual([{ kind: 'category', template: 'Home', category: 'Roof' }]);
  await markSent(GUID, second?.revision ?? 0);
  expect((await reportOnDisk(GUID)).isEdited).toBe(false);
});

it('never takes a damaged report for none, and leaves its row alone', async () => {
  // Otherwise the read would be answered from memory and never meet the damaged row.
  await forgetDocuments();
  await runStatements([updateStatement('InspectionReportWriter', { guid: GUID }, { data: '{"guid":' })]);
  await expect(readDocument(GUID)).rejects.toThrow();
  await expect(createDocument(sampleReport())).rejects.toThrow();
  expect(await readRows('InspectionReportWriter', {}, ['data'])).toEqual([{ data: '{"guid":' }]);
  expect(await readDocument('another')).toBeUndefined();
});

it('makes a report from masters, but never over a stored one, and not half of one', async () => {
  // Both masters use the guid "red", and the first one's flag is the one to be kept.
  const flag = (name: string) => ({ guid: 'red', name, color_code: '#FF0000' });
  const masters: MasterTemplate[] = [
    {
      guid: 'house',
      name: 'House',
      inspector_flag_list: [flag('First')],
      categories: [
        category('Roof', [line('Shingles'), line('Solar', { optional: 1 })]),
        category('Pool', [], { optional: 1 }),
        category('Unmarked', [], { optional: undefined }),
      ],
    },
    {
      guid: 'form',
      name: 'Form',
      inspector_flag_list: [flag('Second')],
      pdf_categories: [{ uuid: 'g', prompt: 'General' }],
    },
  ];
  await runStatements(
    masters.map((one) =>
      insertStatement('Templates', { uuid: one.guid, is_active: 1, data: JSON.stringify(one) }),
    ),
  );

  await expect(createRWData(GUID, ['house'])).rejects.toThrow('has a report already');
  await expect(createRWData('new', ['house', 'unknown'])).rejects.toThrow();
  const mend = await breakDisk();
  // The report row goes in first and the queue row fails, so the transaction has to take the
  // report back too.
  await expect(createRWData('new', ['house'], [upload('a')])).rejects.toThrow();
  await mend();
  expect(await readDocument('new')).toBeUndefined();

  await createRWData('new', ['house', 'form']);
  // `toMatchObject` compares the length of lists, so this also proves that Solar, Pool and
  // Unmarked were left out.
  expect(await reportOnDisk('new')).toMatchObject({
    isEdited: true,
    report: {
      inspectorFlagList: [{ name: 'First' }],
      inspectiontemplates: [
        { template_guid: 'house', categories: [{ uuid: 'Roof', lines: [{ uuid: 'Shingles' }] }] },
        { template_id: 'form', is_pdf_template: 1, pdf_categories: [{ lines: [] }] },
      ],
    },
  });
});

it('queues a file once, and lets the inspector take edits back', async () => {
  // The repeated "a" adds nothing, but the same id under another file name is a row of its own.
  // Unqueueing by id then removes both.
  await runStatements([upload('a'), upload('a'), upload('a', 'edit.jpg'), upload('b')]);
  const names = async () => (await readUploads()).map(({ data }) => JSON.parse(data ?? '').name);
  expect(await names()).toEqual(['a.jpg', 'edit.jpg', 'b.jpg']);
  await runStatements([unqueueUpload({ guid: GUID, id: 'a' })]);
  expect(await names()).toEqual(['b.jpg']);
});
