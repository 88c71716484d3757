import { use, useEffect, useEffectEvent, useState } from 'react';
import { getIntervals } from '@/calendar/timeSlots/scheduleTimeHelpers';
import { GlobalContext } from '@/components/hooks/GlobalContext';
import { displayLoader } from '@/foundation/actions';
import { DEFAULT_DURATION, SCHEDULE_TIME_SLICE } from '@/foundation/constants/settingKeys';
import { APPOINTMENT_DATE_TIME } from '@/foundation/constants/stepKeys';
import { findUserId } from '@/foundation/storage/sessionGetters';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import {
  durationFactorsOf,
  getServiceBasedDuration,
  type ProposedDuration,
  proposeDuration,
} from '@/orders/drafts/serviceBasedDuration';
import { useAppDispatch, useCompanySettings, useOfficeSettings } from '@/store/selectors';
import { type OrderStepProps, useOrderStep } from '../useOrderStep';
import { settingNumber } from './settingNumber';

async function askOffice(order: OrderFilledData, minutesWithout: number): Promise<ProposedDuration> {
  const factors = durationFactorsOf(order, await findUserId());
  return proposeDuration(await getServiceBasedDuration(factors), minutesWithout);
}

/** The duration that the office proposes for an order, asked for once, and the durations on offer. */
export function useDurationProposal(order: OrderFilledData) {
  const { isOnline } = use(GlobalContext);
  const officeDefault = settingNumber(useOfficeSettings(), DEFAULT_DURATION, 0);
  const timeSlice = settingNumber(useCompanySettings(), SCHEDULE_TIME_SLICE, 15);
  const known = Number(order.BOOK_INSPECTION_DURATION.duration) || 0;
  const [proposal, setProposal] = useState<ProposedDuration>();

  const propose = useEffectEvent(async (): Promise<ProposedDuration> => {
    const ofOffice = { minutes: officeDefault, label: '(System default duration)' };
    if (isOnline === false) return ofOffice;
    // the request has logged its failure; the user can still choose
    return askOffice(order, known || officeDefault).catch(() => ofOffice);
  });
  useEffect(() => void propose().then(setProposal), []);

  const choices = proposal ? getIntervals(timeSlice, proposal.minutes, proposal.label) : [];
  return { known, officeDefault, proposal, choices };
}

/** The durations on offer, the one chosen, and how to choose another. */
export function useBookingDuration(props: OrderStepProps) {
  const dispatch = useAppDispatch();
  const { isEdit, isInSheet, order, save, goOn } = useOrderStep(APPOINTMENT_DATE_TIME, props);
  const { known, officeDefault, proposal, choices } = useDurationProposal(order);
  const isLoading = proposal === undefined;

  const accept = useEffectEvent(({ minutes }: ProposedDuration) => {
    // keeps a duration that the user has chosen; in a new order one that equals the default counts as not chosen
    const isDecided = known > 0 && (isEdit || known !== officeDefault);
    if (!isDecided && minutes > 0 && minutes !== known) save({ duration: minutes });
  });
  useEffect(() => {
    if (proposal) accept(proposal);
  }, [proposal]);
  useEffect(() => {
    if (isInSheet || !isLoading) return;
    dispatch(displayLoader(true));
    return () => void dispatch(displayLoader(false));
  }, [isInSheet, isLoading, dispatch]);

  return {
    isEdit,
    isLoading,
    isInSheet,
    duration: known,
    choices,
    choose: (minutes: string) => save({ duration: Number(minutes) }),
    goOn,
  };
}
