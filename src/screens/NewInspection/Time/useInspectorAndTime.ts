import { useState } from 'react';
import { BOOK_INSPECTION_TIME } from '@/foundation/constants/stepKeys';
import type { ChosenUser } from '@/orders/drafts/drafts';
import { useInspectorCheck } from '@/screens/OrderSteps/People/useInspectors';
import { useDurationProposal } from '@/screens/OrderSteps/Time/useBookingDuration';
import { useTimeChoice } from '@/screens/OrderSteps/Time/useTimeChoice';
import { type OrderStepProps, useOrderStep } from '@/screens/OrderSteps/useOrderStep';
import { useSheetInput } from '@/screens/shared/sheetInput';
import { useLoggedInUser } from '@/store/selectors';

/** The duration that the request sends for an order without one. */
const FALLBACK_MINUTES = 60;

/** The inspector, the duration and the time of an order. Only `finish` writes them to the draft. */
export function useInspectorAndTime(props: OrderStepProps) {
  const user = useLoggedInUser();
  const hasInspector = useInspectorCheck();
  const { isEdit, order, saveSteps, goOn } = useOrderStep(BOOK_INSPECTION_TIME, props);
  const entry = order.INSPECTION_INSPECTOR;
  const held = isEdit ? entry.inspector1 : entry.id ? entry : undefined;
  const [inspector, setInspector] = useState<ChosenUser | undefined>(held ?? (user.radon ? user : undefined));

  const { known, officeDefault, proposal, choices } = useDurationProposal(order);
  const [chosenMinutes, setMinutes] = useState(known);
  const [opened] = useState({ inspector, chosenMinutes });
  const duration = chosenMinutes || proposal?.minutes || officeDefault || FALLBACK_MINUTES;

  const hasDuration = chosenMinutes > 0 || proposal !== undefined;
  const time = useTimeChoice(order, {
    duration,
    inspectorId: inspector?.id,
    isReady: hasDuration,
    skipsEarlierDays: true,
  });
  useSheetInput(time.isChanged || inspector !== opened.inspector || chosenMinutes !== opened.chosenMinutes);

  return {
    ...time,
    canFinish: time.slot !== undefined,
    inspector,
    setInspector,
    duration,
    hasDuration,
    /** Empty until the office has proposed one. */
    choices,
    setMinutes,
    finish() {
      // a stored order may have none
      if (!isEdit && !hasInspector(inspector)) return;
      // The request reads `id`; an edit's box reads `inspector1`.
      const isChanged = inspector && inspector.id !== held?.id;
      saveSteps({
        ...(isChanged && {
          INSPECTION_INSPECTOR: isEdit ? { id: inspector.id, inspector1: inspector } : inspector,
        }),
        BOOK_INSPECTION_DURATION: { duration },
        BOOK_INSPECTION_TIME: time.booking,
      });
      goOn();
    },
  };
}
