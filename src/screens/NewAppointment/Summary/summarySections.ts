import * as constants from '@/foundation/constants/appConstants';
import * as keys from '@/foundation/constants/stepKeys';
import { NOT_APPLICABLE_STRING } from '@/foundation/constants/texts';
import { dayjs, type MomentInput } from '@/foundation/format/dates';
import { formatAddress, numericFormatter } from '@/foundation/format/formatters';
import { hasRadonVisits } from '@/orders/drafts/appointmentType';
import type { OrderFilledData, RadonFilledData } from '@/orders/drafts/drafts';
import { serviceNames } from '@/orders/drafts/serviceChoice';
import type { OrderStepKey } from '@/screens/OrderSteps/orderSteps';
import type { Option } from '@/session/records';

type Line = string | null | undefined;

export interface SummaryBox {
  /** The editor that a tap opens. */
  step?: OrderStepKey;
  /** Side by side; an empty line reads "N/A". */
  columns: { title: string; lines: Line[] }[];
  /** The text of a link that is shown instead of the columns. */
  link?: string;
  /** The lines may have HTML tags. */
  checkHTML?: boolean;
}

interface SummarySection {
  heading: string;
  boxes: SummaryBox[];
}

interface Person {
  id?: Line;
  first?: Line;
  last?: Line;
  email?: Line;
  mobilePhone?: Line;
}

interface SummarySources {
  order: OrderFilledData;
  radon: RadonFilledData;
  agents: readonly Person[];
  equipment: readonly Option[];
  dateFormat: string;
  timeFormat: string;
}

const box = (title: string, lines: Line[], step?: OrderStepKey): SummaryBox => ({
  step,
  columns: [{ title, lines }],
});
const row = (step: OrderStepKey, values: Record<string, Line>): SummaryBox => ({
  step,
  columns: Object.entries(values).map(([title, line]) => ({ title, lines: [line] })),
});
const when = (condition: unknown, ...boxes: SummaryBox[]) => (condition ? boxes : []);

const nameOf = (person: Person | undefined) =>
  [person?.first, person?.last].map((part) => part || NOT_APPLICABLE_STRING).join(' ');
const linesOf = (person: Person | undefined) => [nameOf(person), person?.email, person?.mobilePhone];

function property({ order }: SummarySources): SummaryBox[] {
  const { address1, address2, city, zipcode, state } = order.PROPERTY_ADDRESS;
  const { sqft, yearBuilt, salesPrice } = order.PROPERTY_INFO;
  const { gateCode, alarmCode, lockboxCode } = order.PROPERTY_ACCESS;
  return [
    box('Address', [formatAddress(address1, address2, city, zipcode, state?.label)], keys.PROPERTY_ADDRESS),
    row(keys.PROPERTY_FIGURES, {
      'Square Feet': numericFormatter(sqft),
      'Year Built': yearBuilt && String(yearBuilt),
      'Sales Price': salesPrice,
    }),
    row(keys.PROPERTY_ACCESS, {
      'Gate Code': gateCode,
      'Alarm Code': alarmCode,
      'Lockbox Code': lockboxCode,
    }),
    box('Foundation Type', [order.FOUNDATION_TYPE.title], keys.FOUNDATION_TYPE),
  ];
}

function people({ order, agents }: SummarySources): SummaryBox[] {
  const agentBoxes = (title: string, entry: OrderFilledData['AGENT_INFO']['buyer']) => {
    const own = { ...entry, mobilePhone: entry?.phone };
    // The draft's names are what the request sends. The list is used only when the draft holds just the agent's id.
    const agent = own.first || own.last ? own : agents.find(({ id }) => id === own.id);
    return [
      { step: keys.AGENT_INFO, columns: [], link: `Add ${title}` },
      ...when(own.id || own.first, box(title, linesOf(agent), keys.AGENT_INFO)),
    ];
  };
  return [
    box('Customer', linesOf(order.CUSTOMER_INFO), keys.CUSTOMER_INFO),
    ...agentBoxes('Buyer’s Agent', order.AGENT_INFO.buyer),
    ...agentBoxes('Seller’s Agent', order.AGENT_INFO.seller),
  ];
}

