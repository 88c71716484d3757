import { listOf, templateKey } from '../find';
import type { InspectionTemplate, MediaItem, PDFCategory, PDFElementSpec, Report } from '../types';
import { formMedia, reviewedCategories, reviewedTemplates, reviewOf } from './categoryReview';

/** Two copies of a template share their uuids, so a category's key names its template too. */
const categoriesOf = (report: Report) =>
  reviewedTemplates(report).flatMap((owner) => {
    const template = templateKey(owner);
    return reviewedCategories(owner).map((category) => ({
      template,
      category,
      key: `${template} ${category.uuid}`,
    }));
  });

/** The categories that have lines without an answer. */
export const incompleteGroups = (report: Report) =>
  categoriesOf(report)
    .map((group) => ({ ...group, lines: reviewOf(group.category).unanswered }))
    .filter(({ lines }) => lines.length > 0);

export interface MediaOverviewGroup {
  key: string;
  /** Empty for a form's field that no section names. */
  category_name: string;
  media: MediaItem[];
}

const sectionOf = (form: InspectionTemplate, mergeId: string) =>
  listOf<PDFCategory>(form.pdf_categories).findLast(({ elements }) =>
    listOf<PDFElementSpec>(elements).some(({ merge_id }) => merge_id === mergeId),
  );

/** The categories that have media, then the photo fields of forms. */
export const mediaGroups = (report: Report): MediaOverviewGroup[] =>
  [
    ...categoriesOf(report).map(({ key, category }) => ({
      key,
      category_name: category.prompt,
      media: reviewOf(category).media,
    })),
    ...formMedia(report).map(({ form, mergeId, media }) => ({
      key: `${templateKey(form)} ${mergeId}`,
      category_name: sectionOf(form, mergeId)?.prompt ?? '',
      media,
    })),
  ].filter(({ media }) => media.length > 0);
