import { useState } from 'react';
import { APPOINTMENT_DATE_TIME } from '@/foundation/constants/stepKeys';
import type { InspectionDetail } from '@/orders/details/inspectionDetail';
import { notices } from '@/platform/notices';
import { beginOrderEdit } from '@/store/orders/drafts/beginOrderEdit';
import { saveOrderEdit } from '@/store/orders/drafts/saveOrderEdit';
import { useAppDispatch } from '@/store/selectors';

/** The toast with the outcome waits until the sheet has closed. */
const SHEET_CLOSES_MS = 1000;

/**
 * Reschedules an inspection. `sheet` holds the properties of the `OrderStepSheet` that asks for the new duration and
 * time.
 */
export function useReschedule({ id }: InspectionDetail) {
  const dispatch = useAppDispatch();
  const [state, setState] = useState<'closed' | 'opening' | 'open'>('closed');
  const onClose = () => setState('closed');

  const handleReschedule = async () => {
    setState('opening');
    setState((await dispatch(beginOrderEdit(id))) ? 'open' : 'closed');
  };
  const onSubmitReschedule = async () => {
    const outcome = await dispatch(saveOrderEdit(id));
    if (outcome.success) {
      onClose();
      setTimeout(() => notices.toast(outcome.message, 'long'), SHEET_CLOSES_MS);
    }
    return outcome;
  };
  return {
    handleReschedule: () => void handleReschedule(),
    isRescheduling: state !== 'closed',
    sheet: { isOpen: state === 'open', step: APPOINTMENT_DATE_TIME, onClose, onDone: onSubmitReschedule },
  };
}
