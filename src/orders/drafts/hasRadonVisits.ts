import { INSPECTION_WITH_RADON, RADON_ONLY } from '@/foundation/constants/appConstants';
import type { OrderSteps } from './extractedData';

/** Whether a new order books radon visits together with its inspection, or alone. */
export const hasRadonVisits = ({ TYPE_OF_APPOINTMENT: { type } }: OrderSteps): boolean =>
  type === INSPECTION_WITH_RADON.id || type === RADON_ONLY.id;
