import { mapUses, type Use } from '../media/mapUses';
import { isFormTarget } from '../media/targets';
import type { Report } from '../types';

/** A picture that came with the master template. */
const isFromTemplate = ({ item, target }: Use) =>
  target.type !== 'pdf' &&
  target.type !== 'nameplate' &&
  Boolean(item.onlineUrl?.includes('template-editor'));

/** The inspectors' own photos and videos, in the report's order and those of forms last. No signatures. */
export function usesOf(report: Report): Use[] {
  const uses: Use[] = [];
  const ofForms: Use[] = [];
  mapUses(report, (use) => {
    if (use.target.type !== 'sign' && !isFromTemplate(use))
      (isFormTarget(use.target) ? ofForms : uses).push(use);
    return use.item;
  });
  return uses.concat(ofForms);
}
