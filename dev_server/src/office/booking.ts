/** What the booking steps ask for: free times, durations, prices, and whether an address exists. */
import type { Call, Company, Record_, Store, Value } from '../contract.ts';
import { addDays, addMinutes, dayOf } from '../seed/moments.ts';
import { findPlaces } from '../seed/places.ts';
import { americanDay, americanTime, readMoment } from './dates.ts';
import { failure, read } from './endpoint.ts';
import { payAtCloseFee, payAtCloseService } from './payAtClose.ts';
import { cents } from './totals.ts';
import { listOf, named, num, text } from './values.ts';

const companyNumber = (store: Store, company: Company, key: string) =>
  num(store.find('setting', company, { key })?.value);

/** A setting of the signed-in user's office. */
function officeNumber({ store, company, user }: Call, key: string): number {
  const office = store.find('office', company, { id: user.office ?? null });
  return num(store.find('officeSetting', company, { key, officeId: office?.intId ?? null })?.value);
}

interface Span {
  start: string;
  end: string;
}

/** Limits a mistyped range, which would otherwise keep the service busy. */
const mostDays = 400;

/** Every start at which the whole duration fits between a person's events, day by day. */
function freeSlots({ store, company, query, clock }: Call): Value {
  const user = named(store, 'user', company, query.uid);
  const first = readMoment(text(query.startDate));
  const last = dayOf(readMoment(text(query.endDate)) ?? first ?? '');
  if (!user || !first) return [];
  const setting = (key: string) => companyNumber(store, company, key);
  const [opens, closes] = [setting('WORKDAY_START_HR') * 60, (setting('WORKDAY_END_HR') || 24) * 60];
  const step = setting('SCHEDULE_TIME_SLICE') || 30;
  const duration = num(query.duration) || step;
  const busy = store
    .rows(
      'SELECT e."startDate" AS start, e."endDate" AS "end", e."allDay" FROM event e WHERE e.company = ? AND e.deleted = 0 AND e."ownerId" = ? AND e."startDate" <= ? AND e."endDate" >= ?',
      company,
      Number(user.intId),
      `${last} 23:59:59`,
      dayOf(first),
    )
    .map(({ start, end, allDay }): Span => {
      const span = { start: text(start), end: text(end) };
      return allDay ? { start: dayOf(span.start), end: `${dayOf(span.end)} 23:59:59` } : span;
    });

  const days: Value[] = [];
  for (
    let day = dayOf(first), count = 0;
    day <= last && count < mostDays;
    day = dayOf(addDays(day, 1)), count += 1
  ) {
    const timeSlots: Value[] = [];
    for (let minute = opens; minute + duration <= closes; minute += step) {
      const start = addMinutes(day, minute);
      const end = addMinutes(start, duration);
      if (start < clock.now() || busy.some((event) => event.start < end && event.end > start)) continue;
      timeSlots.push({ startTime: americanTime(start), endTime: americanTime(end) });
    }
    if (timeSlots.length) days.push({ date: americanDay(day), timeSlots });
  }
  return days;
}

function durations(call: Call): Value {
  const { store, company, query } = call;
  const minutes =
    num(named(store, 'order-type', company, query.orderTypeId)?.minutes) +
    num(named(store, 'foundation-type', company, query.foundationTypeId)?.minutes) +
    listOf(query.serviceIds).length * 15;
  const slice = companyNumber(store, company, 'SCHEDULE_TIME_SLICE') || 30;
  return {
    data: {
      calculated: Math.ceil(minutes / slice) * slice,
      orderSetting: 0,
      default: officeNumber(call, 'DEFAULT_DURATION'),
    },
  };
}

/** The fee that carries what the type of inspection and the foundation cost. */
const mainFee = 'Inspection Fee';

function feeSummary(call: Call): Value {
  const { store, company, query, user } = call;
  const office = store.find('office', company, { id: user.office ?? null });
  const services = store.list('service', company, { id: listOf(query.servicesIds) });
  const chosen = named(store, 'package', company, query.packageId);
  const packagePrices = chosen ? store.list('package-price', company, { packageId: chosen.pid ?? null }) : [];
  const sids = services.map(({ sid = null }) => sid);
  const servicePrices = store.list('service-price', company, { serviceId: sids });
  const type = named(store, 'order-type', company, query.orderTypeId);
  const foundation = named(store, 'foundation-type', company, query.foundationTypeId);
  const forType = num(type?.fee) + num(foundation?.fee);

  const sum = (prices: Record_[], fee: Record_) =>
    cents(
      prices.filter(({ feeId }) => feeId === fee.feeId).reduce((total, { price }) => total + num(price), 0),
    );
  const rowOf = (fee: Record_): Value => {
    const payAtClose = fee.name === payAtCloseFee;
    const calculatedAmount = fee.name === mainFee ? forType : 0;
    const packageAmount = payAtClose ? 0 : sum(packagePrices, fee);
    const serviceAmount = payAtClose ? 0 : sum(servicePrices, fee);
    const defaultAmount = payAtClose ? officeNumber(call, 'PAC_SUBMISSION_FEE') : num(fee.defaultFee);
    return {
      id: fee.id ?? null,
      name: fee.name ?? '',
      feeId: fee.feeId ?? null,
      selectedAmount: 0,
      calculatedAmount,
      packageAmount,
      serviceAmount,
      defaultAmount,
      sumAmount: cents(calculatedAmount + packageAmount + serviceAmount) || defaultAmount,
      warning: false,
    };
  };
  const withPayAtClose = services.some(({ name }) => name === payAtCloseService);
  const fees = store
    .list('fee', company)
    .filter(
      ({ officeId, name }) =>
        (!officeId || officeId === office?.intId) && (withPayAtClose || name !== payAtCloseFee),
    );
  return { data: fees.map(rowOf) };
}
const same = (one: unknown, other: unknown) =>
  String(one ?? '')
    .trim()
    .toLowerCase() ===
  String(other ?? '')
    .trim()
    .toLowerCase();

/** A known house is answered as the post writes it, any other as it was sent, with a place on the map. */
function verifyAddress({ store, company, query }: Call): Value {
  const address = text(query.address1);
  const city = text(query.city);
  const states = store.list('state', company);
  const state = states.find(
    ({ name, abbreviation }) => same(name, query.state) || same(abbreviation, query.state),
  );
  const places = findPlaces(address, 20);
  const known = places.find(
    (house) => same(house.addressLine1, address) && (!city || same(house.city, city)),
  );
  const house = known ?? places[0];
  if (!house || /\bunknown\b/i.test(address)) return failure('This address was not found');
  if (!known && !state) return failure('This state was not found');
  return {
    status: 'success',
    data: {
      address: known?.addressLine1 ?? address,
      city: known?.city ?? city,
      state: known?.stateName ?? state?.name ?? '',
      zip: known?.zip ?? text(query.zip),
      latitude: house.latitude,
      longitude: house.longitude,
    },
  };
}

export const bookingEndpoints = [
  read('/availableSlots', freeSlots),
  read('/inspection-duration-options', durations),
  read('/fee-summary-v2', feeSummary),
  read('/verify-address', verifyAddress),
];
