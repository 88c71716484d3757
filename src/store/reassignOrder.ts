import { INSPECTOR_PLACES } from '@/foundation/inspectorPlaces';
import { isAccepted } from '@/orders/acceptedAnswer';
import type { InspectorFields } from '@/orders/inspectionDetail';
import { reassignInspector } from '@/orders/orderRequests';
import type { OfficeUser } from '@/session/records';
import { changeAtOffice } from './changeAtOffice';

/** Whether the user has one of the ten places of the order. */
export const isInspectorAssigned = (order: InspectorFields | undefined, { intId }: OfficeUser): boolean =>
  INSPECTOR_PLACES.some((place) => intId && order?.[`${place}id`] === intId);

/** Gives an order to another inspector. */
export const reassignOrder = (orderUUID: string | undefined, { intId, first, last }: OfficeUser) =>
  changeAtOffice('reassign', orderUUID, {
    async send(uuid) {
      const answer = await reassignInspector(uuid, intId);
      return isAccepted(answer, 'edit') && answer.status !== 'error';
    },
    success: `Inspection assigned to ${first} ${last}`,
  });
