import type { OfficeRecord } from '@/database/columns';
import type { OrderControlRow } from '@/database/tables/company/orderControlTable';
import * as constants from '@/foundation/constants/appConstants';
import { INSPECTOR_FIELDS } from '@/foundation/constants/inspectorFields';
import { asList } from '@/foundation/lists';
import {
  getApiBaseUrl,
  getControlsDetailUrl,
  getOrderBaseUrl,
  type RequestOptions,
} from '@/foundation/office/apiClient';
import { expandAllOrderServices } from '@/foundation/office/officeQueries';
import { nothing, officeGet, recordUrl, reject, unchecked } from '@/foundation/office/officeRequest';

const INSPECTORS = INSPECTOR_FIELDS.map((field) => `${field}($select=intId)`).join();
const WHOLE_ORDER = `$expand=${INSPECTORS},state($select=intId),buyersAgent,sellersAgent,client,orderType($select=id),orderFees($expand=fees),office($select=id),orderType($select=id,intId),orderPackages($expand=Package),${expandAllOrderServices}&$select=*,grandTotal,hasTax,taxesTotal,feeTaxRate,orderTaxes,orderTaxesDetails`;

interface WholeOrder {
  order: OfficeRecord & { id: string; orderId: number };
  events: OfficeRecord[];
}

/**
 * An order with all of its records, to be stored on the phone. Undefined when a request fails or the office does not
 * know the order.
 */
export async function fetchSingleInspectionAllTableData(
  orderUUID: string,
  options?: RequestOptions,
): Promise<WholeOrder | undefined> {
  const name = 'fetchSingleInspectionAllTableData';
  const read = <Answer>(rest: string) =>
    officeGet<Answer, never>(name, (key) => recordUrl(getOrderBaseUrl(key), orderUUID) + rest, {
      read: unchecked,
      ...options,
      onFailure: reject,
      logText: 'api call error => ',
      logTag: name,
    });
  try {
    const [order, events] = await Promise.all([
      read<WholeOrder['order']>(`?${WHOLE_ORDER}`),
      read<OfficeRecord[]>('/events'),
    ]);
    return order?.id && order.orderId ? { order, events: asList(events) } : undefined;
  } catch {
    return undefined;
  }
}

/** The coupons of an order. Undefined when the request fails or its answer is no list. */
export const fetchCouponsOfOrder = (
  orderId: number,
  options?: RequestOptions,
): Promise<OfficeRecord[] | undefined> =>
  officeGet(
    'fetchCouponsOfOrder',
    (key) => `${getApiBaseUrl(key)}/order-coupon?$skip=0&$limit=500&$filter=orderId in {${orderId}}`,
    { ...options, onFailure: nothing, read: (answer) => (Array.isArray(answer) ? answer : undefined) },
  );

/** The access codes of an order, then the answers to the questions about its property. */
export const CONTROL_NAMES = [
  constants.ALARM_CODE_CONTROL,
  constants.GATE_CODE_CONTROL,
  constants.LOCKBOX_CODE_CONTROL,
  constants.OCCUPIED_CONTROL,
  constants.CLIENT_ATTENDING_CONTROL,
  constants.UTILITY_CONTROL,
];

const controlsRequest =
  <Otherwise>(name: string, onFailure: (error: unknown) => Otherwise) =>
  (orderId: number, options?: RequestOptions): Promise<OrderControlRow[] | Otherwise> =>
    officeGet(
      name,
      (key) =>
        `${getControlsDetailUrl(key)}?orderIds[]=${orderId}${CONTROL_NAMES.map((control) => `&controlNames[]=${control}`).join('')}`,
      { ...options, onFailure, read: ({ data }: { data: OrderControlRow[] }) => [...data] },
    );

/** Undefined when the request fails. */
export const fetchInspectionControlsByIntId = controlsRequest('fetchInspectionControlsByIntId', nothing);
/** Rejects on a failure. */
export const fetchControls = controlsRequest('fetchControls', reject);
