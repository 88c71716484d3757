import { use, useEffect, useState } from 'react';
import { getIntervals } from '@/calendar/scheduleTimeHelpers';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { displayLoader } from '@/foundation/actions';
import { DEFAULT_DURATION, SCHEDULE_TIME_SLICE } from '@/foundation/constants/settingKeys';
import { BOOK_INSPECTION_DURATION } from '@/foundation/constants/stepKeys';
import { findUserId } from '@/foundation/storage/sessionGetters';
import {
  durationFactorsOf,
  getServiceBasedDuration,
  type ProposedDuration,
  proposeDuration,
} from '@/orders/drafts/serviceBasedDuration';
import { useAppDispatch, useCompanySettings, useOfficeSettings } from '@/store/selectors';
import { type OrderStepProps, useOrderStep } from '../useOrderStep';
import { settingNumber } from './settingNumber';

/** The durations on offer, the one chosen, and how to choose another. */
export function useBookingDuration(props: OrderStepProps) {
  const dispatch = useAppDispatch();
  const { isOnline } = use(GlobalContext);
  const officeDefault = settingNumber(useOfficeSettings(), DEFAULT_DURATION, 0);
  const timeSlice = settingNumber(useCompanySettings(), SCHEDULE_TIME_SLICE, 15);
  const { isEdit, isInSheet, order, save, leave } = useOrderStep(BOOK_INSPECTION_DURATION, props);
  const known = Number(order.BOOK_INSPECTION_DURATION.duration) || 0;
  const [proposal, setProposal] = useState<ProposedDuration>();

  const propose = async (): Promise<ProposedDuration> => {
    const ofOffice = { minutes: officeDefault, label: '(System default duration)' };
    if (isOnline === false) return ofOffice;
    try {
      const factors = durationFactorsOf(order, await findUserId());
      return proposeDuration(await getServiceBasedDuration(factors), known || officeDefault);
    } catch {
      // the request has logged it; the user can still choose
      return ofOffice;
    }
  };
  const accept = (proposed: ProposedDuration) => {
    setProposal(proposed);
    // a duration that somebody decided on is kept; one that merely equals the default gives way
    const isDecided = known > 0 && (isEdit || known !== officeDefault);
    if (!isDecided && proposed.minutes > 0 && proposed.minutes !== known)
      save({ duration: proposed.minutes });
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: asked once, when the step appears
  useEffect(() => {
    let isShown = true;
    if (!isInSheet) dispatch(displayLoader(true));
    void propose()
      .then((proposed) => isShown && accept(proposed))
      .finally(() => {
        if (!isInSheet) dispatch(displayLoader(false));
      });
    return () => {
      isShown = false;
    };
  }, []);

  return {
    isEdit,
    isLoading: proposal === undefined,
    isInSheet,
    duration: known,
    choices: proposal ? getIntervals(timeSlice, proposal.minutes, proposal.label) : [],
    choose: (minutes: string) => save({ duration: Number(minutes) }),
    leave,
  };
}
