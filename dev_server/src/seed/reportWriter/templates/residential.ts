/** The company's main template. */
import type { Record_ } from '../../../contract.ts';
import { type CategoryPlan, inspectionDetails, master } from '../nodes.ts';
import { fireplace, garage, interior, kitchen } from './inside.ts';
import { attic, exterior, grounds, roof, structure } from './outside.ts';
import { electrical, heatingAndCooling, plumbing } from './systems.ts';

/**
 * The order is that of the report, and apartments.ts also counts its lines from the end. Moving a
 * category can change those reports too.
 */
export const residentialCategories = [
  ...[grounds, exterior, roof, structure, attic, electrical, plumbing, heatingAndCooling, interior, kitchen],
  ...[garage, fireplace],
];

/**
 * Has text but no lines. It stays out of `residentialCategories`, so it is not among the
 * categories that other templates draw on.
 */
const about: CategoryPlan = {
  name: 'About This Report',
  fields: {
    is_inspection_details: 2,
    introductory_text:
      '<p>This report describes what could be <strong>seen and safely reached</strong> on the day of the inspection. Nothing was taken apart, and furniture was not moved.</p><p>Left and right are meant as you face the front door from the street. Get estimates for the repairs before your option period ends.</p>',
  },
};

/**
 * The inspection details open the template and `about` closes it.
 */
export const residential = (): Record_ =>
  master(1, 'Residential', [inspectionDetails('Residential'), ...residentialCategories, about]);
