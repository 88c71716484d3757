import { confirm } from '@/foundation/ask';
import { toCents } from '@/foundation/format/cents';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs, type Moment } from '@/foundation/format/dates';
import { isOnline } from '@/foundation/isOnline';
import { logError } from '@/foundation/logger';
import { getCurrencyLabel } from '@/foundation/storage/sessionGetters';
import { centsText } from '@/orders/documents/amounts';
import {
  type CreateOrderPayment,
  countAlike,
  getPaymentDetailsByOrderId,
  type PaymentMethod,
  processCreateOrderPayment,
} from '@/orders/documents/payments';
import { UNKNOWN_ORDER } from '@/orders/documents/reply';
import { done, NO_CONNECTION, noAnswer, notDone, type Outcome, TRY_AGAIN } from '@/orders/outcome';
import { refusalOf } from '@/orders/requests/acceptedAnswer';
import { officeOrderId, type ShownOrder } from '@/orders/requests/officeOrderId';
import { refreshOrder } from '@/store/orders/refreshOrder';
import { create } from '@/store/resettableStores';
import type { AppThunk } from '@/store/thunks';

interface NewPayment {
  method: PaymentMethod;
  /** Digits and a point. */
  amount: string;
  date?: Moment;
  notes: string;
  /** The same object for as long as the sheet is neither closed nor changed. */
  attempt: object;
}

/** A payment that was sent and may or may not be at the office. */
interface Doubt {
  payment: CreateOrderPayment;
  countBefore: number;
  attempt: object;
}

/** By order UUID. Kept outside the sheet, so that both still hold when it is closed and opened again. */
const usePayments = create<{ locked: Record<string, boolean>; doubts: Record<string, Doubt | undefined> }>(
  () => ({ locked: {}, doubts: {} }),
);

export const useIsLoggingPayment = (orderUUID: string): boolean => Boolean(usePayments().locked[orderUUID]);

const setLocked = (id: string, isLocked: boolean) =>
  usePayments.setState(({ locked }) => ({ locked: { ...locked, [id]: isLocked } }));
const setDoubt = (id: string, doubt?: Doubt) =>
  usePayments.setState(({ doubts }) => ({ doubts: { ...doubts, [id]: doubt } }));

async function logged({ amountDue }: CreateOrderPayment, times: number): Promise<Outcome> {
  if (times > 1) return done('This payment was logged twice. Please correct it at the office.');
  return done(`Payment Added Successfully ${await getCurrencyLabel()}${centsText(toCents(amountDue))}`);
}

/** The office can't tell a repeated payment from a new one, so the order's payments are counted before and after. */
async function sendOnce(
  { id, orderId: shownId }: ShownOrder,
  { method, amount, date, notes, attempt }: NewPayment,
  isSignedIn: () => boolean,
): Promise<Outcome> {
  if (!isOnline()) return notDone(NO_CONNECTION);
  const orderId = await officeOrderId(id, shownId);
  if (!orderId) return UNKNOWN_ORDER;
  const readPayments = () => getPaymentDetailsByOrderId(orderId).catch(() => undefined);
  const unread = notDone(
    'The payments of this order could not be loaded, so nothing was sent. Please try again.',
  );

  let before = await readPayments();
  if (!before) return unread;
  const doubt = usePayments.getState().doubts[id];
  if (doubt) {
    const arrived = countAlike(before, doubt.payment) - doubt.countBefore;
    if (arrived > 0 && doubt.attempt === attempt) return logged(doubt.payment, arrived);
    const question =
      arrived > 0
        ? 'The last payment was logged. Log this one too?'
        : 'The last payment may still arrive. Log this one anyway?';
    if (!(await confirm(question))) return notDone();
    // The last one may have arrived while the question stood, and must not pass for this one.
    before = await readPayments();
    if (!before) return unread;
    setDoubt(id);
  }

  const paymentDate = (date ?? dayjs()).format(DATETIME_FORMAT);
  const payment: CreateOrderPayment = { orderId, notes, paymentDate, [method]: true, amountDue: amount };
  const countBefore = countAlike(before, payment);
  // The next company may have another order of this number.
  if (!isSignedIn()) return notDone();
  const reply = await processCreateOrderPayment(payment);
  const after = await readPayments();
  const added = after ? countAlike(after, payment) - countBefore : 0;
  if (added > 0 || (reply.kind === 'answered' && reply.answer.id)) return logged(payment, added);

  if (reply.kind === 'refused' || (reply.kind === 'answered' && after)) {
    const text = reply.kind === 'refused' ? reply.text : refusalOf(reply.answer);
    logError(`Failed to create inspection payment data::\n${text}`);
    return notDone(text);
  }
  setDoubt(id, { payment, countBefore, attempt });
  return noAnswer('The payment may have been logged. Please check before you try again.');
}

/** Logs a payment at the office, never twice without asking. While one is on its way for the order, it sends nothing. */
export const logPayment =
  (order: ShownOrder, payment: NewPayment): AppThunk<Promise<Outcome>> =>
  async (dispatch, getState) => {
    if (usePayments.getState().locked[order.id]) return notDone();
    setLocked(order.id, true);
    const user = getState().loggedInUser.id;
    try {
      const outcome = await sendOnce(order, payment, () => getState().loggedInUser.id === user);
      if (outcome.success) {
        setDoubt(order.id);
        void dispatch(refreshOrder(order.id));
      }
      return outcome;
    } catch (error) {
      logError(`in logPayment for order ${order.id}: ${error}`);
      return notDone(TRY_AGAIN);
    } finally {
      setLocked(order.id, false);
    }
  };
