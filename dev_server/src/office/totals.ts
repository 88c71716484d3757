import type { Company, Record_, Store, Value } from '../contract.ts';

/** Rounds an amount of money to whole cents. */
export const cents = (amount: number): number => Math.round(Number((amount * 100).toPrecision(15))) / 100;

const sum = (records: Record_[], field: string) =>
  cents(records.reduce((total, record) => total + Number(record[field] ?? 0), 0));

/** What a coupon takes off a fee, as an order's coupon keeps it. */
export const couponDiscount = (coupon: Record_, feeValue: number) => {
  const amount = Number(coupon.amount) || 0;
  return coupon.percentage
    ? { value: cents((feeValue * amount) / 100), originalPercentage: amount }
    : { value: cents(amount), originalPercentage: 0 };
};

interface Priced {
  /** Records with the `value` of each fee on the order. */
  fees: Record_[];
  /** Records with the `value` that each coupon takes off. */
  coupons: Record_[];
  /** The company's tax lines for every state. */
  taxLines: Record_[];
  /** Integer id of the property's state. */
  state: Value;
}

/** The fields of an order that follow from its fees and coupons. */
export function orderTotals({ fees, coupons, taxLines, state }: Priced) {
  const feeTotal = sum(fees, 'value');
  const couponTotal = sum(coupons, 'value');
  const beforeTax = cents(feeTotal - couponTotal);
  const taxes = taxLines
    .filter((line) => line.applyToAllStates || line.stateId === state)
    .map(({ id = null, name = '', rate, applyToAllStates }) => ({
      id,
      name,
      rate: Number(rate),
      amount: cents((Math.max(beforeTax, 0) * Number(rate)) / 100),
      applyToAllStates: Boolean(applyToAllStates),
    }));
  const taxTotal = sum(taxes, 'amount');
  return {
    feeTotal,
    couponTotal,
    orderFeeTotalNoTaxWithDiscounts: beforeTax,
    taxTotal,
    taxesTotal: taxTotal,
    hasTax: taxes.length > 0,
    feeTaxRate: sum(taxes, 'rate'),
    orderTaxes: taxes,
    orderTaxesDetails: taxes,
    grandTotal: cents(beforeTax + taxTotal),
  };
}

/** Whether the payments cover the order; undefined when there are none. Refunds count against them. */
export function paidState(payments: Record_[], grandTotal: number) {
  const last = payments.at(-1);
  if (!last) return undefined;
  const paid = cents(
    sum(payments, 'amountDue') -
      2 *
        sum(
          payments.filter((payment) => payment.creditBack),
          'amountDue',
        ),
  );
  return {
    paymentReceived: paid >= grandTotal,
    paidDate: paid >= grandTotal ? (last.paymentDate ?? null) : null,
  };
}

/** Calculates the totals of a stored order again, after any change of its fees, coupons, state or payments. */
export function refreshTotals(store: Store, company: Company, orderId: Value): void {
  const order = store.find('order', company, { orderId });
  if (!order) return;
  const fees = store.list('order-fee', company, { orderId });
  const coupons = store.list('order-coupon', company, { orderId }).map((coupon) => {
    const fee = fees.find(({ feeId }) => feeId === coupon.feeId);
    if (!coupon.originalPercentage || !fee) return coupon;
    const value = cents((Number(fee.value) * Number(coupon.originalPercentage)) / 100);
    return store.update('order-coupon', company, String(coupon.id), { value }) ?? coupon;
  });
  const totals = orderTotals({
    fees,
    coupons,
    taxLines: store.list('tax-line', company),
    state: order.state ?? null,
  });
  const paid = paidState(store.list('order-payment', company, { orderId }), totals.grandTotal);
  if (paid?.paymentReceived && order.paymentReceived) paid.paidDate = order.paidDate ?? paid.paidDate;
  store.update('order', company, String(order.id), { ...totals, ...paid });
}
