import { INSPECTION_WITH_RADON, RADON_ONLY } from '@/foundation/constants/appConstants';
import type { OrderFilledData, RadonFilledData } from './drafts';
import type { OrderSteps } from './extractedData';

/** Whether a new order books radon visits together with its inspection, or alone. */
export const hasRadonVisits = ({ TYPE_OF_APPOINTMENT: { type } }: OrderSteps): boolean =>
  type === INSPECTION_WITH_RADON.id || type === RADON_ONLY.id;

/** The order with the time at which it takes place: that of the drop-off when it is of radon alone. */
export const withItsTime = (order: OrderFilledData, { RADON_DROP_OFF }: RadonFilledData): OrderFilledData =>
  order.TYPE_OF_APPOINTMENT.type === RADON_ONLY.id
    ? { ...order, BOOK_INSPECTION_TIME: RADON_DROP_OFF }
    : order;
