import type { Tx } from '@/database/db';
import { relatedRecords } from '@/database/queries/relatedRecords';
import * as tables from '@/database/schema';
import { getAgents } from '@/database/tables/agentTable';
import { getClients } from '@/database/tables/clientTable';
import type { OfficeName } from '@/database/tables/company/companyOfficeTable';
import { getCoupons } from '@/database/tables/company/couponTable';
import { getFees } from '@/database/tables/company/feeTable';
import { toFoundationTypeDB } from '@/database/tables/company/foundationTypeTable';
import { toOrderTypeDB } from '@/database/tables/company/orderTypeTable';
import { getPackageServices } from '@/database/tables/company/packageServiceTable';
import { getPackages } from '@/database/tables/company/packageTable';
import { getServices } from '@/database/tables/company/serviceTable';
import { toStateDB } from '@/database/tables/company/stateTable';
import { getOrderCoupons } from '@/database/tables/orders/orderCouponTable';
import { getOrderFees } from '@/database/tables/orders/orderFeeTable';
import { toOrderNoteDB } from '@/database/tables/orders/orderNoteTable';
import { getOrderPackages } from '@/database/tables/orders/orderPackageTable';
import { getOrderServices } from '@/database/tables/orders/orderServiceTable';
import type { OrderRow } from '@/database/tables/orders/orderTable';
import { inspectorIdsOf } from './inspectionDetailFields';

const getOffices = (rows: object[]) => rows as OfficeName[];
const getNames = (rows: object[]) => rows as { intId: number; display: string | null }[];

const one =
  <Read>({ of }: { of: (value: unknown) => Read[] }) =>
  (value: unknown) =>
    of(value)[0];

/** Reads all records that the orders refer to, or that refer to them, in three statements. */
export async function readSurroundings(orders: readonly OrderRow[], tx: Tx) {
  const valuesOf = (...fields: (keyof OrderRow)[]) =>
    orders.flatMap((order) => fields.map((field) => order[field]));
  const ofOrder = { column: 'orderId', values: valuesOf('orderId') } as const;
  const near = await relatedRecords(tx, {
    notes: { table: tables.TABLE_ORDER_NOTE, ...ofOrder, read: toOrderNoteDB },
    orderServices: { table: tables.TABLE_ORDER_SERVICE, ...ofOrder, read: getOrderServices },
    orderPackages: { table: tables.TABLE_ORDER_PACKAGE, ...ofOrder, read: getOrderPackages },
    orderFees: { table: tables.TABLE_ORDER_FEE, ...ofOrder, read: getOrderFees },
    orderCoupons: { table: tables.TABLE_ORDER_COUPON, ...ofOrder, read: getOrderCoupons },
    office: { table: tables.TABLE_OFFICE, column: 'id', values: valuesOf('office'), read: getOffices },
    state: { table: tables.TABLE_STATE, column: 'intId', values: valuesOf('state'), read: toStateDB },
    client: { table: tables.TABLE_CLIENT, column: 'id', values: valuesOf('client'), read: getClients },
    agent: {
      table: tables.TABLE_AGENT,
      column: 'id',
      values: valuesOf('buyersAgent', 'sellersAgent'),
      read: getAgents,
    },
    orderType: {
      table: tables.TABLE_ORDER_TYPE,
      column: 'intId',
      values: valuesOf('orderTypeId'),
      read: toOrderTypeDB,
    },
    foundationType: {
      table: tables.TABLE_FOUNDATION_TYPE,
      column: 'intId',
      values: valuesOf('foundationTypeId'),
      read: toFoundationTypeDB,
    },
  });
  const far = await relatedRecords(tx, {
    packageServices: {
      table: tables.TABLE_PACKAGE_SERVICE,
      column: 'packageId',
      values: near.orderPackages.all.map(({ packageId }) => packageId),
      read: getPackageServices,
    },
    package: {
      table: tables.TABLE_PACKAGE,
      column: 'id',
      values: near.orderPackages.all.map(({ packageuuid }) => packageuuid),
      read: getPackages,
    },
    fee: {
      table: tables.TABLE_FEE,
      column: 'feeId',
      values: near.orderFees.all.map(({ feeId }) => feeId),
      read: getFees,
    },
    coupons: {
      table: tables.TABLE_COUPON,
      column: 'intId',
      values: near.orderCoupons.all.map(({ couponId }) => couponId),
      read: getCoupons,
    },
    user: {
      table: tables.TABLE_USER,
      column: 'intId',
      values: [...orders.flatMap(inspectorIdsOf), ...near.notes.all.map(({ ownerId }) => ownerId)],
      read: getNames,
    },
  });
  const { service } = await relatedRecords(tx, {
    service: {
      table: tables.TABLE_SERVICE,
      column: 'sid',
      values: [...near.orderServices.all, ...far.packageServices.all].map(({ serviceId }) => serviceId),
      read: getServices,
    },
  });

  return {
    notes: near.notes.of,
    orderServices: near.orderServices.of,
    orderPackages: near.orderPackages.of,
    orderFees: near.orderFees.of,
    orderCoupons: near.orderCoupons.of,
    packageServices: far.packageServices.of,
    coupons: far.coupons.of,
    office: one(near.office),
    state: one(near.state),
    client: one(near.client),
    agent: one(near.agent),
    orderType: one(near.orderType),
    foundationType: one(near.foundationType),
    user: one(far.user),
    service: one(service),
    package: one(far.package),
    fee: one(far.fee),
  };
}

export type Surroundings = Awaited<ReturnType<typeof readSurroundings>>;
