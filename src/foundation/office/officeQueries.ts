import { INSPECTOR_FIELDS } from '@/foundation/constants/inspectorFields';

const PERSON =
  '($select=id,display,workPhone,homePhone,mobilePhone,mobilePhone2,mobilePhone3,email,first,last,sendSMS;)';

// What an order or event brings along with it. The office service takes these texts as they stand.
export const expandOffice = 'office($expand=state;$select=state;)';
export const expandInspectorGroup = INSPECTOR_FIELDS.map(
  (field) => `${field}($select=display,intId;)`,
).join();
export const expandClient = `client${PERSON}`;
export const expandSellerAgent = `sellersAgent${PERSON}`;
export const expandBuyerAgent = `buyersAgent${PERSON}`;
export const expandOrderType = 'OrderType($select=name,id;)';
export const expandNotes = 'OrderNote($expand=user($select=display;))';
export const expandPackage = 'orderPackages($expand=Package($expand=package-services($expand=service)))';
/** For what is only shown. It also leaves out the lines whose service the office has deleted. */
export const expandOrderService =
  'OrderServicesLookup($expand=Service($select=id,name;);$filter=Service/any{name ne {Pay At Close-old}})';
/** For what is stored or sent back: a save removes the lines that it does not name. */
export const expandAllOrderServices = 'OrderServicesLookup($expand=Service($select=id,name;))';
export const expandFoundationType = 'foundationType($select=id,name)';
export const expandState = 'State';
export const expandOrderFees = 'orderFees($expand=fees($select=id,name,feeId;);$select=originalValue;) ';
export const expandOrderCoupons = 'orderCoupons($expand=coupon)';

export interface OrderFilter {
  inspectionTypes?: string[];
  buyerAgents?: string[];
  sellersAgents?: string[];
  packages?: string[];
  services?: string[];
  cities?: string[];
  paymentStatus?: string;
  agreementSignature?: string;
  radonAppointment?: string;
  inspectionStatus?: string;
}

const related = (relation: string) => (ids: string) => ` and ${relation}/any\n        {id in {${ids}} }`;
const relatedThrough = (list: string, relation: string) => (ids: string) =>
  ` and ${list}/any\n        {\n            ${relation}/any {\n                id in {${ids}}\n            }\n        }`;

/** Names may hold characters that would end the query. */
const inQuery = (value: string) => String(value).replace(/[%&#]/g, encodeURIComponent);

// In the order in which the clauses are joined.
const CLAUSES: { [K in keyof OrderFilter]-?: ((values: string) => string) | Record<string, string> } = {
  inspectionTypes: related('orderType'),
  buyerAgents: related('buyersAgent'),
  sellersAgents: related('sellersAgent'),
  packages: relatedThrough('orderPackages', 'package'),
  services: relatedThrough('orderServices', 'service'),
  cities: (names) => ` and city in {${names}} `,
  paymentStatus: { paid: ' and paidDate ne {null} ', unpaid: ' and paidDate eq {null} ' },
  agreementSignature: { signed: ' and signedDate ne {null} ', unsigned: ' and signedDate eq {null} ' },
  radonAppointment: { 'pick-up': ' and isPickup eq {1} ', 'drop-off': ' and isDropoff eq {1} ' },
  inspectionStatus: {
    scheduled: ' and scheduledDate ne {null} ',
    unscheduled: ' and scheduledDate eq {null} ',
  },
};

/** The clauses that a filter adds to a list of orders, each beginning with " and ". */
export const generateFilterQuery = (filter: OrderFilter): string =>
  Object.entries(CLAUSES)
    .map(([field, clause]) => {
      const value = filter[field as keyof OrderFilter];
      if (!value?.length) return '';
      if (typeof clause === 'function') return clause([value].flat().map(inQuery).join());
      return clause[String(value)] ?? '';
    })
    .join('');