function times({ order, radon, equipment, dateFormat, timeFormat }: SummarySources): SummaryBox[] {
  const span = (start: MomentInput, end: MomentInput) =>
    start
      ? `${dayjs(start).format(dateFormat)}, ${dayjs(start).format(timeFormat)}-${dayjs(end).format(timeFormat)}`
      : '';
  const visit = ({ timeSlot }: RadonFilledData['RADON_DROP_OFF']) =>
    span(timeSlot?.startTime, timeSlot?.endTime) || NOT_APPLICABLE_STRING;
  // The request sends start and duration; the slot's own end is older than a changed duration.
  const start = order.BOOK_INSPECTION_TIME.timeSlot?.startTime;
  const end = dayjs(start).add(Number(order.BOOK_INSPECTION_DURATION.duration) || 60, 'minute');

  const isRadon = hasRadonVisits(order);
  const { pointOfContactType, firstName, lastName, email, phone, ...other } = radon.RADON_OTHER_INFO ?? {};
  const monitor = other.equipment && equipment.find(({ id }) => id === other.equipment)?.name;
  const dropper = radon.RADON_DROP_OFF_USER?.radonDropOffUser;
  const picker = radon.RADON_PICK_UP_USER?.radonPickUpUser;
  const contact =
    pointOfContactType === constants.RADON_OTHER_INFO_CONTACT
      ? linesOf({ first: firstName, last: lastName, email, mobilePhone: phone })
      : [constants.POINT_OF_CONTACT_VALUES.find(({ id }) => id === pointOfContactType)?.name];
  return [
    box('Inspection Date/Time', [span(start, end)], keys.APPOINTMENT_DATE_TIME),
    ...when(
      isRadon || radon.RADON_DROP_OFF.date,
      box('Radon Date/Time', [
        `Drop off: ${visit(radon.RADON_DROP_OFF)}`,
        `Pick up: ${visit(radon.RADON_PICK_UP)}`,
      ]),
    ),
    ...when(isRadon && monitor, box('RADON - EQUIPMENT', [monitor || ''])),
    ...when(
      isRadon && [dropper, picker].every((user) => user?.first || user?.last),
      box('RADON - PERSON RESPONSIBLE', [`Drop off: ${nameOf(dropper)}`, `Pick up: ${nameOf(picker)}`]),
    ),
    ...when(isRadon && pointOfContactType, box('RADON - POINT OF CONTACT', contact)),
  ];
}

export function payAtClose({
  order,
  dateFormat,
}: Pick<SummarySources, 'order' | 'dateFormat'>): SummaryBox[] {
  if (!serviceNames(order.PACKAGES_AND_SERVICES).extra.includes(constants.PAC_SERVICE_NAME)) return [];
  const { name, email, phone, contact, address1, address2, city, zipcode, state } = order.PAC_COMPANY ?? {};
  const date = order.PAC_CLOSING_DATE.PACClosingDate;
  const contacts = email || phone ? [email, phone].filter(Boolean) : [''];
  const address = formatAddress(address1, address2, city, zipcode, state?.name ?? state?.label);
  return [
    box('Closing Date', [date ? dayjs(date).format(dateFormat) : '']),
    ...when(name, box('TITLE COMPANY OR CLOSING ENTITY', [name, ...contacts])),
    ...when(contact, box('OFFICER NAME', [contact])),
    ...when(address, box('TITLE COMPANY OR CLOSING ENTITY ADDRESS', [address])),
  ].map((one) => ({ ...one, step: keys.PAC_COMPANY }));
}

const notes = ({ order }: SummarySources): SummaryBox[] =>
  order.NOTES.map(({ date, text }) => ({
    ...box(dayjs(date).format('MMM, DD YYYY, hh:mma'), [text]),
    checkHTML: true,
  }));

function services({ order }: SummarySources): SummaryBox[] {
  const { included, extra } = serviceNames(order.PACKAGES_AND_SERVICES);
  const names = [...included, ...extra];
  const packageName = order.PACKAGES_AND_SERVICES.selectedPackage?.name;
  return [
    box('Type of Inspection', [order.TYPE_OF_INSPECTION.title], keys.INSPECTION_TYPE),
    box(
      'Packages & Services',
      [
        ...(packageName ? [packageName] : []),
        ...(names.length > 0 ? names : ['No package or services selected']),
      ],
      keys.PACKAGES_AND_SERVICES,
    ),
  ];
}

const sections = {
  'PROPERTY DETAILS': property,
  'CUSTOMER & AGENT INFO': people,
  'Appointment dates & times': times,
  'Pay at close': payAtClose,
  Notes: notes,
  'Services, packages & fees': services,
};

/** Everything that the summary of an order shows but its fees, which follow the last section. */
export const summarySections = (sources: SummarySources): SummarySection[] =>
  Object.entries(sections)
    .map(([heading, boxesOf]) => ({ heading, boxes: boxesOf(sources) }))
    .filter(({ boxes }) => boxes.length > 0);
