import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { personOf, type RadonVisit } from '@/calendar/radon/radonDraft';
import * as rules from '@/calendar/radon/visitTime';
import {
  isOffered,
  readSlot,
  type StartAndEndTime,
  writeSlot,
} from '@/calendar/timeSlots/availableTimeSlots';
import { useNow } from '@/components/hooks/useNow';
import { EDIT_RADON_OTHER_RADON_INFO } from '@/foundation/constants/routeNames';
import {
  RADON_APPOINTMENT_DEPLOYMENT_TIME,
  RADON_DEFAULT_APPOINTMENT_DURATION,
} from '@/foundation/constants/settingKeys';
import { DATETIME_FORMAT } from '@/foundation/format/dateFormats';
import type { Moment } from '@/foundation/format/dates';
import { routeAfter } from '@/screens/OrderSteps/orderSteps';
import { settingNumber } from '@/screens/OrderSteps/Time/settingNumber';
import { useFreeTimes } from '@/screens/OrderSteps/Time/useFreeTimes';
import { useSheetInput } from '@/screens/shared/sheetInput';
import * as selectors from '@/store/selectors';
import { useRadonSave, useRadonStep } from './useRadonStep';

/** The type, the day and the time of a radon visit, and how to choose others. */
export function useVisitTime(visit: RadonVisit) {
  const navigation = useNavigation();
  const { isEdit, order, radon, save, goTo } = useRadonStep();
  const { error, submitEditHandler } = useRadonSave();
  const settings = selectors.useOfficeSettings();
  const hasEquipment = Boolean(selectors.useEquipmentList()?.length);
  const now = useNow();
  const setting: rules.VisitSetting = {
    visit,
    isEdit,
    order,
    radon,
    now,
    types: selectors.useRadonAppointmentTypeList(),
    minutes: settingNumber(settings, RADON_DEFAULT_APPOINTMENT_DURATION, 30),
    deploymentHours: settingNumber(settings, RADON_APPOINTMENT_DEPLOYMENT_TIME, 48),
    calendarDay: selectors.useCalendarSelectedDate(),
  };
  const [opening] = useState(() => rules.openingChoice(setting));
  const [choice, setChoice] = useState(opening);
  const isSent = selectors.useCreateAncillary().SENT?.[visit] !== undefined;
  const present = opening.hasStrip && (isEdit || isSent) ? opening.slot : undefined;
  const person = personOf(radon, visit);
  const { slots: free, areOwn } = useFreeTimes(choice.day, setting.minutes, {
    isReady: choice.hasStrip,
    userId: person?.id,
    onFailure: navigation.goBack,
  });
  // Only the visit's owner is sure to have its present time. Somebody else may have another appointment then.
  const isHandedOver = isEdit && person?.intId && person.intId !== radon.EDIT_SETTINGS?.ownerId;
  const own = isHandedOver && !areOwn && !present?.startTime.isBefore(now) ? undefined : present;

  const slots = rules.slotsOf(setting, choice.day, free ?? [], own);
  const { slot: chosen } = choice;
  const drafted = readSlot(radon[visit].timeSlot)?.startTime;
  useSheetInput(isEdit && chosen !== undefined && !chosen.startTime.isSame(drafted ?? null));

  const write = ({ typeId, day, slot }: rules.VisitChoice) =>
    save({
      [visit]: {
        id: typeId,
        date: (slot?.startTime ?? day).format(DATETIME_FORMAT),
        timeSlot: slot && writeSlot(slot),
      },
    });
  // An edit changes its draft only with "Next".
  const choose = (chosen: rules.VisitChoice) => {
    setChoice(chosen);
    if (!isEdit) write(chosen);
  };
  const ownOn = (day: Moment) => (isEdit && own?.startTime.isSame(day, 'day') ? own : undefined);

  return {
    ...choice,
    // One that was chosen for somebody else may be taken.
    slot: chosen && (!choice.hasStrip || isOffered(slots, chosen)) ? chosen : undefined,
    error,
    person,
    inspection: readSlot(order.BOOK_INSPECTION_TIME.timeSlot),
    cards: rules.typeCardsOf(setting),
    days: rules.daysOf(setting),
    notice: choice.hasStrip ? rules.orderOfVisits(setting, choice.day, free ?? []) : undefined,
    slots: free || slots.length > 0 ? slots : undefined,
    chooseType(typeId: number) {
      const chosen = rules.chooseType(setting, typeId);
      choose({ ...chosen, slot: chosen.slot ?? ownOn(chosen.day) });
    },
    chooseDay: (day: Moment) => choose(rules.chooseOnStrip(setting, day, ownOn(day))),
    chooseSlot: (slot: StartAndEndTime) => choose(rules.chooseOnStrip(setting, choice.day, slot)),
    finish() {
      write(choice);
      // Without equipment to choose an edit ends here.
      const ofEdit = hasEquipment ? EDIT_RADON_OTHER_RADON_INFO : undefined;
      const next = isEdit ? ofEdit : routeAfter(visit, order, { hasEquipment });
      if (next) goTo(next);
      else void submitEditHandler();
    },
  };
}
