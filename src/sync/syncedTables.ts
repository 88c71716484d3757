import type { TableColumn } from '@/database/columns';
import * as names from '@/database/schema';
import { AGENT_TABLE_STRUCTURE } from '@/database/tables/agentTable';
import { CLIENT_TABLE_STRUCTURE } from '@/database/tables/clientTable';
import { COUPON_TABLE_STRUCTURE } from '@/database/tables/company/couponTable';
import { FEE_TABLE_STRUCTURE } from '@/database/tables/company/feeTable';
import { FOUNDATION_TYPE_TABLE_STRUCTURE } from '@/database/tables/company/foundationTypeTable';
import { OFFICE_SETTING_TABLE_STRUCTURE } from '@/database/tables/company/officeSettingTable';
import { ORDER_CONTROL_TABLE_STRUCTURE } from '@/database/tables/company/orderControlTable';
import { ORDER_TYPE_TABLE_STRUCTURE } from '@/database/tables/company/orderTypeTable';
import { PACKAGE_SERVICE_TABLE_STRUCTURE } from '@/database/tables/company/packageServiceTable';
import { PACKAGE_TABLE_STRUCTURE } from '@/database/tables/company/packageTable';
import { SERVICE_TABLE_STRUCTURE } from '@/database/tables/company/serviceTable';
import { STATE_TABLE_STRUCTURE } from '@/database/tables/company/stateTable';
import { EVENT_TABLE_STRUCTURE } from '@/database/tables/eventTable';
import { ORDER_COUPON_TABLE_STRUCTURE } from '@/database/tables/orders/orderCouponTable';
import { ORDER_FEE_TABLE_STRUCTURE } from '@/database/tables/orders/orderFeeTable';
import { ORDER_NOTE_TABLE_STRUCTURE } from '@/database/tables/orders/orderNoteTable';
import { ORDER_PACKAGE_TABLE_STRUCTURE } from '@/database/tables/orders/orderPackageTable';
import { ORDER_SERVICE_TABLE_STRUCTURE } from '@/database/tables/orders/orderServiceTable';
import { TORDER_TABLE_STRUCTURE } from '@/database/tables/orders/orderTable';
import { INSPECTOR_FIELDS } from '@/foundation/constants/inspectorFields';
import { OFFICE_SETTING_KEYS } from '@/foundation/constants/settingKeys';

/** The parameters of the queries. Read once per pull, so that counts and pages use the same filter. */
export interface Asker {
  /** The company's API base URL. */
  base: string;
  officeId: string;
  userId: string;
  seesAllInspections: boolean;
  /** Orders and events before this date and time are not synced. */
  since: string;
}

/** Whether `$skip` and `$limit` come before or after the query. "ids" is not paged: the URL lists the order ids. */
type Layout = 'pageFirst' | 'queryFirst' | 'ids';

export interface SyncedTable {
  name: string;
  /** The column that identifies a record. */
  key: string;
  /** The column by which single records are asked for. */
  soughtBy: string;
  columns: readonly TableColumn[];
  path: string;
  layout: Layout;
  query?: (asker: Asker) => string;
  expand?: string;
  /** The `$select` of the page requests; counts omit it. */
  select?: string;
  /** For tables that are filtered by order: the number of order ids per request. */
  idsPerChunk?: number;
  /** The number of parallel requests. */
  inFlight: number;
  /** Extracts the records from a response that wraps them. */
  listOf?: (page: unknown) => unknown;
  /** Whether a failed count ends the cycle before anything is written, or is recorded like a failed page. */
  countFailure: 'ends' | 'isFailedPage';
  /** The progress of the first download once the table's pages are counted. It takes the tables in this order. */
  percent: number;
  /** The operation's name in the log when a count fails. */
  urlList: string;
}

const INSPECTORS = INSPECTOR_FIELDS.map((field) => `${field}($select=intId)`).join();
const ORDER_QUERY = `$select=*,grandTotal,hasTax,taxesTotal,feeTaxRate,orderTaxes,orderTaxesDetails&$expand=${INSPECTORS},state($select=intId),buyersAgent($select=id),sellersAgent($select=id),client($select=id),orderType($select=id),office($select=id)`;
const ofOffice = (filter: string) => (asker: Asker) =>
  `$filter=${filter} and office/any{id eq {${asker.officeId}}}`;
const withName = ofOffice('name ne {}');

const table = (
  name: string,
  columns: readonly TableColumn[],
  path: string,
  urlList: string,
  rest: Partial<SyncedTable> & Pick<SyncedTable, 'percent'>,
): SyncedTable => ({
  name,
  columns,
  path,
  urlList,
  key: 'id',
  soughtBy: rest.key ?? 'id',
  layout: 'pageFirst',
  inFlight: 5,
  countFailure: 'ends',
  ...rest,
});

