/*
 * Sorts the selected comments of all line-based templates into groups by rating, for the
 * overview's list and its summary. Groups are matched by `ratingKey`, not by id, so equal ratings
 * of several templates share one.
 */
import { listOf, templateKey } from '../find';
import type { Report, ReportCategory, ReportRating } from '../types';
import {
  ratingKey,
  reviewedCategories,
  reviewedTemplates,
  reviewOf,
  type SelectedComment,
} from './categoryReview';

export interface CommentOverviewEntry {
  template: string;
  category: ReportCategory;
  selected: SelectedComment;
}

export interface RatingGroup {
  rating: ReportRating;
  entries: CommentOverviewEntry[];
}

const UNRATED: ReportRating = { Id: 'unrated', Name: 'Unrated', Color: '#FFFFFF', include_in_summary: '0' };
const UNRATED_KEY = ratingKey(UNRATED);

export const isInSummary = (rating: ReportRating): boolean => Number(rating.include_in_summary) === 1;

/**
 * The selected comments by rating: the first template's ratings, "Unrated", then those that later templates
 * bring. A comment stands in the group of each of its ratings.
 */
export function ratingGroups(report: Report): { groups: RatingGroup[]; commentCount: number } {
  // A Map keeps the order of insertion, which becomes the order of the groups.
  const groups = new Map<string, RatingGroup>();
  let commentCount = 0;
  for (const template of reviewedTemplates(report)) {
    for (const rating of [...listOf<ReportRating>(template.rating_data), UNRATED]) {
      const key = ratingKey(rating);
      // The first rating with a key represents the group; replacing the group for a later template
      // would lose the entries gathered so far.
      if (!groups.has(key)) groups.set(key, { rating, entries: [] });
    }
    for (const category of reviewedCategories(template))
      for (const selected of reviewOf(category).comments) {
        // Counted once per comment, outside the loop over ratings: a comment with two ratings adds
        // 1 here but stands in two groups.
        commentCount++;
        const entry = { template: templateKey(template), category, selected };
        // A key that no template so far has listed finds no group and adds no entry.
        for (const key of selected.ratings.length > 0 ? selected.ratings : [UNRATED_KEY])
          groups.get(key)?.entries.push(entry);
      }
  }
  return { groups: [...groups.values()], commentCount };
}

export const summaryOf = (groups: RatingGroup[]): RatingGroup[] =>
  groups.filter(({ rating }) => isInSummary(rating));

export const ratingName = ({ Name }: ReportRating): string => Name || 'Untitled';
