import { AGENT_TABLE_STRUCTURE } from '@/database/tables/agentTable';
import { CLIENT_TABLE_STRUCTURE } from '@/database/tables/clientTable';
import { OFFICE_TABLE_STRUCTURE } from '@/database/tables/company/companyOfficeTable';
import { COMPANY_SETTINGS_TABLE_STRUCTURE } from '@/database/tables/company/companySettingsTable';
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
import { EVENT_TABLE_STRUCTURE, IS_OVERNIGHT } from '@/database/tables/eventTable';
import { ORDER_COUPON_TABLE_STRUCTURE } from '@/database/tables/orders/orderCouponTable';
import { ORDER_FEE_TABLE_STRUCTURE } from '@/database/tables/orders/orderFeeTable';
import { ORDER_NOTE_TABLE_STRUCTURE } from '@/database/tables/orders/orderNoteTable';
import { ORDER_PACKAGE_TABLE_STRUCTURE } from '@/database/tables/orders/orderPackageTable';
import { ORDER_SERVICE_TABLE_STRUCTURE } from '@/database/tables/orders/orderServiceTable';
import { TORDER_TABLE_STRUCTURE } from '@/database/tables/orders/orderTable';
import { waitingOrders } from '@/database/tables/orders/waitingOrderTable';
import { SYNC_TABLE_STRUCTURE } from '@/database/tables/syncTable';
import { TITLE_COMPANY_TABLE_STRUCTURE } from '@/database/tables/titleCompanyTable';
import { USER_TABLE_STRUCTURE } from '@/database/tables/userTable';
import { localId, type TableColumn, text } from './columns';
import * as names from './schema';

interface TableShape {
  name: string;
  columns: readonly TableColumn[];
  /** Columns by which rows are looked up; an index each, of all rows or of those that meet a condition. */
  lookedUpBy: readonly (string | readonly [column: string, condition: string])[];
}

const table = (
  name: string,
  columns: readonly TableColumn[],
  lookedUpBy: TableShape['lookedUpBy'] = [],
): TableShape => ({ name, columns, lookedUpBy });

/** Every table of the office data. */
export const OFFICE_TABLES: readonly TableShape[] = [
  table(names.TABLE_USER, USER_TABLE_STRUCTURE, ['intId']),
  table(names.TABLE_CLIENT, CLIENT_TABLE_STRUCTURE, ['id']),
  table(names.TABLE_OFFICE, OFFICE_TABLE_STRUCTURE),
  table(names.TABLE_FEE, FEE_TABLE_STRUCTURE),
  table(names.TABLE_COUPON, COUPON_TABLE_STRUCTURE),
  table(names.TABLE_ORDER_COUPON, ORDER_COUPON_TABLE_STRUCTURE, ['orderId', 'intId']),
  table(names.TABLE_PACKAGE, PACKAGE_TABLE_STRUCTURE),
  table(names.TABLE_SERVICE, SERVICE_TABLE_STRUCTURE),
  table(names.TABLE_PACKAGE_SERVICE, PACKAGE_SERVICE_TABLE_STRUCTURE),
  table(names.TABLE_ORDER_PACKAGE, ORDER_PACKAGE_TABLE_STRUCTURE, ['orderId']),
  table(names.TABLE_ORDER_SERVICE, ORDER_SERVICE_TABLE_STRUCTURE, ['orderId', 'id']),
  table(names.TABLE_AGENT, AGENT_TABLE_STRUCTURE, ['id']),
  table(names.TABLE_ORDER, TORDER_TABLE_STRUCTURE, ['orderId', 'id', 'date']),
  table(names.TABLE_STATE, STATE_TABLE_STRUCTURE),
  table(names.TABLE_FOUNDATION_TYPE, FOUNDATION_TYPE_TABLE_STRUCTURE),
  table(names.TABLE_ORDER_TYPE, ORDER_TYPE_TABLE_STRUCTURE),
  table(names.TABLE_ORDER_CONTROL, ORDER_CONTROL_TABLE_STRUCTURE, ['orderId', 'id']),
  table(names.TABLE_EVENT, EVENT_TABLE_STRUCTURE, [
    ...['id', 'intId', 'startDate', 'orderId', 'radonOrderId'],
    ['endDate', IS_OVERNIGHT],
  ]),
  table(names.TABLE_ORDER_FEE, ORDER_FEE_TABLE_STRUCTURE, ['orderId', 'id']),
  table(names.TABLE_SYNC, SYNC_TABLE_STRUCTURE),
  table(names.TABLE_WAITING_ORDER, waitingOrders.columns),
  table(names.TABLE_TITLE_COMPANY, TITLE_COMPANY_TABLE_STRUCTURE),
  table(names.TABLE_COMPANY_SETTINGS, COMPANY_SETTINGS_TABLE_STRUCTURE),
  table(names.TABLE_ORDER_NOTE, ORDER_NOTE_TABLE_STRUCTURE, ['orderId', 'intId']),
  table(names.TABLE_OFFICE_SETTING, OFFICE_SETTING_TABLE_STRUCTURE),
  table(names.TABLE_OWNER, [localId, text('companyKey')]),
];
