import * as routes from '@/foundation/constants/routeNames';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import type { RootState } from '@/store/rootReducer';

const isOnInspection: readonly string[] = [routes.INSPECTION_DETAILS, routes.NEW_INSPECTION_DETAILS];
const isOnRadon: readonly string[] = [routes.RADON_DETAILS, routes.NEW_RADON_DETAILS];

/**
 * The order on which an appointment's screen acts: the one shown, or that of the radon appointment shown. Several
 * screens share what is loaded, so it counts only when it is this screen's. An event belongs to no order.
 */
export function heldOrder(
  { inspectionDetailById, radonDetail }: Pick<RootState, 'inspectionDetailById' | 'radonDetail'>,
  screen: string,
  /** UUID of the order, or of the event on event screens. */
  shownUUID: string | undefined,
): InspectionDetail | undefined {
  const order = inspectionDetailById.data ?? undefined;
  const radon = radonDetail.data;
  if (isOnInspection.includes(screen)) return order?.id === shownUUID ? order : undefined;
  const isRadonOrder = radon?.id === shownUUID && radon?.radonOrderId === order?.orderId;
  return isOnRadon.includes(screen) && isRadonOrder ? order : undefined;
}
