/*
 * Holds `reportText` to the output of `JSON.stringify`, and checks that it reuses the text of a
 * category whose object is the same as before.
 */
import { expect, test } from 'vitest';
import { largeReport } from '../../tests/support/sampleReport';
import { changeLine } from '../document/change';
import type { Report } from '../document/types';
import { reportText } from './reportText';

test('gives what JSON.stringify gives, also after an edit and for whatever a service may send', () => {
  const report = largeReport(1);
  const rename = changeLine({ template: 'Large', category: 'c3', line: 'l5' }, (line) => ({
    ...line,
    prompt: '"Eaves" \\ 🏠',
  }));
  // Undefined is left out of an object but becomes null in a list, as NaN does. The list keys also
  // hold null or a plain object here, which must not be walked as lists.
  const odd = {
    gone: undefined,
    'a "key"': [undefined, Number.NaN],
    inspectiontemplates: [
      null,
      undefined,
      'text',
      {},
      { categories: null, pdf_data: { 0: {} }, pdf_categories: [] },
    ],
  } as unknown as Report;
  // The first report comes again after its edited version, so its remembered texts are tested too.
  for (const each of [report, rename(report), report, odd])
    expect(reportText(each)).toBe(JSON.stringify(each));
});

test('does not read a category again that has stayed the same', () => {
  let reads = 0;
  // `JSON.stringify` calls `toJSON` once for each time it reads the category, which makes the
  // reads countable.
  const category = { uuid: 'c', prompt: 'Roof', toJSON: () => ++reads };
  const version = (name: string): Report => ({
    guid: 'g',
    inspectiontemplates: [{ template_guid: 't', name, categories: [category] }],
  });
  reportText(version('First'));
  expect(reportText(version('Second'))).toContain('Second');
  expect(reads).toBe(1);
});
