import type { Tx } from '@/database/db';
import { fetchLocalOrderControlByOrderId } from '@/database/tables/company/orderControlTable';
import { toUserContact } from '@/database/tables/orders/orderRowMappers';
import { fetchOrderById } from '@/database/tables/orders/orderTable';
import { fetchWaitingTitleCompany } from '@/database/tables/orders/waitingTitleCompanyTable';
import { fetchUserByIntId } from '@/database/tables/userTable';
import { getUserId } from '@/foundation/storage/sessionGetters';
import { readSurroundings } from '@/orders/details/orderSurroundings';
import type { ContactRequest, EditOrderRequestType } from '@/orders/requests/orderRequest';
import { type CONTROL_FIELDS, controlFields, type TITLE_FIELDS } from '@/orders/requests/requestFields';
import type { EditedKey } from './editBase';
import { readClientDetails } from './waitingClient';

/** A person whom the phone does not know is named by his id: left out, he would leave the order. */
const contactOf = (id: string | null, person: Parameters<typeof toUserContact>[0]) =>
  id ? ((person ? toUserContact(person) : { id }) as ContactRequest) : undefined;

/** The keys of an edit, except those that `controlFields` and `fetchWaitingTitleCompany` fill. */
export type RowKey = Exclude<
  EditedKey,
  (typeof CONTROL_FIELDS)[keyof typeof CONTROL_FIELDS] | (typeof TITLE_FIELDS)[number]
>;

/** 0 takes the position off the order: its address was typed anew. */
const coordinate = (value: number | null) => (value === 0 ? 0 : value || undefined);

/**
 * The request that brings an order of the phone to the office, from the rows that an offline create or edit
 * has left. Nothing when the order is no longer here.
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
  // every save lists the package's services too; a base without them would make that look like a change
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
    // a list that lacks one would take it off the order; without a list the office's own stays
    coupons: coupons.length === around.orderCoupons(orderId).length ? coupons : undefined,
    // the phone may not know the office's date: an empty one would clear it
    closingDate: order.closingDate || (isEdit ? undefined : ''),
    source: order.source ?? 'android',
  } satisfies EditOrderRequestType & Record<RowKey, unknown>;
}
