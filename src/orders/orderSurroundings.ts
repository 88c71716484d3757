import { getAgents } from '@/database/agentTable';
import { getClients } from '@/database/clientTable';
import { fetchOfficeNames } from '@/database/companyOfficeTable';
import { getCoupons } from '@/database/couponTable';
import type { Tx } from '@/database/db';
import { getFees } from '@/database/feeTable';
import { toFoundationTypeDB } from '@/database/foundationTypeTable';
import { getOrderCoupons } from '@/database/orderCouponTable';
import { getOrderFees } from '@/database/orderFeeTable';
import { toOrderNoteDB } from '@/database/orderNoteTable';
import { getOrderPackages } from '@/database/orderPackageTable';
import { getOrderServices } from '@/database/orderServiceTable';
import type { OrderRow } from '@/database/orderTable';
import { toOrderTypeDB } from '@/database/orderTypeTable';
import { getPackageServices } from '@/database/packageServiceTable';
import { getPackages } from '@/database/packageTable';
import { relatedRecords } from '@/database/relatedRecords';
import * as tables from '@/database/schema';
import { getServices } from '@/database/serviceTable';
import { toStateDB } from '@/database/stateTable';
import { inspectorIdsOf } from './inspectionDetailFields';

const getNames = (rows: object[]) => rows as { intId: number; display: string | null }[];

/** Everything on the phone that the orders refer to or that refers to them: one statement a table. */
export async function readSurroundings(orders: readonly OrderRow[], tx: Tx) {
  const valuesOf = (...fields: (keyof OrderRow)[]) =>
    orders.flatMap((order) => fields.map((field) => order[field]));
  const ofOrders = <Read extends { orderId: number | null }>(
    table: string,
    read: (rows: object[]) => Read[],
  ) => relatedRecords<Read>(tx, table, 'orderId', valuesOf('orderId'), read);

  const notes = await ofOrders(tables.TABLE_ORDER_NOTE, toOrderNoteDB);
  const orderServices = await ofOrders(tables.TABLE_ORDER_SERVICE, getOrderServices);
  const orderPackages = await ofOrders(tables.TABLE_ORDER_PACKAGE, getOrderPackages);
  const orderFees = await ofOrders(tables.TABLE_ORDER_FEE, getOrderFees);
  const orderCoupons = await ofOrders(tables.TABLE_ORDER_COUPON, getOrderCoupons);
  const packageServices = await relatedRecords(
    tx,
    tables.TABLE_PACKAGE_SERVICE,
    'packageId',
    orderPackages.all.map(({ packageId }) => packageId),
    getPackageServices,
  );
  const offices = await fetchOfficeNames([...new Set(valuesOf('office'))], tx);

  const byId = <Read extends object>(
    table: string,
    column: keyof Read & string,
    read: (rows: object[]) => Read[],
    values: readonly unknown[],
  ) =>
    relatedRecords<Read>(tx, table, column, values, read).then(
      ({ of }) =>
        (id: unknown) =>
          of(id)[0],
    );

  return {
    notes: notes.of,
    orderServices: orderServices.of,
    orderPackages: orderPackages.of,
    orderFees: orderFees.of,
    orderCoupons: orderCoupons.of,
    packageServices: packageServices.of,
    office: (id: unknown) => offices.find((office) => office.id === id),
    state: await byId(tables.TABLE_STATE, 'intId', toStateDB, valuesOf('state')),
    client: await byId(tables.TABLE_CLIENT, 'id', getClients, valuesOf('client')),
    agent: await byId(tables.TABLE_AGENT, 'id', getAgents, valuesOf('buyersAgent', 'sellersAgent')),
    orderType: await byId(tables.TABLE_ORDER_TYPE, 'intId', toOrderTypeDB, valuesOf('orderTypeId')),
    foundationType: await byId(
      tables.TABLE_FOUNDATION_TYPE,
      'intId',
      toFoundationTypeDB,
      valuesOf('foundationTypeId'),
    ),
    user: await byId(tables.TABLE_USER, 'intId', getNames, [
      ...orders.flatMap(inspectorIdsOf),
      ...notes.all.map(({ ownerId }) => ownerId),
    ]),
    service: await byId(
      tables.TABLE_SERVICE,
      'sid',
      getServices,
      [...orderServices.all, ...packageServices.all].map(({ serviceId }) => serviceId),
    ),
    package: await byId(
      tables.TABLE_PACKAGE,
      'id',
      getPackages,
      orderPackages.all.map(({ packageuuid }) => packageuuid),
    ),
    fee: await byId(
      tables.TABLE_FEE,
      'feeId',
      getFees,
      orderFees.all.map(({ feeId }) => feeId),
    ),
    coupons: (
      await relatedRecords(
        tx,
        tables.TABLE_COUPON,
        'intId',
        orderCoupons.all.map(({ couponId }) => couponId),
        getCoupons,
      )
    ).of,
  };
}

export type Surroundings = Awaited<ReturnType<typeof readSurroundings>>;
