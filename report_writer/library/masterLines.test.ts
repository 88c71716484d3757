/*
 * Checks how a line of a report finds its master and when a comment can be saved there. Each case
 * stores a report and one master row through `phoneWith`, then calls `findMasterLine` and
 * `addToLocalTemplate` with the place it returns.
 */
import { expect, test } from 'vitest';
import { category, comment, line, reportOf, template } from '../../tests/support/sampleReport';
import { phoneWithReport } from '../../tests/support/storedReport';
import { runStatements } from '../database/db';
import { insertStatement, type Values } from '../database/statements';
import type { InspectionTemplate } from '../document/types';
import { addToLocalTemplate, findMasterLine } from './masterLines';
import { GetTemplateData } from './masterTemplates';

const master = {
  guid: 'guid',
  uuid: 'uuid',
  categories: [category('Roof', [line('Vents', { comments: [comment('Old')] })])],
};

/** Category and line are copies, so both are found by `parent_uuid`. */
async function phoneWith(keys: Partial<InspectionTemplate>, row: Values<'Templates'> = {}) {
  const copy = category('c', [line('l', { parent_uuid: 'Vents' })], { parent_uuid: 'Roof' });
  const own = template('own', [copy], keys);
  const report = await phoneWithReport(reportOf([own]));
  // `row` is spread last, so a case can spoil a single column of an otherwise usable master.
  const stored = { uuid: 'guid', master_uuid: 'uuid', deleted: 0, data: JSON.stringify(master), ...row };
  await runStatements([insertStatement('Templates', stored)]);
  return { report, at: { template: own.template_guid, category: 'c', line: 'l' } };
}

// The two guids are looked up in the column `uuid`; `template_uuid` is found only by the second
// lookup, in `master_uuid`.
test.each([{ master_template_guid: 'guid' }, { template_guid: 'guid' }, { template_uuid: 'uuid' }])(
  'a comment is offered to and reaches the master of a template with %j, once',
  async (keys) => {
    const { report, at } = await phoneWith(keys);
    expect((await findMasterLine(report, at))?.takesComments).toBe(true);
    // Both saves carry the uuid "new", so the second replaces the first instead of standing beside
    // it.
    for (const title of ['First try', 'New'])
      await runStatements(await addToLocalTemplate(report, at, comment('new', { prompt: title })));
    const [stored] = (await GetTemplateData('guid'))?.categories?.[0]?.lines ?? [];
    expect(stored?.comments?.map(({ prompt }) => prompt)).toEqual(['New', 'Old']);
  },
);

// The deleted row is still found, but with `takesComments` false. The cut JSON and the foreign
// uuid give no master at all, hence `toBeFalsy` for both outcomes.
test.each([{ deleted: 1 }, { data: '{"cut' }, { uuid: 'another' }])(
  'a master row with %j takes none',
  async (row) => {
    const { report, at } = await phoneWith({ master_template_guid: 'guid' }, row);
    expect((await findMasterLine(report, at))?.takesComments).toBeFalsy();
    expect(await addToLocalTemplate(report, at, comment('new'))).toEqual([]);
  },
);
