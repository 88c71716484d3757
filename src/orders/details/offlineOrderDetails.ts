import { db, type Tx } from '@/database/db';
import { relatedRecords } from '@/database/queries/relatedRecords';
import { TABLE_ORDER } from '@/database/schema';
import { toUserContact } from '@/database/tables/orders/orderRowMappers';
import { type OrderRow, toOrders } from '@/database/tables/orders/orderTable';
import { type Fees, toCoupons } from '@/orders/fees/fees';
import { fetchClientById } from '@/people/fetchClientById';
import type {
  Contact,
  InspectionDetail,
  NamedService,
  OrderPackage,
  TaxLine,
  UnreadPart,
} from './inspectionDetail';
import {
  digitsOf,
  inspectorFields,
  namedOrEmpty,
  orderServiceFields,
  partsThatLack,
  payAtCloseFirst,
  withoutEmptyFields,
} from './inspectionDetailFields';
import { readSurroundings, type Surroundings } from './orderSurroundings';

const contactOf = (person: Parameters<typeof toUserContact>[0]): Contact | undefined =>
  person ? withoutEmptyFields<Contact>(toUserContact(person)) : undefined;

/** Services that the phone does not know are left out. */
const servicesOf = (links: { serviceId: number | null }[], { service }: Surroundings): NamedService[] =>
  links.flatMap(({ serviceId }) => service(serviceId) ?? []).map(namedOrEmpty);

function packagesOf(orderId: number, around: Surroundings): OrderPackage[] {
  return around.orderPackages(orderId).flatMap((entry) => {
    const found = around.package(entry.packageuuid);
    if (!found) return [];
    const services = around.packageServices(entry.packageId).flatMap((link) => {
      const service = around.service(link.serviceId);
      return service ? [{ ...link, service: namedOrEmpty(service) }] : [];
    });
    const { pid: packageId, ...rest } = found;
    return withoutEmptyFields<OrderPackage>({
      ...entry,
      package: { ...rest, packageId, 'package-services': services },
    });
  });
}

const feesOf = (orderId: number, around: Surroundings): Fees[] =>
  around.orderFees(orderId).map(({ feeId, value }) => {
    const fee = around.fee(feeId);
    return fee
      ? { price: value ?? 0, name: fee.name ?? '', id: fee.id, feeId: fee.feeId }
      : { price: 0, name: '', id: '', feeId: 0 };
  });

/**
 * As `unreadParts`, from the phone's rows. The office sends no UUID for a service or package that it has retired; one of
 * another branch has a UUID, although the phone lacks its record. Fees and coupons are there of all branches.
 */
const unreadOnPhone = (orderId: number, around: Surroundings): UnreadPart[] =>
  partsThatLack({
    fees:
      around.orderFees(orderId).some(({ feeId, value }) => value && !around.fee(feeId)) ||
      around.orderCoupons(orderId).some(({ couponId }) => around.coupons(couponId).length === 0),
    services:
      around.orderServices(orderId).some(({ serviceuuid }) => !serviceuuid) ||
      around.orderPackages(orderId).some(({ packageuuid }) => !packageuuid),
  });

/** The columns that are copied unchanged. */
const OWN_FIELDS = [
  'id',
  'orderId',
  'date',
  'scheduledDate',
  'completedDate',
  'duration',
  'addressLine1',
  'addressLine2',
  'city',
  'county',
  'zip',
  'latitude',
  'longitude',
  'salesPrice',
  'grandTotal',
  'isCancelled',
  'hasSignature',
  'pacFlag',
  'rwSync',
  'hasTax',
  'taxesTotal',
  'feeTaxRate',
  'orderFeeTotalNoTaxWithDiscounts',
] as const;
type OwnFields = Pick<InspectionDetail, (typeof OWN_FIELDS)[number]>;

