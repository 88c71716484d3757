/*
 * Times narrative comments in two places: picking a dropdown value in a large report, and
 * searching the comment library in the database. The pick is applied, stamped and followed by
 * working out the comments to show, and is compared with serialising the report. The search reads
 * one page and is compared with a single plain query on the same table.
 */
import { inTransaction, query } from '../../report_writer/database/db';
import { changeLine, changeTemplate, inTurn } from '../../report_writer/document/change';
import { withSelection } from '../../report_writer/document/inlineFields/dropdowns';
import { changeDropdowns, shownComments } from '../../report_writer/document/narrative/changes';
import { stampEdit } from '../../report_writer/document/stampEdit';
import { stampNow } from '../../report_writer/document/stamps';
import { readLibraryPage } from '../../report_writer/library/comments';
import { storeComments } from '../../report_writer/library/storeDownloads';
import { comment, largeReport } from '../../tests/support/sampleReport';
import { figure } from '../figure';

const at = { template: 'Large', category: 'c3', line: 'l5' };

const comments = (count: number) =>
  Array.from({ length: count }, (_, index) =>
    comment(`k${index}`, {
      title: `Finding ${index}`,
      comment_text: `<p>${'The flashing is loose and lets water in. '.repeat(5)}[dropdown d]</p>`,
      comment_dropdowns: [{ dropdown_uuid: 'd', selected_value: null, dropdowns_values: ['front', 'rear'] }],
    }),
  );

/**
 * The comment k25 exists only after the preparation below has put k0 to k49 on this line.
 */
const pickRear = changeDropdowns({ ...at, comment: 'k25' }, 'comment', (list) =>
  withSelection(list, 'd', 'rear'),
);

export const pick = figure({
  name: 'A pick among 50 narrative comments, 5 MB',
  // The template is marked as narrative first, then the line's own comments are replaced by the
  // fifty.
  prepare: () =>
    inTurn(
      changeTemplate(at, (template) => ({ ...template, is_narrative_template: 1 })),
      changeLine(at, (line) => ({ ...line, comments: comments(50) })),
    )(largeReport(5)),
  work: (report) => shownComments(stampEdit(report, pickRear(report), stampNow()).report, at),
  bare: (report) => JSON.stringify(report),
  times: 20,
});

export const search = figure({
  name: 'Search in 5,000 narrative library comments',
  prepare: () => inTransaction((tx) => storeComments(tx, comments(5000))),
  // The text occurs in eleven titles, 499 and 4990 to 4999, so there is one more match than the
  // bare query's limit of ten.
  work: () => readLibraryPage({ page: 1, searchText: 'Finding 499' }),
  bare: () =>
    query({
      sql: 'SELECT data FROM Comments WHERE title LIKE ? OR summary LIKE ? OR comment LIKE ? OR tags LIKE ? LIMIT 10',
      args: Array(4).fill('%Finding 499%'),
    }),
  times: 10,
});
