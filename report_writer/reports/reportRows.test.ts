/*
 * Checks that writing only the differences into a report's row leaves the same row as writing the
 * whole report. The first test runs the statements directly for pairs of values, the second goes
 * through `editDocument` and damages the row between edits. Both read back with `readReportRow`,
 * so what counts is the stored text and not the report in memory.
 */
import { expect, test } from 'vitest';
import { GUID, largeReport } from '../../tests/support/sampleReport';
import { phoneWithReport } from '../../tests/support/storedReport';
import { runStatements } from '../database/db';
import { changeLine } from '../document/change';
import type { Report } from '../document/types';
import { editDocument } from './documents';
import { readReportRow, storeChanges, storeReport } from './reportRows';

const rename = (prompt: string) =>
  changeLine({ template: 'Large', category: 'c3', line: 'l5' }, (line) => ({ ...line, prompt }));
/**
 * `many(0)` holds the places 0 to 39 and `many(1)` 1 to 40, so the two differ in all 40 entries.
 */
const many = (from: number) => Array.from({ length: 40 }, (_, index) => ({ place: from + index }));

test('a row that is given only the changes holds what a whole write would have stored', async () => {
  await phoneWithReport(largeReport(1));
  // each is stored over each other one
  const values = [
    undefined,
    null,
    true,
    0.1 + 0.2,
    '5',
    '{"a":1}',
    '"Eaves" \\ \0 \n 🏠 \ud83c',
    [],
    [1, undefined],
    [{ a: 1 }, [2]],
    [{ a: 2, b: null }, [3]],
    {},
    { 0: 1, 1: 2 },
    { a: { b: 1 }, c: undefined },
    { a: { b: [] }, c: 2 },
    { 'a.b': 1, '"': 2, '': 3 },
    new Date(0),
    new Date(1),
    many(0),
    many(1),
  ];
  const reports = values.map(
    (value) => ({ guid: GUID, inspectiontemplates: [{ value }], value }) as unknown as Report,
  );
  // 20 values make 400 pairs. In a pair of equals only the flag has to change.
  for (const before of reports)
    for (const after of reports) {
      // The first statement resets the row with the flag off, so the `true` read back can only
      // come from the second.
      await runStatements([storeReport(GUID, before, false), storeChanges(GUID, before, after, true)]);
      expect(await readReportRow(GUID)).toEqual({
        report: JSON.parse(JSON.stringify(after)),
        isEdited: true,
      });
    }
});

test('a small edit hands over little, and the whole report when its row is gone or damaged', async () => {
  const report = await phoneWithReport(largeReport(1));
  // The `orElse` getter is not read here, so the whole text is never made.
  expect(String(storeChanges(GUID, report, rename('Eaves')(report), true).args).length).toBeLessThan(300);
  const stored = async () => JSON.stringify((await readReportRow(GUID))?.report);

  await editDocument(GUID, rename('Fascia'));
  // The UPDATE now finds no row, so `orElse` has to insert the whole report.
  await runStatements([{ sql: 'DELETE FROM InspectionReportWriter' }]);
  await editDocument(GUID, rename('Soffit'));
  expect(await stored()).toContain('Soffit');

  // '{' is not valid JSON, so `json_set` fails and the next edit rejects. The edit after it must
  // still get through.
  await runStatements([{ sql: "UPDATE InspectionReportWriter SET data = '{'" }]);
  await expect(editDocument(GUID, rename('Ridge'))).rejects.toThrow();
  await editDocument(GUID, rename('Valley'));
  expect(await stored()).toContain('Valley');
});
