import { OLD_PAC_FEE_NAME, PAC_FEE_NAME } from '@/foundation/constants/appConstants';
import { readPrice, removeSpecialCharacterAndGetNumber } from '@/foundation/format/numbers';
import { getApiBaseUrl } from '@/foundation/office/apiClient';
import { officeGet, reject } from '@/foundation/office/officeRequest';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import { type FeeRow, mergeFees } from './feeList';
import { getAllCoupons } from './getAllCoupons';
import type { FeeSummaryItem } from './priceHelpers';

/** What the suggested fees of a draft depend on. What was never set is left out. */
interface FeeSummaryV2Request {
  yearBuilt?: string;
  squareFeet: number | null;
  salesPrice: number | null;
  address1?: string;
  address2?: string;
  city?: string;
  zipcode?: string;
  stateId?: string;
  servicesId?: string[];
  packageId?: string;
  orderTypeId?: string;
  foundationTypeId?: string;
}

function feeSummaryRequest(order: OrderFilledData): FeeSummaryV2Request {
  const { PROPERTY_INFO: property, PROPERTY_ADDRESS: address } = order;
  const { selectedPackage, selectedServices = [] } = order.PACKAGES_AND_SERVICES;
  const inPackage = selectedPackage?.['package-services']?.map(({ service }) => service) ?? [];
  return {
    yearBuilt: String(property.yearBuilt || ''),
    squareFeet: removeSpecialCharacterAndGetNumber(property.sqft),
    salesPrice: readPrice(property.salesPrice),
    address1: address.address1,
    address2: address.address2,
    city: address.city,
    stateId: address.state?.value,
    zipcode: address.zipcode,
    packageId: selectedPackage?.id,
    orderTypeId: order.TYPE_OF_INSPECTION.id,
    foundationTypeId: order.FOUNDATION_TYPE.id,
    servicesId: [...inPackage, ...selectedServices].flatMap(({ id }) => id || []),
  };
}

const QUERY_KEYS = [
  'yearBuilt',
  'squareFeet',
  'salesPrice',
  'address1',
  'address2',
  'city',
  'stateId',
  'zipcode',
  'packageId',
  'orderTypeId',
  'foundationTypeId',
] as const;

function feeQuery(request: FeeSummaryV2Request): string {
  const pair = (key: string, value: string | number | null | undefined) =>
    value ? `${key === 'yearBuilt' ? '' : '&'}${key}=${encodeURIComponent(value)}` : '';
  return [
    ...QUERY_KEYS.map((key) => pair(key, request[key])),
    ...(request.servicesId ?? []).map((id) => pair('servicesIds[]', id)),
  ].join('');
}

/** Not the old pay-at-close fee: no screen would show that the order has it. */
function readRows({ data }: { data: FeeRow[] }): FeeRow[] {
  const payAtClose = data.filter(({ name }) => name === PAC_FEE_NAME).slice(0, 1);
  const leftOut = ['', PAC_FEE_NAME, OLD_PAC_FEE_NAME];
  return [...payAtClose, ...data.filter(({ name }) => !leftOut.includes(name))];
}

/** The fees that apply to an order, with the amounts that the office suggests. Pay at close comes first. */
const getFeeSummaryV2 = (request: FeeSummaryV2Request): Promise<FeeRow[]> =>
  officeGet('getFeeSummary', (key) => `${getApiBaseUrl(key)}/fee-summary-v2?${feeQuery(request)}`, {
    onFailure: reject,
    read: readRows,
  });

/** The fees of a draft, ready to be edited. Rejects when the office can't be asked for all of it. */
export async function fetchFeeList(order: OrderFilledData): Promise<FeeSummaryItem[]> {
  const rows = await getFeeSummaryV2(feeSummaryRequest(order));
  return mergeFees({
    rows,
    coupons: await getAllCoupons(),
    stored: order.FEES.orderFees,
    isStoredOrder: Boolean(order.EDIT_SETTINGS?.orderUUID),
  });
}
