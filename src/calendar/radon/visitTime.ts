/** When a radon visit may take place, and what its time step offers. */
import { readSlot, type StartAndEndTime } from '@/calendar/timeSlots/availableTimeSlots';
import { INSPECTION_WITH_RADON } from '@/foundation/constants/appConstants';
import { RADON_DROP_OFF, RADON_PICK_UP } from '@/foundation/constants/stepKeys';
import { SHORT_TIME_FORMAT } from '@/foundation/format/dateFormats';
import { dayjs, type Moment } from '@/foundation/format/dates';
import type { OrderFilledData, RadonFilledData } from '@/orders/drafts/drafts';
import * as find from './radonAppointmentTypes';
import type { RadonVisit } from './radonDraft';

export interface VisitSetting {
  visit: RadonVisit;
  isEdit: boolean;
  order: OrderFilledData;
  radon: RadonFilledData;
  types: readonly find.RadonAppointmentType[] | undefined;
  /** How long a visit takes. */
  minutes: number;
  /** How long the equipment stays at the property. */
  deploymentHours: number;
  calendarDay: Moment;
  now: Moment;
}

export interface VisitChoice {
  typeId?: number;
  /** The visit has a day of its own, chosen on the week strip. */
  hasStrip: boolean;
  day: Moment;
  /** Always on `day`. */
  slot?: StartAndEndTime;
}

const TYPES = {
  [RADON_DROP_OFF]: {
    own: find.getRadonDropOffBeforeInspectionTypeAvailable,
    at: find.getRadonDropOffAtInspectionTypeAvailable,
  },
  [RADON_PICK_UP]: {
    own: find.getRadonPickupAfterInspectionTypeAvailable,
    at: find.getRadonPickupAtInspectionTypeAvailable,
  },
};

/**
 * The appointment types of a visit on a day of its own (`own`) and at the inspection (`at`). An office may lack either.
 */
const typesOf = ({ visit, types }: Pick<VisitSetting, 'visit' | 'types'>) => ({
  own: TYPES[visit].own(types),
  at: TYPES[visit].at(types),
});

const isType = (id: number | undefined, type: find.RadonAppointmentType | undefined) =>
  type !== undefined && id === type.typeId;

const inspectionOf = ({ order }: VisitSetting) => readSlot(order.BOOK_INSPECTION_TIME.timeSlot)?.startTime;
const hasNoInspection = ({ order }: VisitSetting) => order.BOOK_INSPECTION_DURATION.duration === 0;

const canPickUpAtInspection = (setting: VisitSetting) =>
  !setting.isEdit &&
  !hasNoInspection(setting) &&
  isType(setting.radon.RADON_DROP_OFF.id, TYPES.RADON_DROP_OFF.own(setting.types));

/** The types to choose from. None for an order without an inspection, where only the week strip is shown. */
export function typeCardsOf(setting: VisitSetting): find.RadonAppointmentType[] {
  if (hasNoInspection(setting)) return [];
  const { own, at } = typesOf(setting);
  const cards =
    setting.visit === RADON_DROP_OFF ? [own, at] : canPickUpAtInspection(setting) ? [at, own] : [];
  return cards.filter((type) => type !== undefined);
}

export function daysOf(setting: VisitSetting): { firstDay: Moment; lastDay?: Moment } {
  const { visit, isEdit, radon, deploymentHours, calendarDay, now } = setting;
  if (isEdit) return { firstDay: now };
  if (visit === RADON_DROP_OFF)
    return { firstDay: now, lastDay: hasNoInspection(setting) ? undefined : inspectionOf(setting) };
  const ready = dayjs(radon.RADON_DROP_OFF.date || calendarDay).add(deploymentHours, 'hour');
  return { firstDay: ready.isAfter(now) ? ready : now };
}

/** The pick-up or drop-off with which a time would change places. The pick-up of a new drop-off is chosen after it. */
function otherInTheWay({ visit, isEdit, radon }: VisitSetting, time: Moment): Moment | undefined {
  const isDropOff = visit === RADON_DROP_OFF;
  if (isDropOff && !isEdit) return undefined;
  const other = readSlot(radon[isDropOff ? RADON_PICK_UP : RADON_DROP_OFF].timeSlot)?.startTime;
  if (!other || (isDropOff ? time.isBefore(other) : time.isAfter(other))) return undefined;
  return other;
}

