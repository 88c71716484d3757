export interface FeeRequest {
  id: string;
  name: string;
  price: number;
  warning: false;
  /** The fee's integer id, where it is known. */
  feeId?: number;
}

/** A coupon (`cid`) and the fee that it lowers (`cdfid`). */
export interface CouponRequest {
  cid: string;
  cdfid: string;
}

/** Further fields of a person. With an order, the office accepts an agent's phones, but not their address or notes. */
export interface PersonDetails
  extends Partial<
    Record<
      'mobilePhone2' | 'mobilePhone3' | 'addressLine1' | 'addressLine2' | 'city' | 'zip' | 'notes',
      string | null
    >
  > {
  stateId?: number;
}

/** A field that is missing or null leaves the office's value as it is. */
export interface ContactRequest
  extends PersonDetails,
    Partial<
      Record<
        'id' | 'first' | 'last' | 'display' | 'email' | 'workPhone' | 'homePhone' | 'mobilePhone',
        string | null
      >
    > {
  sendSMS?: boolean | string;
}

/** One inspection order as the office service takes it. What was never set is left out of the request. */
export interface CreateOrderRequestType {
  rwSync?: number;
  orderTypeId?: string;
  squareFeet: number | null;
  yearBuilt?: string | number;
  salesPrice: number | null;
  date?: string;
  duration?: number | string;
  scheduledDate?: string;
  createdDate?: string;
  addressLine1?: string;
  addressLine2?: string;
  city?: string;
  zip?: string;
  county?: string;
  state?: string;
  latitude?: number | string;
  longitude?: number | string;
  alarmCode?: string;
  gateCode?: string;
  lockboxCode?: string;
  packageId?: string;
  servicesId?: string[];
  client?: ContactRequest;
  buyersAgent?: ContactRequest | null;
  sellersAgent?: ContactRequest | null;
  foundationTypeId?: string;
  createdById?: string;
  inspector1Id?: string;
  isInProgress?: number;
  utilitiesOn?: string;
  clientAttending?: string;
  occupied?: string;
  fees?: FeeRequest[];
  coupons?: CouponRequest[];
  titleId?: string;
  titleName?: string;
  titleEmail?: string;
  titleContact?: string;
  titleAddress1?: string;
  titleAddress2?: string;
  titleCity?: string;
  titleZip?: string;
  titlePhone?: string;
  /** The state's integer id or its UUID. */
  titleStateId?: string | number;
  closingDate?: string;
  source: string;
}

/**
 * A key that is left out stays unchanged at the office, except the package and the services: without them it removes
 * all.
 */
export interface EditOrderRequestType extends CreateOrderRequestType {
  orderUUID: string;
  isCancelled?: number;
  cancelledDate?: string;
  canceledBy?: number | null;
}

export const newOrderRequest = (): CreateOrderRequestType => ({
  squareFeet: null,
  salesPrice: null,
  fees: [],
  coupons: [],
  closingDate: '',
  source: 'android',
});

export const newOrderEdit = (orderUUID: string): EditOrderRequestType => ({
  ...newOrderRequest(),
  orderUUID,
});
