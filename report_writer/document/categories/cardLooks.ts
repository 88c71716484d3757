import { countCategory } from '../lineCounts';
import type { ReportCategory } from '../types';
import { isPrintable } from './listing';

/** The bar and the greys of a category's card. A form's categories have no completion. */
export function cardLooks(category: ReportCategory, isOfForm: boolean) {
  const { completeLines, totalLines } = countCategory(category);
  const counted = category.is_completed ? 100 : (completeLines / totalLines) * 100 || 0;
  const percentage = isOfForm ? 0 : counted;
  return {
    percentage,
    isGrey: percentage === 0 && !isPrintable(category),
    // Also where `is_printable` is missing.
    isMenuGrey: percentage === 0 && !category.is_printable,
  };
}