/** Why the day lacks some or all of its free times; undefined when they all can be chosen. */
export function orderOfVisits(
  setting: VisitSetting,
  day: Moment,
  free: readonly StartAndEndTime[],
): string | undefined {
  const isDropOff = setting.visit === RADON_DROP_OFF;
  const edge = isDropOff ? day.startOf('day') : day.endOf('day');
  const other = [edge, ...free.map(({ startTime }) => startTime)]
    .map((time) => otherInTheWay(setting, time))
    .find((found) => found !== undefined);
  if (!other) return undefined;
  const when = other.format(`dddd, MMMM D [at] ${SHORT_TIME_FORMAT}`);
  return isDropOff
    ? `The pick-up is on ${when}. The drop-off must come before it.`
    : `The drop-off is on ${when}. The pick-up must come after it.`;
}

/** A drop-off must begin before the inspection, and a pick-up after the drop-off. An edit ignores the inspection. */
function fits(setting: VisitSetting, { startTime }: StartAndEndTime): boolean {
  const { firstDay, lastDay } = daysOf(setting);
  if (startTime.isBefore(firstDay, 'day') || (lastDay && !startTime.isBefore(lastDay))) return false;
  return !otherInTheWay(setting, startTime);
}

/**
 * The free times that fit. `own` is the visit's present time: it is added on its day, since the office counts it as
 * taken.
 */
export function slotsOf(
  setting: VisitSetting,
  day: Moment,
  free: readonly StartAndEndTime[],
  own?: StartAndEndTime,
): StartAndEndTime[] {
  const fitting = free.filter((slot) => fits(setting, slot));
  if (!own?.startTime.isSame(day, 'day')) return fitting;
  return [own, ...fitting.filter(({ startTime }) => !startTime.isSame(own.startTime))].sort((one, other) =>
    one.startTime.diff(other.startTime),
  );
}

function onStrip(setting: VisitSetting, proposed: Moment, typeId?: number): VisitChoice {
  const { firstDay } = daysOf(setting);
  return { typeId, hasStrip: true, day: proposed.isBefore(firstDay, 'day') ? firstDay : proposed };
}

/** What a tap on a type's card chooses. */
export function chooseType(setting: VisitSetting, typeId: number | undefined): VisitChoice {
  const inspection = inspectionOf(setting);
  if (isType(typeId, typesOf(setting).at)) {
    const slot = inspection && { startTime: inspection, endTime: inspection.add(setting.minutes, 'minute') };
    return { typeId, hasStrip: false, day: inspection ?? setting.now, slot };
  }
  const before = setting.visit === RADON_DROP_OFF && inspection?.subtract(setting.deploymentHours, 'hour');
  return onStrip(setting, before || daysOf(setting).firstDay, typeId);
}

/** A day or a time of the strip also chooses the strip's type. */
export const chooseOnStrip = (setting: VisitSetting, day: Moment, slot?: StartAndEndTime): VisitChoice => ({
  typeId: typesOf(setting).own?.typeId,
  hasStrip: true,
  day,
  slot,
});

export function openingChoice(setting: VisitSetting): VisitChoice {
  const { visit, isEdit, order, radon, calendarDay } = setting;
  const { own, at } = typesOf(setting);
  const { id, timeSlot } = radon[visit];
  const slot = readSlot(timeSlot);
  if (isEdit && slot) return { hasStrip: true, day: slot.startTime, slot };
  if (slot && isType(id, own) && fits(setting, slot)) return chooseOnStrip(setting, slot.startTime, slot);
  if (visit === RADON_PICK_UP)
    return chooseType(setting, ((canPickUpAtInspection(setting) && at) || own)?.typeId);
  if (id !== undefined) return chooseType(setting, id);
  const withInspection = order.TYPE_OF_APPOINTMENT.type === INSPECTION_WITH_RADON.id;
  const proposed = withInspection ? chooseType(setting, undefined) : onStrip(setting, calendarDay);
  return { ...proposed, hasStrip: isEdit || hasNoInspection(setting) };
}
