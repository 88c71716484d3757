/*
 * Turns a report into the short texts of the overview, such as "3/12" for incomplete lines out of
 * all counted ones. Line and media numbers come from the category reviews, comment numbers from
 * the rating groups.
 */
import { live } from '../find';
import type { Report } from '../types';
import { countMedia, formMedia, reviewedCategories, reviewedTemplates, reviewOf } from './categoryReview';
import { ratingGroups, ratingName, summaryOf } from './ratingGroups';

const sum = <Item>(items: Item[], count: (item: Item) => number) =>
  items.reduce((total, item) => total + count(item), 0);

/** The texts of the overview's rows. */
export function overviewCounts(report: Report) {
  const templates = reviewedTemplates(report);
  const reviews = templates.flatMap(reviewedCategories).map(reviewOf);
  // Forms are not among `templates`, so their photo fields are added here, reduced to the same
  // `photos` and `videos` that a review has.
  const media = [...reviews, ...formMedia(report).map((field) => countMedia(field.media))];
  const { groups, commentCount } = ratingGroups(report);
  const files = live(report.attachments).length;
  return {
    /** False when all templates are forms. */
    hasLines: templates.length > 0,
    attachments: `${files} ${files === 1 ? 'File' : 'Files'}`,
    incomplete: `${sum(reviews, (it) => it.incompleteCount)}/${sum(reviews, (it) => it.lineCount)}`,
    media: `${sum(media, (it) => it.photos)} photos, ${sum(media, (it) => it.videos)} videos`,
    comments: `${commentCount} comments`,
    summary: summaryOf(groups)
      .map(({ rating, entries }) => `${entries.length} ${ratingName(rating)}`)
      .join(',  '),
  };
}
