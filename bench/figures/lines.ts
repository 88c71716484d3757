/*
 * Times the line cards of the report in two ways: one card after a comment is ticked in a large
 * report, and 200 cards in a row without an edit. The first is compared with serialising the whole
 * report, the second with a bare walk over the controls of the comments.
 */
import { changeComment } from '../../report_writer/document/change';
import { findLine } from '../../report_writer/document/find';
import { lineCard } from '../../report_writer/document/lines/lineCard';
import { stampEdit } from '../../report_writer/document/stampEdit';
import { stampNow } from '../../report_writer/document/stamps';
import { comment, control, largeReport, line, photo } from '../../tests/support/sampleReport';
import { figure } from '../figure';

const at = { template: 'Large', category: 'c3', line: 'l5', comment: 'k2' };
const tick = changeComment(at, (now) => ({ ...now, is_selected: now.is_selected ? 0 : 1 }));

export const tickWithCard = figure({
  name: 'A tick and its line card, 5 MB',
  prepare: () => largeReport(5),
  work(report) {
    // The change is computed from the same report it is stamped against, and the line is looked up
    // in the result, since the card must show the tick.
    const changed = findLine(stampEdit(report, tick(report), stampNow()).report, at);
    return changed && lineCard(changed, false);
  },
  bare: (report) => JSON.stringify(report),
  times: 20,
});

/**
 * A function gives each line and comment control objects of its own.
 */
const controls = () => [
  control('Rating', { data: [{ Id: 1, Name: 'Repair', Color: '#E30303' }] }),
  control('Location'),
  control('Media', { data: [photo('p')] }),
];

export const cards = figure({
  name: 'Line cards, 200 of 30 comments',
  prepare: () =>
    Array.from({ length: 200 }, (_, index) =>
      line(`l${index}`, {
        line_input_controls: controls(),
        comments: Array.from({ length: 30 }, (_, order) =>
          comment(`k${order}`, { is_selected: Number(order % 5 === 0), comment_input_controls: controls() }),
        ),
      }),
    ),
  work: (lines) => lines.map((each) => lineCard(each, false)),
  bare(lines) {
    let found = 0;
    for (const { comments = [] } of lines)
      for (const { comment_input_controls = [] } of comments)
        for (const { data } of comment_input_controls) found += (data as unknown[]).length;
    // Returning the sum gives the loop a result that is used, so the engine has less reason to
    // drop it.
    return found;
  },
  times: 100,
});
