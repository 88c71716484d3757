import { INSPECTOR_PLACES } from './inspectorPlaces';

const PERSON =
  '($select=id,display,workPhone,homePhone,mobilePhone,mobilePhone2,mobilePhone3,email,first,last,sendSMS;)';
const PLACE = 'addressLine1, addressLine2, city, county, zip,latitude, longitude';

// What an order or event brings along with it. The office service takes these texts as they stand.
export const expandOffice = 'office($expand=state;$select=state;)';
export const expandInspectorGroup = INSPECTOR_PLACES.map(
  (place) => `${place}($select=display,intId;)`,
).join();
export const expandClient = `client${PERSON}`;
export const expandSellerAgent = `sellersAgent${PERSON}`;
export const expandBuyerAgent = `buyersAgent${PERSON}`;
export const expandOrderType = 'OrderType($select=name,id;)';
export const expandNotes = 'OrderNote($expand=user($select=display;))';
export const expandPackage = 'orderPackages($expand=Package($expand=package-services($expand=service)))';
export const expandOrderService =
  'OrderServicesLookup($expand=Service($select=id,name;);$filter=Service/any{name ne {Pay At Close-old}})';
export const expandFoundationType = 'foundationType($select=id,name)';
export const expandState = 'State';
export const expandOrderFees = 'orderFees($expand=fees($select=id,name,feeId;);$select=originalValue;) ';
export const expandOrderCoupons = 'orderCoupons($expand=coupon)';
/** A whole query parameter, for lists of events. */
export const expandEventsUrl = `$expand=order($select=id,orderId,${PLACE}, date, scheduledDate, duration;$expand=${expandClient}),radonOrder($select=${PLACE}, scheduledDate, date;),${expandOffice})`;
