/*
 * Decides which rows the sheet gets and what its switches show. A form is settled first, then a
 * category of kind 1; the rest add their own rows to the common ones. With a line, the switches
 * read the line's own state, while a refusal comes from its category.
 */
import { isForm } from '../find';
import type { InspectionTemplate, ReportCategory, ReportLine } from '../types';
import { isPrintable } from './listing';

export type OptionName = 'rename' | 'duplicate' | 'complete' | 'reorder' | 'print' | 'color' | 'delete';

interface Option {
  /** Of a switch. */
  value?: boolean;
  /** Why the switch does not move. */
  refusal?: string;
}

export type Options = Partial<Record<OptionName, Option | false>>;

const IN_COMPLETED = 'Lines inside of a completed category cannot be marked as incomplete.';
const IN_UNPRINTED = 'Lines inside of a non printable category cannot be made printable.';

/** The rows of the option sheet of a line, or without one of the category. */
export function optionsFor(
  template: InspectionTemplate,
  category: ReportCategory,
  line?: ReportLine,
): Options {
  if (isForm(template)) return { color: {} };
  const kind = category.is_inspection_details;
  const always = { rename: {}, reorder: {}, delete: {} };
  // Without a line this leaves rename, reorder and delete, with `duplicate` false; neither `color`
  // nor a switch is present.
  if (kind === 1) return { ...always, duplicate: line ? {} : false };
  const node = line ?? category;
  return {
    ...always,
    duplicate: {},
    color: {},
    complete: kind !== 2 && {
      value: Boolean(node.is_completed),
      refusal: line && category.is_completed ? IN_COMPLETED : undefined,
    },
    print: template.is_texas !== 1 && {
      value: isPrintable(node),
      refusal: line && !isPrintable(category) ? IN_UNPRINTED : undefined,
    },
  };
}
