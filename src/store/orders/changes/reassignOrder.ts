import { INSPECTOR_FIELDS } from '@/foundation/constants/inspectorFields';
import type { InspectorFields } from '@/orders/details/inspectionDetail';
import { done } from '@/orders/outcome';
import { verdictOf } from '@/orders/requests/acceptedAnswer';
import { fetchInspectionDetails } from '@/orders/requests/orderDetailRequests';
import { reassignInspector } from '@/orders/requests/orderWrites';
import type { OfficeUser } from '@/session/records';
import { changeAtOffice } from './changeAtOffice';

/** Whether the user has one of the ten places of the order. */
export const isInspectorAssigned = (order: InspectorFields | undefined, { intId }: OfficeUser): boolean =>
  INSPECTOR_FIELDS.some((field) => intId && order?.[`${field}id`] === intId);

/** Gives an order to another inspector. */
export const reassignOrder = (orderUUID: string | undefined, inspector: OfficeUser) =>
  changeAtOffice('reassign', orderUUID, {
    async send(uuid) {
      const verdict = verdictOf(await reassignInspector(uuid, inspector.intId), 'success');
      if (verdict) return verdict;
      return isInspectorAssigned(await fetchInspectionDetails(uuid), inspector) ? done() : undefined;
    },
    success: `Inspection assigned to ${inspector.first} ${inspector.last}`,
  });