/** The synced tables, in the order in which they are compared. */
export const syncedTables: readonly SyncedTable[] = [
  table(names.TABLE_ORDER, TORDER_TABLE_STRUCTURE, '/orders', 'getAllOrdersURL', {
    percent: 10,
    soughtBy: 'orderId',
    query: ({ since }) => `${ORDER_QUERY}&$filter=date ge {${since}}`,
    inFlight: 3,
  }),
  table(names.TABLE_EVENT, EVENT_TABLE_STRUCTURE, '/event', 'getAllEventsURL', {
    percent: 100,
    query: ({ since, seesAllInspections, userId }) =>
      `$filter=startDate ge {${since}}${seesAllInspections ? '' : ` and user/any{id eq {${userId}}}`}`,
    inFlight: 3,
  }),
  table(names.TABLE_AGENT, AGENT_TABLE_STRUCTURE, '/agent', 'fetchAllAgentsURL', {
    percent: 34,
    query: ofOffice('isActive eq {true} and first ne {} and last ne {}'),
    countFailure: 'isFailedPage',
  }),
  table(
    names.TABLE_OFFICE_SETTING,
    OFFICE_SETTING_TABLE_STRUCTURE,
    '/officeSetting',
    'fetchAllOfficeSettingsURL',
    { percent: 38, query: ofOffice(`key in {${OFFICE_SETTING_KEYS.join(', ')}}`) },
  ),
  table(names.TABLE_CLIENT, CLIENT_TABLE_STRUCTURE, '/client', 'fetchAllClientURL', {
    percent: 42,
    layout: 'queryFirst',
    query: () => '$filter=isActive eq {true} and first ne {}',
    countFailure: 'isFailedPage',
  }),
  table(names.TABLE_FEE, FEE_TABLE_STRUCTURE, '/fee', 'fetchAllFeeURL', {
    percent: 46,
    countFailure: 'isFailedPage',
  }),
  table(names.TABLE_COUPON, COUPON_TABLE_STRUCTURE, '/coupon', 'getAllCouponsURL', { percent: 50 }),
  table(
    names.TABLE_FOUNDATION_TYPE,
    FOUNDATION_TYPE_TABLE_STRUCTURE,
    '/foundation-type',
    'getAllFoundationTypesURL',
    { percent: 54, query: withName },
  ),
  table(names.TABLE_PACKAGE, PACKAGE_TABLE_STRUCTURE, '/package', 'getAllPackagesURL', {
    percent: 58,
    query: withName,
  }),
  table(names.TABLE_SERVICE, SERVICE_TABLE_STRUCTURE, '/service', 'getAllServices', {
    percent: 62,
    query: withName,
  }),
  table(
    names.TABLE_PACKAGE_SERVICE,
    PACKAGE_SERVICE_TABLE_STRUCTURE,
    '/package-service',
    'getAllPackageServicesURL',
    { percent: 66, query: withName, expand: 'package($select=id),service($select=id)' },
  ),
  table(names.TABLE_STATE, STATE_TABLE_STRUCTURE, '/states', 'getAllStateURL', {
    percent: 70,
    countFailure: 'isFailedPage',
  }),
  table(names.TABLE_ORDER_TYPE, ORDER_TYPE_TABLE_STRUCTURE, '/order-type', 'getAllOrderTypesURL', {
    percent: 92,
    query: withName,
  }),
  table(names.TABLE_ORDER_COUPON, ORDER_COUPON_TABLE_STRUCTURE, '/order-coupon', 'getAllOrderCouponsURL', {
    percent: 74,
    key: 'intId',
    idsPerChunk: 50,
  }),
  table(
    names.TABLE_ORDER_CONTROL,
    ORDER_CONTROL_TABLE_STRUCTURE,
    '/fetch-multi-custom-widget-value',
    'getAllInspectionControlsURL',
    { percent: 78, layout: 'ids', idsPerChunk: 75, listOf: (page) => (page as { data?: unknown }).data },
  ),
  table(names.TABLE_ORDER_NOTE, ORDER_NOTE_TABLE_STRUCTURE, '/order-note', 'getAllOrderNotesURL', {
    percent: 82,
    key: 'intId',
    idsPerChunk: 50,
  }),
  table(
    names.TABLE_ORDER_PACKAGE,
    ORDER_PACKAGE_TABLE_STRUCTURE,
    '/order-package',
    'getAllOrderPackagesURL',
    { percent: 84, key: 'orderId', expand: 'package($select=id),order($select=id)', idsPerChunk: 50 },
  ),
  table(
    names.TABLE_ORDER_SERVICE,
    ORDER_SERVICE_TABLE_STRUCTURE,
    '/order-service',
    'getAllOrderServicesURL',
    { percent: 88, expand: 'service($select=id),order($select=id)', idsPerChunk: 50 },
  ),
  table(names.TABLE_ORDER_FEE, ORDER_FEE_TABLE_STRUCTURE, '/order-fee', 'getAllOrderFeesURL', {
    percent: 96,
    select: '*,originalValue',
    idsPerChunk: 50,
  }),
];

export function syncedTable(name: string): SyncedTable {
  const found = syncedTables.find((each) => each.name === name);
  if (!found) throw new Error(`No table ${name} is copied from the office`);
  return found;
}
