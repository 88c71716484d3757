import { type Change, changeCategory } from '../change';
import { findCategory, listOf, type Place } from '../find';
import { withChangedDropdowns } from '../inlineFields/dropdowns';
import { withChangedTextBoxes } from '../inlineFields/storedText';
import type { NarrativeDropdown, Report } from '../types';

/** A category's introductory text, or the body of the additional information. */
export interface CategoryIntroText {
  text: string;
  dropdowns: NarrativeDropdown[];
}

const NONE: NarrativeDropdown[] = [];

export function introductionOf(report: Report, at: Place): CategoryIntroText {
  const category = findCategory(report, at);
  if (!category) throw new Error('Category not found.');
  const dropdowns = category.introductory_text_dropdowns;
  return { text: category.introductory_text ?? '', dropdowns: Array.isArray(dropdowns) ? dropdowns : NONE };
}

/** Writes only what differs between `saved` and `edited`, so that what a pull brought meanwhile stays. */
export const saveIntroduction = (at: Place, saved: CategoryIntroText, edited: CategoryIntroText): Change =>
  changeCategory(at, (category) => {
    const newest = category.introductory_text_dropdowns;
    const dropdowns = withChangedDropdowns(newest, saved.dropdowns, edited.dropdowns);
    return {
      ...category,
      ...(edited.text !== saved.text && { introductory_text: edited.text }),
      ...(dropdowns !== newest && { introductory_text_dropdowns: dropdowns }),
    };
  });

export const changeIntroDropdowns = (
  at: Place,
  next: (list: NarrativeDropdown[]) => NarrativeDropdown[],
): Change =>
  changeCategory(at, (category) => ({
    ...category,
    introductory_text_dropdowns: next(listOf(category.introductory_text_dropdowns)),
  }));

export const saveIntroTextBoxes = (at: Place, before: string, after: string): Change =>
  changeCategory(at, (category) => {
    const text = category.introductory_text;
    return text ? { ...category, introductory_text: withChangedTextBoxes(text, before, after) } : category;
  });
