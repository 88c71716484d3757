import { fetchUserByIntId } from '@/database/tables/userTable';
import type { UnreadPart } from '@/orders/details/inspectionDetail';
import { unreadParts } from '@/orders/details/toInspectionDetail';
import type { EditOrderRequestType } from '@/orders/requests/orderBody';
import { fetchAnsweredOrder } from '@/orders/requests/orderDetailRequests';
import { fetchControls } from '@/orders/requests/orderRecords';
import { type CONTROL_FIELDS, controlFields, type TITLE_FIELDS } from '@/orders/requests/requestFields';
import { type CopiedKey, copiedFrom, type EditedKey, type FieldName } from './orderFields';

/** The keys that are named here one by one. */
type NamedKey = Exclude<
  EditedKey,
  | CopiedKey
  | (typeof CONTROL_FIELDS)[keyof typeof CONTROL_FIELDS]
  | (typeof TITLE_FIELDS)[number]
  | 'fees'
  | 'coupons'
>;

/** The fields of which the office's answer says nothing. */
export const NEVER_READ = ['titleCompany', 'closingDate'] as const satisfies readonly FieldName[];

interface OfficeVersion {
  request: EditOrderRequestType;
  /** With `services`, the request can't be sent: it would remove a retired service or package from the order. */
  unread: UnreadPart[];
}

/**
 * The request that would leave an order as the office has it now. Null when the office does not know the order; rejects
 * when a part of it can't be read.
 */
export async function officeOrderRequest(orderUUID: string): Promise<OfficeVersion | null> {
  const order = await fetchAnsweredOrder(orderUUID);
  if (!order) return null;
  const unread = unreadParts(order);
  const controls = await fetchControls(order.orderId);
  const [inspector] = order.inspector1 ? await fetchUserByIntId(order.inspector1.intId) : [];

  const { orderFees = [], orderCoupons = [] } = order;
  const fees = orderFees.flatMap(({ fees: fee, originalValue }) =>
    fee ? { ...fee, price: Number(originalValue), warning: false as const } : [],
  );
  const coupons = orderCoupons.flatMap(({ coupon, feeId }) => {
    const cid = [coupon ?? []].flat()[0]?.id;
    const cdfid = fees.find((fee) => fee.feeId === feeId)?.id;
    return cid && cdfid ? { cid, cdfid } : [];
  });

  const request = {
    ...controlFields([...controls].sort((one, other) => (other.id ?? 0) - (one.id ?? 0))),
    ...copiedFrom(order),
    orderUUID,
    squareFeet: Number(order.squareFeet) || null,
    salesPrice: order.salesPrice ?? null,
    orderTypeId: order.orderType?.id,
    foundationTypeId: order.foundationType?.id,
    state: order.state?.id,
    scheduledDate: order.scheduledDate,
    isInProgress: order.scheduledDate ? 0 : 1,
    packageId: order.orderPackages?.[0]?.package?.id,
    servicesId: (order.orderServices ?? []).flatMap(({ service }) => service?.id ?? []),
    client: order.client ?? {},
    buyersAgent: order.buyersAgent,
    sellersAgent: order.sellersAgent,
    inspector1Id: inspector?.id,
    // An incomplete list would remove the missing entries from the order. Without a list the office changes nothing.
    ...(!unread.includes('fees') && { fees, coupons }),
    source: 'android',
  } satisfies EditOrderRequestType & Record<NamedKey, unknown>;
  return { request, unread };
}
