import { shownCategories, shownLines } from '../categories/listing';
import { findCategory, isForm, live, type Place, templateKey } from '../find';
import type { Report } from '../types';

/** The category after `at` in the category list, through all templates and forms; after the last, the first. */
export function nextCategory(report: Report, at: Place) {
  const stops = live(report.inspectiontemplates).flatMap((template) =>
    shownCategories(report, template).map((category) => ({
      // Also for additional information: its own editor has no bar, so the walk would end there.
      route: isForm(template) ? ('PDFLineItem' as const) : ('LineItem' as const),
      at: { template: templateKey(template), category: category.uuid },
      name: category.prompt ?? '',
    })),
  );
  const own = stops.filter((stop) => stop.at.template === at.template);
  const here = own.find((stop) => stop.at.category === at.category);
  return here ? stops[(stops.indexOf(here) + 1) % stops.length] : (own.at(0) ?? stops.at(0));
}

/** The line after `at` in its category; after the last, or when `at` names none that is shown, the first. */
export function nextLine(report: Report, at: Place) {
  const lines = shownLines(findCategory(report, at));
  const line = lines.at((lines.findIndex(({ uuid }) => uuid === at.line) + 1) % (lines.length || 1));
  return (
    line && {
      route: 'LineItemDetails' as const,
      at: { template: at.template, category: at.category, line: line.uuid },
      name: line.prompt ?? '',
    }
  );
}
