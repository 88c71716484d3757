import { INSPECTION_WITH_RADON, RADON_ONLY } from '@/foundation/constants/appConstants';
import type { OrderFilledData, OrderSteps, RadonFilledData } from './drafts';

/** Whether a new order includes radon visits, with an inspection or without one. */
export const hasRadonVisits = ({ TYPE_OF_APPOINTMENT: { type } }: OrderSteps): boolean =>
  type === INSPECTION_WITH_RADON.id || type === RADON_ONLY.id;

export const isRadonOnly = ({ TYPE_OF_APPOINTMENT: { type } }: OrderSteps): boolean => type === RADON_ONLY.id;

/** Sets the time of an order without an inspection to that of its radon drop-off. */
export const withItsTime = (order: OrderFilledData, { RADON_DROP_OFF }: RadonFilledData): OrderFilledData =>
  isRadonOnly(order) ? { ...order, BOOK_INSPECTION_TIME: RADON_DROP_OFF } : order;
