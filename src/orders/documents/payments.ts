import { toCents } from '@/foundation/format/cents';
import { dayjs } from '@/foundation/format/dates';
import { getPaymentUrl } from '@/foundation/office/apiClient';
import { officeGet, officePost, reject } from '@/foundation/office/officeRequest';
import { asListOrNone, asReply, type Reply } from './reply';

/** The payment methods: their flags in the request, with the labels in the sheet. */
export const PAYMENT_METHODS = {
  creditCard: 'Credit/Debit',
  check: 'Check',
  cash: 'Cash',
  moneyOrder: 'Money Order',
  electronic: 'Electronic',
  pac: 'Post Sale',
  creditBack: 'Refund Note',
} as const;
export type PaymentMethod = keyof typeof PAYMENT_METHODS;

interface Payment extends Partial<Record<PaymentMethod, unknown>> {
  amountDue: number | string;
  paymentDate?: string | null;
  notes?: string | null;
}

const isSet = (flag: unknown) => flag === 'true' || Number(flag) === 1;
const isRefund = ({ creditBack }: Payment) => isSet(creditBack);
const methodOf = (payment: Payment) =>
  (Object.keys(PAYMENT_METHODS) as PaymentMethod[]).find((method) => isSet(payment[method]));

/** In cents. A refund note lowers it. */
export const paidTotal = (payments: readonly Payment[]): number =>
  payments.reduce((sum, payment) => sum + toCents(payment.amountDue) * (isRefund(payment) ? -1 : 1), 0);

/**
 * How many of the office's payments could be this one. Fields that the office's list leaves out are not compared, nor
 * is the time of day, which the office may set itself.
 */
export const countAlike = (payments: readonly Payment[], one: Payment): number =>
  payments.filter(
    (other) =>
      toCents(other.amountDue) === toCents(one.amountDue) &&
      isRefund(other) === isRefund(one) &&
      [undefined, methodOf(one)].includes(methodOf(other)) &&
      (!other.paymentDate || dayjs(other.paymentDate).isSame(one.paymentDate, 'day')) &&
      (other.notes === undefined || (other.notes ?? '').trim() === (one.notes ?? '').trim()),
  ).length;

/** Rejects when they can't be loaded: an empty list would make a paid order look unpaid. */
export const getPaymentDetailsByOrderId = (orderId: number): Promise<Payment[]> =>
  officeGet('getPaymentDetailsByOrderId', (key) => `${getPaymentUrl(key)}?$filter=orderId in {${orderId}}`, {
    read: asListOrNone<Payment>,
    onFailure: reject,
  });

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

const TIME_LIMIT_MS = 5000;

export const processCreateOrderPayment = (payment: CreateOrderPayment): Promise<Reply> =>
  officePost('processCreateOrderPayment', getPaymentUrl, payment, {
    ...asReply,
    signal: AbortSignal.timeout(TIME_LIMIT_MS),
  });
