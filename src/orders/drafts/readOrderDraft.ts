import { fetchCoupons } from '@/database/tables/company/couponTable';
import { fetchLocalOrderControlByOrderId } from '@/database/tables/company/orderControlTable';
import { fetchStateById, fetchStateByintId } from '@/database/tables/company/stateTable';
import { fetchOrderById } from '@/database/tables/orders/orderTable';
import { fetchUserByIntId } from '@/database/tables/userTable';
import { fetchInspectionDetailsOffline } from '@/orders/details/offlineOrderDetails';
import type { PayAtClose, TitleCompany } from '@/orders/details/pacDetail';
import { getAllCoupons } from '@/orders/fees/getAllCoupons';
import { readWaitingOrder } from '@/orders/offline/waitingOrder';
import type { ContactRequest, CreateOrderRequestType, PersonDetails } from '@/orders/requests/orderBody';
import { fetchInspectionDetails, fetchPacDetail } from '@/orders/requests/orderDetailRequests';
import { fetchControls } from '@/orders/requests/orderRecords';
import { ADDRESS_AND_NOTES, filledFields } from '@/orders/requests/requestFields';
import type { OrderFilledData } from './drafts';
import { orderDraft } from './orderDraft';
import { orderEditRequest } from './orderEditRequest';

type Draft = Partial<OrderFilledData>;

/** The names of a title company's fields: in the draft, in the office's record and in an order's request. */
const COMPANY_FIELDS: [string, keyof TitleCompany, keyof CreateOrderRequestType][] = [
  ['id', 'id', 'titleId'],
  ['name', 'name', 'titleName'],
  ['phone', 'phoneNumber', 'titlePhone'],
  ['email', 'email', 'titleEmail'],
  ['contact', 'contact', 'titleContact'],
  ['address1', 'addressLine1', 'titleAddress1'],
  ['address2', 'addressLine2', 'titleAddress2'],
  ['city', 'city', 'titleCity'],
  ['zipcode', 'postalCode', 'titleZip'],
];

async function payAtCloseFromOffice(orderUUID: string): Promise<Draft> {
  const detail = await fetchPacDetail(orderUUID);
  if (!detail) throw new Error('Failed to fetch how the inspection is paid at closing');
  const { isSigned, titleCompany: company }: PayAtClose = Array.isArray(detail.pac) ? {} : detail.pac;
  const [state] = company?.stateId ? await fetchStateByintId(company.stateId) : [];
  return {
    PAC_CLOSING_DATE: { PACClosingDate: detail.closingDate },
    PAC_COMPANY: company
      ? { ...Object.fromEntries(COMPANY_FIELDS.map(([field, name]) => [field, company[name]])), state }
      : {},
    PAC_ORDER: { isSigned },
  };
}

/** `id` is the integer id of a state that was chosen in the pay-at-close step, or the UUID from a loaded order. */
const findState = (id: string | number) =>
  Number(id) ? fetchStateByintId(Number(id)) : fetchStateById(String(id));

/** The phone's database has only a title company that was entered offline and is not sent yet. */
async function payAtCloseFromPhone(orderUUID: string): Promise<Draft> {
  const [order] = await fetchOrderById(orderUUID);
  const title = (await readWaitingOrder(orderUUID))?.changes.titleCompany?.after;
  const [state] = title?.titleStateId ? await findState(title.titleStateId) : [];
  return {
    PAC_CLOSING_DATE: order?.closingDate ? { PACClosingDate: order.closingDate } : {},
    PAC_COMPANY: title
      ? { ...Object.fromEntries(COMPANY_FIELDS.map(([field, , name]) => [field, title[name]])), state }
      : {},
  };
}

/** The address and notes of the client that were entered with an order in the queue: the phone's tables lack them. */
async function readClientDetails(orderUUID: string, clientId: ContactRequest['id']): Promise<PersonDetails> {
  const client = (await readWaitingOrder(orderUUID))?.changes.client?.after.client;
  return client?.id === clientId ? filledFields(client, ADDRESS_AND_NOTES) : {};
}

const office = {
  order: fetchInspectionDetails,
  coupons: getAllCoupons,
  controls: (orderId: number) => fetchControls(orderId),
  payAtClose: payAtCloseFromOffice,
};
const phone: typeof office = {
  order: fetchInspectionDetailsOffline,
  coupons: fetchCoupons,
  controls: fetchLocalOrderControlByOrderId,
  payAtClose: payAtCloseFromPhone,
};

/** Reads everything that an edit of the order starts from. Rejects when any of it can't be read. */
export async function readOrderDraft(orderUUID: string, from: 'office' | 'phone'): Promise<Draft> {
  const source = { office, phone }[from];
  const [order, coupons, payAtClose] = await Promise.all([
    source.order(orderUUID),
    source.coupons(),
    source.payAtClose(orderUUID),
  ]);
  if (!order) throw new Error('Failed to fetch inspection to edit');
  const controls = await source.controls(order.orderId);
  const [inspector] = order.inspector1id ? await fetchUserByIntId(order.inspector1id) : [];
  const { PAC_ORDER: paid } = payAtClose;
  const steps = orderDraft(order, { coupons, controls, inspector });
  const draft = {
    ...steps,
    CUSTOMER_INFO: {
      ...steps.CUSTOMER_INFO,
      ...(await readClientDetails(orderUUID, steps.CUSTOMER_INFO.id)),
    },
    ...payAtClose,
    ...(paid && { PAC_ORDER: { ...paid, hasPayments: order.hasPayments } }),
  };
  const request = await orderEditRequest(orderUUID, draft as OrderFilledData);
  const loaded = { ...steps.EDIT_SETTINGS.loaded, request };
  return { ...draft, EDIT_SETTINGS: { ...steps.EDIT_SETTINGS, loaded } };
}
