import {
  ALARM_CODE_CONTROL,
  CLIENT_ATTENDING_CONTROL,
  GATE_CODE_CONTROL,
  LOCKBOX_CODE_CONTROL,
  OCCUPIED_CONTROL,
  UTILITY_CONTROL,
} from '@/foundation/constants/appConstants';
import type { TableColumn } from './columns';

/** The file is this name followed by ".db". */
export const DB_NAME = 'QAV-Mobile-Database1';
export const DB_VERSION = 8;

export const TABLE_USER = 'User';
export const TABLE_OFFICE = 'Office';
export const TABLE_CLIENT = 'Client';
export const TABLE_AGENT = 'Agent';
export const TABLE_FEE = 'Fee';
export const TABLE_COUPON = 'Coupon';
export const TABLE_PACKAGE = 'Package';
export const TABLE_PACKAGE_SERVICE = 'PackageService';
export const TABLE_SERVICE = 'Service';
export const TABLE_STATE = 'State';
export const TABLE_FOUNDATION_TYPE = 'FoundationType';
export const TABLE_ORDER_TYPE = 'OrderType';
export const TABLE_ORDER = 'TOrder';
export const TABLE_ORDER_CONTROL = 'OrderControl';
export const TABLE_ORDER_PACKAGE = 'OrderPackage';
export const TABLE_ORDER_SERVICE = 'OrderService';
export const TABLE_ORDER_FEE = 'OrderFee';
export const TABLE_ORDER_COUPON = 'OrderCoupon';
export const TABLE_ORDER_NOTE = 'OrderNote';
export const TABLE_EVENT = 'Event';
export const TABLE_SYNC = 'Sync';
export const TABLE_TITLE_COMPANY = 'TitleCompany';
export const TABLE_COMPANY_SETTINGS = 'CompanySettings';
export const TABLE_OFFICE_SETTING = 'OfficeSetting';
export const TABLE_WAITING_ORDER = 'WaitingOrder';
export const TABLE_OWNER = 'Owner';

/** The tables whose rows belong to an order by its number. */
export const ORDER_PARTS = [
  TABLE_ORDER_CONTROL,
  TABLE_ORDER_PACKAGE,
  TABLE_ORDER_SERVICE,
  TABLE_ORDER_FEE,
  TABLE_ORDER_COUPON,
  TABLE_ORDER_NOTE,
] as const;

// What a waiting change in the queue does
export const CREATE_ORDER_SYNC_PROCESS = 'CREATE_ORDER';
export const EDIT_ORDER_SYNC_PROCESS = 'EDIT_ORDER';
export const DELETE_ORDER_SYNC_PROCESS = 'DELETE_ORDER';
export const DELETE_EVENT_SYNC_PROCESS = 'DELETE_EVENT';
export const DELETE_RECURRING_EVENT_SYNC_PROCESS = 'DELETE_RECURRING_EVENT';
export const EDIT_SINGLE_EVENT_SYNC_PROCESS = 'EDIT_SINGLE_EVENT';
export const EDIT_RECURRENCE_EVENT_SYNC_PROCESS = 'EDIT_RECURRENCE_EVENT';

// An order's access codes and conditions, as its control rows name them
export const CODE_GATE_CODE = GATE_CODE_CONTROL;
export const CODE_ALARM_CODE = ALARM_CODE_CONTROL;
export const CODE_LOCKBOX_CODE = LOCKBOX_CODE_CONTROL;
export const CODE_UTILITIES_ON = UTILITY_CONTROL;
export const CODE_CLIENT_ATTENDING = CLIENT_ATTENDING_CONTROL;
export const CODE_OCCUPIED = OCCUPIED_CONTROL;

/** Single quotes: the browser's SQLite and Node's refuse a double-quoted text. */
export const columnDefinition = ({ name, queryType, defaultValue }: TableColumn): string =>
  `${name} ${queryType}${defaultValue === undefined ? '' : ` DEFAULT '${defaultValue}'`}`;

export const createTableQuery = (table: string, columns: readonly TableColumn[]): string =>
  `CREATE TABLE IF NOT EXISTS ${table}(${columns.map(columnDefinition).join(',')});`;

export const getDropTableQuery = (table: string): string => `DROP TABLE IF EXISTS ${table};`;
