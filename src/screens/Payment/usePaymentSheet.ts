import { useEffect, useRef, useState } from 'react';
import { confirm } from '@/foundation/ask';
import { toCents } from '@/foundation/format/cents';
import type { Moment } from '@/foundation/format/dates';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import { readAmount } from '@/orders/documents/amounts';
import type { PaymentMethod } from '@/orders/documents/payments';
import { notices } from '@/platform/notices';
import { logPayment, useIsLoggingPayment } from '@/store/orders/changes/logPayment';
import { useAppDispatch } from '@/store/selectors';

interface PaymentInput {
  method?: PaymentMethod;
  amount: string;
  date?: Moment;
  notes: string;
}

const TOO_HIGH =
  'The amount you entered is greater than the total due for the inspection. Are you sure you want to do that?';

const empty = (): PaymentInput => ({ amount: '', notes: '' });

/** The inputs of the payment sheet and the press of "Log Payment". The inputs are kept when the sheet closes. */
export function usePaymentSheet(
  order: InspectionDetail,
  isOpen: boolean,
  onAddPayment: (message: string) => void,
) {
  const dispatch = useAppDispatch();
  const [input, setInput] = useState(empty);
  const [problem, setProblem] = useState('');
  const isLocked = useIsLoggingPayment(order.id);

  // A new object at each opening and each change. `logPayment` compares it to recognise a second press of the same
  // attempt.
  const attempt = useRef<object>(undefined);
  useEffect(() => {
    if (!isOpen) return;
    attempt.current = {};
    return () => {
      attempt.current = undefined;
      setProblem('');
    };
  }, [isOpen]);

  /** `totalDue` is in cents; undefined when it is hidden or not known. */
  async function submit(totalDue: number | undefined) {
    const { method, date, notes } = input;
    const amount = readAmount(input.amount);
    const begun = attempt.current;
    if (!method || !begun) return;
    if (!amount) return notices.alert('Amount is required');
    if (totalDue !== undefined && toCents(amount) > totalDue && !(await confirm(TOO_HIGH))) return;
    // A double press asks twice; the first "Yes" may have logged the payment and closed the sheet by now.
    if (attempt.current !== begun) return;
    setProblem('');
    const { success, message } = await dispatch(
      logPayment(order, { method, amount, date, notes, attempt: begun }),
    );
    if (success) {
      setInput(empty());
      onAddPayment(message);
    } else if (attempt.current === begun) setProblem(message);
    else if (message) notices.alert('Add Payment', message);
  }

  return {
    input,
    problem,
    isLocked,
    submit,
    change(fields: Partial<PaymentInput>) {
      attempt.current = {};
      setInput((old) => ({ ...old, ...fields }));
    },
    clear: () => setInput(empty()),
  };
}

export type PaymentSheet = ReturnType<typeof usePaymentSheet>;
