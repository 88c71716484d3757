import type { UserContact } from '@/database/tables/orders/orderRowMappers';
import type { Coupons, Fees } from '@/orders/fees/fees';

/** A client or agent of an order. */
export type Contact = { [Field in keyof UserContact]: NonNullable<UserContact[Field]> };

export interface NamedService {
  id: string;
  name: string;
}

export interface OrderPackage {
  id?: string;
  orderId?: number;
  packageId?: number;
  package?: {
    id: string;
    name: string;
    description?: string;
    'package-services': { id?: number; service: NamedService }[];
  };
}

export interface InspectionNote {
  id: string | number;
  intId?: number;
  text?: string;
  date?: string;
  userDisplayName?: string;
}

export interface TaxLine {
  id: number;
  name: string;
  rate: number;
  amount: number | string;
  applyToAllStates?: boolean;
}

/** A part of an order: the fees with their coupons, or the services with the package. */
export type UnreadPart = 'fees' | 'services';

type Slot = 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8 | 9 | 10;

/** The ten places for inspectors; what an order does not use is absent. */
export type InspectorFields = {
  [S in Slot as `inspector${S}id`]?: number;
} & {
  [S in Slot as `inspector${S}DisplayName`]?: string;
} & {
  /** From the office service only. */
  [S in Slot as `inspector${S}`]?: { intId: number; display: string };
};

/**
 * One order as the screens use it, from the office service or from the phone. A field without a value is
 * absent, never null; dates are texts "YYYY-MM-DD HH:mm:ss" in local time.
 */
export interface InspectionDetail extends InspectorFields {
  id: string;
  /** The order's number. */
  orderId: number;
  date?: string;
  /** Absent while the order is unscheduled. */
  scheduledDate?: string;
  completedDate?: string;
  /** In minutes. */
  duration?: number;

  addressLine1?: string;
  addressLine2?: string;
  city?: string;
  county?: string;
  zip?: string;
  latitude?: number;
  longitude?: number;
  /** Name of the state. */
  state?: string;
  stateAbbreviation?: string;
  /** Empty texts when the order has no state. The office service and the phone name the rest differently. */
  stateObj: { id: string; name: string; abbr?: string; abbreviation?: string; intId?: string };

  /** Digits; absent when unknown, like the next two. */
  squareFeet?: string;
  yearBuilt?: string;
  salesPrice?: number;
  orderTypeName?: string;
  /** Has empty texts when the order has none, like `foundationType`. */
  orderType: { id: string; name: string };
  foundationType: { id: string; name: string };
  /** `id` and `name` from the phone's database, `state` from the office service. */
  office?: { id?: string; name?: string; state?: { name?: string; abbreviation?: string } };

  client?: Contact;
  clientUUID?: string;
  clientDisplayName?: string;
  buyersAgent?: Contact;
  buyersAgentDisplayName?: string;
  sellersAgent?: Contact;
  sellerAgentDisplayName?: string;

  isCancelled: boolean;
  isCompleted: boolean;
  isPaid: boolean;
  hasPayments: boolean;
  /** Whether the agreement is signed. */
  signed: boolean;
  hasSignature: boolean;
  /** 1 when the report writer holds data for the order; known on the phone only. */
  rwSync?: number;

  orderFees: Fees[];
  orderCoupons: Coupons[];
  /** Names, "Pay at Close" first. */
  orderServices: string[];
  orderServicesWithId: NamedService[];
  /**
   * What no screen shows: the old pay at close, and on the phone what it has no record of, as of another branch. It
   * belongs to the order, so a save must name it.
   */
  hiddenServices?: string[];
  hiddenPackage?: string;
  hiddenFees?: Fees[];
  isPacServiceSelected: boolean;
  pacFlag?: boolean;
  pacFeeAmount?: number;
  orderPackages: OrderPackage[];
  grandTotal?: number;
  hasTax?: boolean;
  taxesTotal?: number;
  feeTaxRate?: number;
  orderFeeTotalNoTaxWithDiscounts?: number;
  /** A text where the office keeps its taxes in a form of its own. */
  orderTaxes: TaxLine[] | string;
  orderTaxesDetails: TaxLine[] | string;

  notes: InspectionNote[];
  /** From the office service only, like the next one. */
  propertyImageUrl?: string;
  reportNumber?: string;
  /** The parts of which a record is missing, since the office has retired it: see `unreadParts`. */
  unread?: UnreadPart[];
}
