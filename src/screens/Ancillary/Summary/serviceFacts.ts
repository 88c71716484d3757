import { OTHER_SERVICE } from '@/calendar/ancillary/ancillaryRequests';
import { personOf, type RadonVisit } from '@/calendar/radon/radonDraft';
import { readSlot } from '@/calendar/timeSlots/availableTimeSlots';
import { POINT_OF_CONTACT_VALUES, RADON_OTHER_INFO_CONTACT } from '@/foundation/constants/appConstants';
import { RADON_DROP_OFF, RADON_PICK_UP } from '@/foundation/constants/stepKeys';
import { getFormattedMoment } from '@/foundation/format/formatters';
import type { AncillaryFilledData, RadonFilledData } from '@/orders/drafts/drafts';
import type { FactProps } from '@/screens/shared/summaryParts';
import type { Option } from '@/session/records';

const fact = (title: string, ...lines: FactProps['lines']): FactProps[] => [{ title, lines }];

export function ancillaryFacts(draft: AncillaryFilledData): FactProps[] {
  const { service, otherService } = draft.ANCILLARY_SERVICE;
  return [
    fact('TYPE OF APPOINTMENT', service),
    service === OTHER_SERVICE ? fact('OTHER TYPE OF APPOINTMENT', otherService) : [],
    fact('Order Id', String(Number(draft.ANCILLARY_ORDER) || '')),
    fact('INSPECTOR', draft.ANCILLARY_INSPECTOR.display),
    fact('DATETIME', getFormattedMoment(readSlot(draft.ANCILLARY_DATE.timeSlot)?.startTime)),
  ].flat();
}

/** A fact with a line for each visit; none unless both lines are known. */
function ofBothVisits(title: string, lineOf: (visit: RadonVisit) => string | null | undefined): FactProps[] {
  const [dropOff, pickUp] = [lineOf(RADON_DROP_OFF), lineOf(RADON_PICK_UP)];
  return dropOff && pickUp ? fact(title, `Drop off: ${dropOff}`, `Pick up: ${pickUp}`) : [];
}

interface RadonSources {
  service?: string;
  radon: RadonFilledData;
  equipment: readonly Option[];
  dateFormat: string;
  timeFormat: string;
}

export function radonFacts({ service, radon, equipment, dateFormat, timeFormat }: RadonSources): FactProps[] {
  const info = radon.RADON_OTHER_INFO ?? {};
  const monitor = equipment.find(({ id }) => id === info.equipment)?.name;
  const contact =
    info.pointOfContactType === RADON_OTHER_INFO_CONTACT
      ? [[info.firstName, info.lastName].join(' ').trim(), info.email, info.phone]
      : [POINT_OF_CONTACT_VALUES.find(({ id }) => id === info.pointOfContactType)?.name];
  const timeOf = (visit: RadonVisit) => {
    const { startTime: start, endTime: end } = readSlot(radon[visit].timeSlot) ?? {};
    return start && `${start.format(dateFormat)}, ${start.format(timeFormat)}-${end?.format(timeFormat)}`;
  };
  return [
    fact('SERVICES', service),
    ofBothVisits('RADON - PERSON RESPONSIBLE', (visit) => personOf(radon, visit)?.display),
    ofBothVisits('RADON - DATE AND TIME', timeOf),
    monitor ? fact('RADON - EQUIPMENT', monitor) : [],
    fact('RADON - POINT OF CONTACT', ...contact),
  ].flat();
}
