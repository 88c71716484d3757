/*
 * Times the matching of one spoken sentence against a report of 80 categories with 25 lines each,
 * beside one plain substring test per line.
 */
import { Category } from '../../report_writer/document/voice/matchers';
import { category, line, reportOf, template } from '../../tests/support/sampleReport';
import { figure } from '../figure';

const NAMES = [
  'Roof Covering',
  'Gutters & Downspouts',
  'Attic/Crawl Space',
  'Main Panel',
  'Walls and Ceilings',
];
const HEARD = 'take a picture of the furnace';

/**
 * The first line of each category is 'Furnace', as index 0 is falsy, so the heard word has 80
 * candidates. The others get a numbered name: unit 3, index 7 becomes 'Attic/Crawl Space 37'.
 */
const linesOf = (unit: number) =>
  Array.from({ length: 25 }, (_, index) => line(index ? `${NAMES[index % 5]} ${unit}${index}` : 'Furnace'));

export const utterance = figure({
  name: 'An utterance against 2,000 lines',
  prepare: () =>
    reportOf([
      template(
        'Large',
        Array.from({ length: 80 }, (_, unit) => category(`Unit ${unit}`, linesOf(unit))),
      ),
    ]),
  work: (report) => Category(report, HEARD),
  bare: (report) =>
    report.inspectiontemplates[0]?.categories?.map(({ lines }) =>
      lines?.filter(({ prompt }) => HEARD.includes(prompt)),
    ),
  times: 100,
});
