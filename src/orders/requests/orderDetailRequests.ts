import { logError } from '@/foundation/logger';
import {
  getAllInspectionsBaseUrl,
  getOrderBaseUrl,
  type RequestOptions,
} from '@/foundation/office/apiClient';
import * as queries from '@/foundation/office/officeQueries';
import { nothing, type OfficeRequest, officeGet, recordUrl, reject } from '@/foundation/office/officeRequest';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import { withoutEmptyFields } from '@/orders/details/inspectionDetailFields';
import { fetchInspectionDetailsOffline } from '@/orders/details/offlineOrderDetails';
import type { PacDetail, PayAtClose } from '@/orders/details/pacDetail';
import { type AnsweredOrder, toInspectionDetail } from '@/orders/details/toInspectionDetail';

// The service expects these blanks.
const expansions = (services: string) =>
  `${[
    queries.expandOffice,
    queries.expandInspectorGroup,
    queries.expandClient,
    queries.expandSellerAgent,
    queries.expandBuyerAgent,
    queries.expandOrderType,
    queries.expandNotes,
  ].join()}, ${queries.expandPackage}, ${[
    services,
    queries.expandFoundationType,
    queries.expandState,
    queries.expandOrderFees,
    queries.expandOrderCoupons,
  ].join()}, completedByUser`;
const FIELDS =
  'id, orderId, date, scheduledDate, completedDate, addressLine1, addressLine2, city, county, zip, squareFeet, yearBuilt, completedByUser, paymentReceived, duration, hasSignature, grandTotal, latitude, longitude, orderTypeName, salesPrice, hasPayments, pacFeeAmount, pacFlag, isCancelled';
const MORE_FIELDS = `${FIELDS}, reportNumber,taxesTotal,feeTaxRate,orderFeeTotalNoTaxWithDiscounts,hasTax,orderTaxes,orderTaxesDetails`;

const detailUrl = (baseUrl: string, orderUUID: string, fields: string, services: string) =>
  `${recordUrl(baseUrl, orderUUID)}?$expand=${expansions(services)}&$select=${fields}&$orderby=date asc`;

/** The office answers an unknown order with an empty list. */
const read = (answer: object, companyKey: string): InspectionDetail | undefined =>
  Array.isArray(answer) && answer.length === 0 ? undefined : toInspectionDetail(answer, companyKey);

const detailRequest =
  (
    name: string,
    baseUrl: (companyKey: string) => string,
    fields: string,
    services: string,
    log?: Pick<OfficeRequest<never, never>, 'logText' | 'logTag'>,
  ) =>
  (orderUUID: string, options?: RequestOptions): Promise<InspectionDetail | undefined> =>
    officeGet(name, (key) => detailUrl(baseUrl(key), orderUUID, fields, services), {
      ...options,
      ...log,
      onFailure: nothing,
      read,
    });

/**
 * The office's answer for an order, with every line of its fees and services. Null when the office does not know the order; rejects on any
 * other answer.
 */
export const fetchAnsweredOrder = (orderUUID: string): Promise<AnsweredOrder | null> =>
  officeGet(
    'fetchAnsweredOrder',
    (key) => detailUrl(getOrderBaseUrl(key), orderUUID, FIELDS, queries.expandAllOrderServices),
    {
      onFailure: reject,
      read: (answer) => {
        if (Array.isArray(answer) && answer.length === 0) return null;
        if (!answer?.id) throw new Error('The answer is no order');
        return withoutEmptyFields<AnsweredOrder>(answer);
      },
    },
  );

const ANY_USER = { logText: 'api call error => ', logTag: 'fetchAnyUserInspectionDetails' };

/** What an edit starts from: it has every line of the order's services. */
export const fetchInspectionDetails = detailRequest(
  'fetchInspectionDetails',
  getAllInspectionsBaseUrl,
  FIELDS,
  queries.expandAllOrderServices,
);

/** Includes the order's taxes and the number of its report. */
export const fetchAnyUserInspectionDetailsLive = detailRequest(
  'fetchAnyUserInspectionDetailsLive',
  getOrderBaseUrl,
  MORE_FIELDS,
  queries.expandOrderService,
  ANY_USER,
);

/** Reads an order from the phone's database by its UUID or integer id. Undefined when that fails. */
export async function fetchAnyUserInspectionDetails(
  key: string | number,
): Promise<InspectionDetail | undefined> {
  try {
    return await fetchInspectionDetailsOffline(key);
  } catch (error) {
    logError(ANY_USER.logText + error, ANY_USER.logTag);
    return undefined;
  }
}

const readPac = (answer: Omit<PacDetail, 'pac'> & { pac: PayAtClose[] }): PacDetail =>
  withoutEmptyFields({ ...answer, pac: answer.pac[0] ?? answer.pac });

export const fetchPacDetail = (orderUUID: string, options?: RequestOptions): Promise<PacDetail | undefined> =>
  officeGet(
    'fetchPacDetail',
    (key) =>
      `${recordUrl(getOrderBaseUrl(key), orderUUID)}?$select=id,closingDate&$expand=pac($expand=titleCompany;$select=*,isSigned,statusText)`,
    { ...options, onFailure: nothing, read: readPac },
  );
