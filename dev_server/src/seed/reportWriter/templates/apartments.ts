/** Three templates for a report of about 5 MB: 60 categories and 1,500 lines. */
import type { Record_ } from '../../../contract.ts';
import { master } from '../nodes.ts';
import { residentialCategories } from './residential.ts';

/**
 * Takes the last 25 plain lines of "Residential", without `is`. The first ten keep two findings
 * and the other 15 keep one, so each unit has 10 × 2 + 15 × 1 = 35.
 */
const lines = residentialCategories
  .flatMap((category) => category.lines ?? [])
  .filter(({ more, fields }) => !more && !fields)
  .slice(-25)
  .map(({ name, findings = [] }, index) => ({ name, findings: findings.slice(0, index < 10 ? 2 : 1) }));

/**
 * 3 buildings × 20 units × 25 lines make the 1,500. All 60 units share one `lines` array, so a
 * change made through one unit would show in all.
 */
export const apartments = (): Record_[] =>
  ['A', 'B', 'C'].map((building, index) =>
    master(
      201 + index,
      `Building ${building}`,
      Array.from({ length: 20 }, (_, unit) => ({ name: `Unit ${building}${unit + 1}`, lines })),
    ),
  );
