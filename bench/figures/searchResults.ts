/*
 * Times turning search results into list rows when a 40th page joins 39 earlier ones, beside the
 * same rows as the only page. The answers are generated, and the earlier pages are converted
 * during preparation.
 */
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs } from '@/foundation/format/dates';
import { PAGE_SIZE, readRecord } from '@/orders/search/fastSearch';
import type { ResultPage } from '@/orders/search/resultPages';
import { resultRows } from '@/orders/search/resultRows';
import { figure } from '../figure';

const answer = (number: number) =>
  Array.from({ length: PAGE_SIZE }, (_, place) => {
    // Numbers run on from page to page, so each page continues 5 hours before the end of the
    // previous one.
    const n = number * PAGE_SIZE + place;
    return {
      type: 'inspection',
      orderId: `order ${n}`,
      date: dayjs()
        .subtract(5 * n, 'hour')
        .format(DATETIME_FORMAT),
    };
  });

const pageOf = (rows: ReturnType<typeof answer>, number: number): ResultPage => ({
  upcoming: [],
  past: rows.map(readRecord),
  number,
});

/** Without the request and the drawing, which cost the same for every page. */
export const fortiethPage = figure({
  name: 'Search results: rows after the 40th page',
  times: 200,
  prepare: () => ({
    before: Array.from({ length: 39 }, (_, n) => pageOf(answer(n + 1), n + 1)),
    rows: answer(40),
  }),
  // Only the new page's records are converted here, as when a page has just arrived.
  work: ({ before, rows }) => resultRows([...before, pageOf(rows, 40)], true),
  bare: ({ rows }) => resultRows([pageOf(rows, 1)], true),
});
