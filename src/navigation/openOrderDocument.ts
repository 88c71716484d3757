import { INSPECTION_DETAILS } from '@/foundation/constants/routeNames';
import { dayjs } from '@/foundation/format/dates';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import { moveTo, type Navigation } from './moves';

/**
 * Opens a page with an order's documents or e-mails. These pages lie on the order's own page: from a radon
 * appointment that page opens below them.
 */
export function openOrderDocument(
  navigation: Navigation,
  route: string,
  { id, orderId, scheduledDate, date }: InspectionDetail,
): void {
  const params = { orderUUID: id, orderId };
  if (navigation.getState().routeNames.includes(route)) moveTo(navigation, route, params);
  else
    moveTo(navigation, INSPECTION_DETAILS, {
      orderUUID: id,
      orderIntId: orderId,
      isScheduled: Boolean(scheduledDate),
      isFuture: dayjs(date).isAfter(dayjs()),
      ...{ screen: route, initial: false, params },
    });
}
