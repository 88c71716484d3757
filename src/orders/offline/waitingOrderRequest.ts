import type { Tx } from '@/database/db';
import { fetchLocalOrderControlByOrderId } from '@/database/tables/company/orderControlTable';
import { toUserContact } from '@/database/tables/orders/orderRowMappers';
import { fetchOrderById } from '@/database/tables/orders/orderTable';
import { fetchWaitingTitleCompany } from '@/database/tables/orders/waitingTitleCompanyTable';
import { fetchUserByIntId } from '@/database/tables/userTable';
import { getUserId } from '@/foundation/storage/sessionGetters';
import { readSurroundings } from '@/orders/details/orderSurroundings';
import type { ContactRequest, EditOrderRequestType } from '@/orders/requests/orderBody';
import { type CONTROL_FIELDS, controlFields, type TITLE_FIELDS } from '@/orders/requests/requestFields';
import type { EditedKey } from './editBase';
import { readClientDetails } from './waitingClient';

/** A person who is not in the phone's database is sent as their id: without it they would be removed from the order. */
const contactOf = (id: string | null, person: Parameters<typeof toUserContact>[0]) =>
  id ? ((person ? toUserContact(person) : { id }) as ContactRequest) : undefined;

/** The keys of an edit, except those that `controlFields` and `fetchWaitingTitleCompany` fill. */
export type RowKey = Exclude<
  EditedKey,
  (typeof CONTROL_FIELDS)[keyof typeof CONTROL_FIELDS] | (typeof TITLE_FIELDS)[number]
>;

/** 0 clears the order's position, since its address was typed anew. */
const coordinate = (value: number | null) => (value === 0 ? 0 : value || undefined);

/**
 * The request that sends an order to the office, built from the rows that an offline create or edit has written.
 * Undefined when the order is no longer in the phone's database.
 */
export async function waitingOrderRequest(
  uuid: string,
  isEdit: boolean,
  tx: Tx,
): Promise<EditOrderRequestType | undefined> {
  const [order] = await fetchOrderById(uuid, tx);
  if (!order) return undefined;
  const { orderId } = order;
  const around = await readSurroundings([order], tx);
  const [inspector] = order.inspector1 ? await fetchUserByIntId(order.inspector1, tx) : [];
  const [title] = await fetchWaitingTitleCompany(uuid, tx);
  const contact = contactOf(order.client, around.client(order.client));
  const client = contact && { ...contact, ...(await readClientDetails(uuid, order.client, tx)) };

  const [chosen] = around.orderPackages(orderId);
  // Every save lists the package's services too. Without them in the base, that would look like a change.
  const services = new Set([
    ...around.orderServices(orderId).flatMap(({ serviceuuid }) => serviceuuid ?? []),
    ...around
      .packageServices(chosen?.packageId)
      .flatMap(({ serviceId }) => around.service(serviceId)?.id ?? []),
  ]);

  const coupons = around.orderCoupons(orderId).flatMap(({ couponId, feeId }) => {
    const [coupon] = around.coupons(couponId);
    const fee = around.fee(feeId);
    return coupon && fee ? [{ cid: coupon.id, cdfid: fee.id }] : [];
  });

  return {
    ...controlFields(await fetchLocalOrderControlByOrderId(orderId, tx)),
    ...title,
    orderUUID: uuid,
    orderTypeId: around.orderType(order.orderTypeId)?.id,
    foundationTypeId: around.foundationType(order.foundationTypeId)?.id,
    state: around.state(order.state)?.id,
    squareFeet: Number(order.squareFeet) || null,
    yearBuilt: order.yearBuilt,
    salesPrice: order.salesPrice,
    scheduledDate: order.scheduledDate || undefined,
    createdDate: order.createdDate || undefined,
    addressLine1: order.addressLine1 ?? undefined,
    addressLine2: order.addressLine2 ?? undefined,
    city: order.city ?? undefined,
    zip: order.zip ?? undefined,
    county: order.county ?? undefined,
    latitude: coordinate(order.latitude),
    longitude: coordinate(order.longitude),
    packageId: chosen?.packageuuid || undefined,
    servicesId: [...services],
    client: client ?? (isEdit ? {} : undefined),
    buyersAgent: contactOf(order.buyersAgent, around.agent(order.buyersAgent)),
    sellersAgent: contactOf(order.sellersAgent, around.agent(order.sellersAgent)),
    createdById: await getUserId(),
    inspector1Id: inspector?.id,
    date: order.date ?? undefined,
    duration: String(order.duration),
    isInProgress: order.isInProgress ? 1 : 0,
    fees: around.orderFees(orderId).map(({ feeId, value }) => {
      const fee = around.fee(feeId);
      const ids = { id: fee?.id ?? '', feeId: feeId ?? undefined };
      return { ...ids, name: fee?.name ?? '', price: value ?? 0, warning: false };
    }),
    // An incomplete list would remove the missing coupon from the order. Without a list the office changes nothing.
    coupons: coupons.length === around.orderCoupons(orderId).length ? coupons : undefined,
    // An empty text would clear the office's date, which the phone may not have.
    closingDate: order.closingDate || (isEdit ? undefined : ''),
    source: order.source ?? 'android',
  } satisfies EditOrderRequestType & Record<RowKey, unknown>;
}