function toDetail(order: OrderRow, around: Surroundings): InspectionDetail {
  const { orderId } = order;
  const state = around.state(order.state);
  const client = contactOf(around.client(order.client));
  const buyersAgent = contactOf(around.agent(order.buyersAgent));
  const sellersAgent = contactOf(around.agent(order.sellersAgent));
  const orderType = around.orderType(order.orderTypeId);
  const links = around.orderServices(orderId);
  const services = orderServiceFields(payAtCloseFirst(servicesOf(links, around)));
  const unknown = links.flatMap(({ serviceId, serviceuuid }) =>
    serviceuuid && !around.service(serviceId) ? serviceuuid : [],
  );
  const [chosen] = around.orderPackages(orderId);
  return {
    ...withoutEmptyFields<OwnFields>(Object.fromEntries(OWN_FIELDS.map((field) => [field, order[field]]))),
    orderTaxes: (order.orderTaxes as TaxLine[] | null) || [],
    orderTaxesDetails: (order.orderTaxesDetails as TaxLine[] | null) || [],
    squareFeet: digitsOf(order.squareFeet),
    yearBuilt: digitsOf(order.yearBuilt),
    state: state?.name ?? undefined,
    stateAbbreviation: state?.abbreviation ?? undefined,
    stateObj: {
      ...namedOrEmpty(state),
      intId: String(state?.intId ?? ''),
      abbreviation: state?.abbreviation ?? '',
    },
    orderType: namedOrEmpty(orderType),
    orderTypeName: orderType?.name ?? undefined,
    foundationType: namedOrEmpty(around.foundationType(order.foundationTypeId)),
    office: namedOrEmpty(around.office(order.office)),
    client,
    clientUUID: order.client || undefined,
    clientDisplayName: client?.display,
    buyersAgent,
    buyersAgentDisplayName: buyersAgent?.display,
    sellersAgent,
    sellerAgentDisplayName: sellersAgent?.display,
    ...inspectorFields((field) => {
      const intId = order[field];
      return intId ? { intId, display: around.user(intId)?.display } : undefined;
    }),
    isCompleted: Boolean(order.completedDate),
    isPaid: Boolean(order.paidDate),
    hasPayments: order.paymentReceived,
    signed: Boolean(order.signedDate),
    orderFees: feesOf(orderId, around),
    orderCoupons: around.orderCoupons(orderId).map((row) => toCoupons(row, around.coupons(row.couponId))),
    ...services,
    hiddenServices: [...services.hiddenServices, ...unknown],
    hiddenPackage: around.package(chosen?.packageuuid) ? undefined : chosen?.packageuuid || undefined,
    unread: unreadOnPhone(orderId, around),
    orderPackages: packagesOf(orderId, around),
    notes: around.notes(orderId).map(({ id, intId, text, date, ownerId }) => ({
      id: id ?? intId,
      intId,
      text: text ?? undefined,
      date: date ?? undefined,
      userDisplayName: around.user(ownerId)?.display ?? '',
    })),
  };
}

/**
 * The details of orders, read from the phone's database in a few statements for all of them. `keys` are the orders'
 * UUIDs or their integer ids; unknown orders are left out.
 */
export async function offlineOrderDetails(
  keys: readonly string[] | readonly number[],
  on?: Tx,
): Promise<InspectionDetail[]> {
  if (keys.length === 0) return [];
  const read = async (tx: Tx) => {
    const column = typeof keys[0] === 'string' ? 'id' : 'orderId';
    const { orders } = await relatedRecords(tx, {
      orders: { table: TABLE_ORDER, column, values: keys, read: toOrders },
    });
    const surroundings = await readSurroundings(orders.all, tx);
    return orders.all.map((order) => toDetail(order, surroundings));
  };
  return on ? read(on) : db.readOnlyTransaction(read);
}

/** One order's details from the phone's database. A client who is missing there is fetched from the office. */
export async function fetchInspectionDetailsOffline(
  key: string | number,
): Promise<InspectionDetail | undefined> {
  const [detail] = await offlineOrderDetails(typeof key === 'string' ? [key] : [key]);
  if (!detail?.clientUUID || detail.client) return detail;
  const client = contactOf((await fetchClientById(detail.clientUUID))[0]);
  return { ...detail, client, clientDisplayName: client?.display };
}
