import { toCents } from '@/foundation/format/cents';
import { getPaymentUrl } from '@/foundation/office/apiClient';
import { officeGet, officePost, reject } from '@/foundation/office/officeRequest';
import type { CreateOrderPayment } from '@/orders/requests/otherRequests';
import { asListOrNone, asReply, type Reply } from './reply';

/** The flag of the request, and what the sheet calls it. */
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

interface Payment {
  amountDue: number | string;
  creditBack?: unknown;
}

const isRefund = ({ creditBack }: Payment) => Number(creditBack) === 1;

/** In cents. A refund note lowers it. */
export const paidTotal = (payments: readonly Payment[]): number =>
  payments.reduce((sum, payment) => sum + toCents(payment.amountDue) * (isRefund(payment) ? -1 : 1), 0);

/** How many of the payments the office could not tell from this one. */
export const countAlike = (payments: readonly Payment[], one: Payment): number =>
  payments.filter(
    (other) => toCents(other.amountDue) === toCents(one.amountDue) && isRefund(other) === isRefund(one),
  ).length;

/** Rejects when they can't be loaded: an empty list would make a paid order look unpaid. */
export const getPaymentDetailsByOrderId = (orderId: number): Promise<Payment[]> =>
  officeGet('getPaymentDetailsByOrderId', (key) => `${getPaymentUrl(key)}?$filter=orderId in {${orderId}}`, {
    read: asListOrNone<Payment>,
    onFailure: reject,
  });

const TIME_LIMIT_MS = 5000;

export const processCreateOrderPayment = (payment: CreateOrderPayment): Promise<Reply> =>
  officePost('processCreateOrderPayment', getPaymentUrl, payment, {
    ...asReply,
    signal: AbortSignal.timeout(TIME_LIMIT_MS),
  });
