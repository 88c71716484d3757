import { INSPECTOR_PLACES } from '@/foundation/constants/inspectorPlaces';
import type { InspectorFields } from '@/orders/details/inspectionDetail';
import { isAccepted } from '@/orders/requests/acceptedAnswer';
import { reassignInspector } from '@/orders/requests/orderRequests';
import type { OfficeUser } from '@/session/records';
import { changeAtOffice } from './changeAtOffice';

/** Whether the user has one of the ten places of the order. */
export const isInspectorAssigned = (order: InspectorFields | undefined, { intId }: OfficeUser): boolean =>
  INSPECTOR_PLACES.some((place) => intId && order?.[`${place}id`] === intId);

/** Gives an order to another inspector. */
export const reassignOrder = (orderUUID: string | undefined, { intId, first, last }: OfficeUser) =>
  changeAtOffice('reassign', orderUUID, {
    send: async (uuid) => isAccepted(await reassignInspector(uuid, intId), 'action'),
    success: `Inspection assigned to ${first} ${last}`,
  });
