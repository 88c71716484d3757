import { type Change, changeCategory, changeTemplate } from '../change';
import { findTemplate, type Place } from '../find';
import { inOrder } from '../inOrder';

/** `all` in the order of `dragged`. Keys that the screen does not show keep their places. */
export function withUndrawn(all: readonly string[], dragged: readonly string[]): string[] {
  const next = dragged.filter((key) => all.includes(key));
  return all.map((key) => (dragged.includes(key) ? (next.shift() ?? key) : key));
}

/**
 * `orders` has the category uuids of each template in which something was dragged. A template that was removed
 * meanwhile is skipped.
 */
export const reorderCategories =
  (orders: Record<string, readonly string[]>): Change =>
  (report) =>
    Object.entries(orders)
      .filter(([template]) => findTemplate(report, { template }))
      .reduce(
        (changed, [template, keys]) =>
          changeTemplate({ template }, (old) => ({ ...old, categories: inOrder(old.categories, keys, 0) }))(
            changed,
          ),
        report,
      );

export const reorderLines = (at: Place, keys: readonly string[]): Change =>
  changeCategory(at, (category) => ({ ...category, lines: inOrder(category.lines, keys, 0) }));
