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

/** The further fields of a person. In an order the office takes an agent's phones, but not his address or notes. */
export interface PersonDetails
  extends Partial<
    Record<
      'mobilePhone2' | 'mobilePhone3' | 'addressLine1' | 'addressLine2' | 'city' | 'zip' | 'notes',
      string | null
    >
  > {
  stateId?: number;
}

/** What is missing or null leaves the person's own entry alone. */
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
 * What is left out stays at the office as it is, but for the package and the services: without them it removes all.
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
