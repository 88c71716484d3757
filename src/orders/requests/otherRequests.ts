/** Bodies of the smaller requests about orders. What was never set is left out. */

/** A payment noted on an order. Exactly one of the flags says how it was made. */
export interface CreateOrderPayment {
  orderId: number;
  notes?: string;
  paymentDate: string;
  /** As typed. */
  amountDue: string;
  creditCard?: true;
  check?: true;
  cash?: true;
  moneyOrder?: true;
  electronic?: true;
  pac?: true;
  creditBack?: true;
}

export interface CreateOrderMetaRequestType {
  orderId: number;
  key: string;
  value: string;
}

/** An entry of the time clock; a time is null until it is reached. */
export interface CTimeClock {
  /** Given by the office service. */
  id?: number;
  userId: number;
  /** Absent for a workday without an order. */
  orderId?: number;
  checkInDate: string | null;
  lunchStartDate?: string | null;
  lunchStopDate?: string | null;
  checkOutDate?: string | null;
}

/** What the suggested fees of a draft depend on. */
export interface FeeSummaryV2Request {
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
