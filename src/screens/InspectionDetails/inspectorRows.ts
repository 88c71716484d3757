import { INSPECTOR_FIELDS } from '@/foundation/constants/inspectorFields';
import { NOT_APPLICABLE_STRING } from '@/foundation/constants/texts';
import type { InspectorFields } from '@/orders/details/inspectionDetail';

interface InspectorRow {
  label: string;
  name: string;
}

/** The inspectors of an order. There is no row when the signed-in user is the only one. */
export function inspectorRows(order: InspectorFields, userIntId: number | undefined): InspectorRow[] {
  if (!order.inspector2id) {
    const name = order.inspector1DisplayName || NOT_APPLICABLE_STRING;
    return order.inspector1id === userIntId ? [] : [{ label: 'Inspector', name }];
  }
  return INSPECTOR_FIELDS.flatMap((field, index) => {
    const name = order[`${field}DisplayName`];
    return name ? { label: index === 0 ? 'Inspector' : 'Additional Inspector', name } : [];
  });
}
