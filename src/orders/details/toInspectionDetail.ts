import { OLD_PAC_FEE_NAME } from '@/foundation/constants/appConstants';
import { reportCrashlyticsError } from '@/foundation/crashReporting';
import { getPropertyImageUrl } from '@/foundation/office/apiClient';
import { type CouponRecord, eliminateUnusedFees, type Fees, toCoupons } from '@/orders/fees/fees';
import type {
  InspectionDetail,
  InspectionNote,
  NamedService,
  OrderPackage,
  UnreadPart,
} from './inspectionDetail';
import {
  digitsOf,
  inspectorFields,
  namedOrEmpty,
  orderServiceFields,
  partsThatLack,
  withoutEmptyFields,
} from './inspectionDetailFields';

type Replaced =
  'state' | 'orderType' | 'foundationType' | 'notes' | 'orderFees' | 'orderServices' | 'orderCoupons';

/** The office's answer for an order, with its people, fees, services and notes. */
export interface AnsweredOrder extends Partial<Omit<InspectionDetail, Replaced>> {
  id: string;
  orderId: number;
  paymentReceived?: boolean;
  state: { id: string; name: string; abbreviation: string };
  orderType?: NamedService;
  foundationType?: NamedService;
  notes?: (InspectionNote & { user?: { display?: string } })[];
  orderFees?: { originalValue: number; fees?: Omit<Fees, 'price'> }[];
  /** Without the service itself when the office has deleted it. */
  orderServices?: { service?: NamedService }[];
  orderCoupons?: (Parameters<typeof toCoupons>[0] & { coupon?: CouponRecord | CouponRecord[] })[];
}

/**
 * The parts of which the office's answer has an entry without its record, since the fee, coupon, service or package was
 * retired. Such an entry can't be sent back, and a request with a list of the others would remove it from the order.
 */
export const unreadParts = ({
  orderFees = [],
  orderCoupons = [],
  orderServices = [],
  orderPackages = [],
}: AnsweredOrder): UnreadPart[] =>
  partsThatLack({
    fees:
      orderFees.some(({ fees, originalValue }) => !fees?.id && Number(originalValue) !== 0) ||
      orderCoupons.some(({ coupon }) => ![coupon ?? []].flat()[0]?.id),
    services:
      orderServices.some(({ service }) => !service?.id) ||
      orderPackages.some((chosen) => !chosen.package?.id),
  });

/** Without the services that the office has deleted. */
const toPackages = (packages: AnsweredOrder['orderPackages'] = []): OrderPackage[] =>
  packages.map((chosen) => ({
    ...chosen,
    package: chosen.package && {
      ...chosen.package,
      'package-services': (chosen.package['package-services'] ?? []).filter(({ service }) => service?.id),
    },
  }));

const toNotes = (notes: AnsweredOrder['notes'] = []): InspectionNote[] =>
  notes.map((note) => ({ ...note, userDisplayName: note.user?.display }));

const toFees = (lines: AnsweredOrder['orderFees'] = []): Fees[] =>
  lines.flatMap(({ originalValue, fees }) => (fees ? { price: Number(originalValue), ...fees } : []));

/** Undefined for an answer that is no complete order, for example one without a state. */
export function toInspectionDetail(answer: object, companyKey: string): InspectionDetail | undefined {
  try {
    const order = withoutEmptyFields<AnsweredOrder>(answer);
    const { state, client, buyersAgent, sellersAgent } = order;
    const isCancelled = Boolean(order.isCancelled);
    const hasSignature = Boolean(order.hasSignature);
    const services = (order.orderServices ?? []).flatMap(({ service }) =>
      service ? namedOrEmpty(service) : [],
    );
    const fees = toFees(order.orderFees);
    return {
      ...order,
      state: state.name,
      stateAbbreviation: state.abbreviation,
      stateObj: { id: state.id, name: state.name, abbr: state.abbreviation },
      squareFeet: digitsOf(order.squareFeet),
      yearBuilt: digitsOf(order.yearBuilt),
      orderType: namedOrEmpty(order.orderType),
      foundationType: namedOrEmpty(order.foundationType),
      clientUUID: client?.id,
      clientDisplayName: client?.display,
      buyersAgentDisplayName: buyersAgent?.display,
      sellerAgentDisplayName: sellersAgent?.display,
      ...inspectorFields((field) => order[field]),
      isCancelled,
      isCompleted: Boolean(order.completedDate),
      isPaid: Boolean(order.paymentReceived),
      hasPayments: order.hasPayments === true,
      hasSignature,
      signed: hasSignature,
      grandTotal: Number(order.grandTotal),
      orderTaxes: order.orderTaxes ?? [],
      orderTaxesDetails: order.orderTaxesDetails ?? [],
      orderFees: eliminateUnusedFees(fees, isCancelled),
      hiddenFees: fees.filter(({ name, price }) => name === OLD_PAC_FEE_NAME && price !== 0),
      orderCoupons: (order.orderCoupons ?? []).map((line) => toCoupons(line, [line.coupon ?? []].flat())),
      orderPackages: toPackages(order.orderPackages),
      unread: unreadParts(order),
      ...orderServiceFields(services),
      notes: toNotes(order.notes),
      propertyImageUrl: getPropertyImageUrl(companyKey, order.orderId),
    };
  } catch (error) {
    reportCrashlyticsError(error);
    return undefined;
  }
}
