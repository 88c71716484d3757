/*
 * Turns the short plan of an order into the order row and the rows that hang on it. addOrder first
 * completes the plan, then adds the order, whose number the other rows carry. Money follows in a
 * fixed sequence: feesFor gives the fees, coupons reduce them, the totals are written back to the
 * order, and a payment is taken from the grand total. addPapers comes last, because it reads the
 * finished order row to decide which notes, e-mails and files belong to it.
 */
import type { Record_ } from '../contract.ts';
import { couponDiscount, orderTotals, paidState } from '../office/totals.ts';
import type { Book, Kept } from './book.ts';
import {
  type Catalogue,
  type CouponKind,
  defaultFees,
  type FeeKind,
  type PackageKind,
  packageOf,
  type ServiceKind,
  serviceOf,
} from './catalogue.ts';
import type { Chance } from './chance.ts';
import type { Staff } from './companies.ts';
import { addDays, addMinutes, at, dayOf } from './moments.ts';
import type { People } from './people.ts';
import { addressOf, type Place } from './places.ts';
import { stateNumber } from './states.ts';

/** What the records of one company are seeded from. */
export interface World {
  book: Book;
  staff: Staff;
  catalogue: Catalogue;
  people: People;
  /**
   * Shared by the seeding steps, so one more draw changes everything drawn later. addOrder itself
   * draws nothing from it.
   */
  chance: Chance;
  /** Midnight of the day to which everything is relative. */
  today: string;
  /** The current hour, used only for what happens right now. */
  hour: number;
}

/**
 * An unscheduled order has no scheduled date and no calendar event. A cancelled one keeps its
 * scheduled date but has no event either. Only a completed one gets a completion date and a report
 * number.
 */
type Stage = 'unscheduled' | 'cancelled' | 'booked' | 'completed';

export interface OrderPlan {
  date: string;
  /**
   * In minutes; 180 if absent.
   */
  duration?: number;
  /** Names of users; the first one is the main inspector. */
  inspectors: string[];
  /**
   * Its state also chooses the office, the inspection types and the foundation types: CO means
   * Denver, anything else Austin.
   */
  house: Place;
  stage?: Stage;
  client: Kept;
  buyersAgent?: Kept | null;
  sellersAgent?: Kept | null;
  /** Index of the inspection type. */
  type?: number;
  /**
   * Raises the inspection fee above 2000.
   */
  squareFeet?: number;
  package?: PackageKind;
  services?: ServiceKind[];
  /**
   * The coupon and the fee it reduces. If the order lacks that fee, the discount is worked out on
   * 0 and the row has no feeId.
   */
  coupons?: [CouponKind, FeeKind][];
  /** Fees that no service brings, at their default amounts. */
  moreFees?: FeeKind[];
  /**
   * Leaves a single inspection fee of 0. Services and packages are still recorded, but charge
   * nothing.
   */
  free?: boolean;
  signed?: boolean;
  /** Share of the total that was paid. */
  paid?: number;
  /** Index of the title company, when the order is paid at its closing. */
  titleCompany?: number;
  /**
   * For orders of today and tomorrow these are laid over a set of default values.
   */
  controls?: Record<string, string>;
  /** The picture is drawn when it is requested. */
  photo?: boolean;
  /** Fields that no rule gives. */
  fields?: Record_;
}

const feesFor = ({
  free,
  services = [],
  moreFees = [],
  package: bundle,
  squareFeet = 0,
}: OrderPlan): Map<FeeKind, number> => {
  // A map keeps one amount for each fee, so later steps add to it or replace it. The inspection
  // goes in first and stays first.
  const fees = new Map<FeeKind, number>([['inspection', defaultFees.inspection]]);
  if (free) return fees.set('inspection', 0);
  // Every started 500 square feet above 2000 costs 25 more: 2600 is 600 over, which counts as two
  // steps and adds 50.
  const extra = Math.ceil(Math.max(0, squareFeet - 2000) / 500) * 25;
  const inPackage = bundle ? packageOf(bundle) : undefined;
  for (const kind of services) {
    const [, fee, price] = serviceOf(kind);
    // A service covered by the package has no price of its own. Services that share a fee add up.
    if (fee && !inPackage?.services.includes(kind)) fees.set(fee, (fees.get(fee) ?? 0) + price);
  }
  // Package prices replace what was collected so far, possibly the inspection too. The surcharge
  // for size is therefore added only at the end, or it could be lost.
  for (const [fee, price] of Object.entries(inPackage?.prices ?? {})) fees.set(fee as FeeKind, price);
  for (const fee of moreFees) fees.set(fee, defaultFees[fee]);
  return fees.set('inspection', (fees.get('inspection') ?? 0) + extra);
};

const notes = [
  'Key is with the neighbour at number 12.',
  '<p>Please check the <b>roof above the garage</b>:</p><ul><li>stain on the ceiling</li><li>loose shingles</li></ul>',
  'Client comes for the last hour.',
];

/** The states that an e-mail of the queue can have; days are counted from today. */
const mails: [name: string, days: number | null, values: Record_][] = [
  ['Agreement Reminder', 1, { active: false }],
  ['Payment Reminder', 2, { onHold: true }],
  ['Agent Newsletter', -2, { sent: true }],
  ['Inspection Scheduled', -6, { sent: true, sentUUID: ['m1'] }],
  ['Inspection Reminder', -4, { sent: true, sentUUID: ['m2'], read: true }],
  ['How to Prepare', -5, { sent: true, sentUUID: ['m3'], bounce: true }],
  ['Thank You', 0, {}],
  ['Ask for a Review', 3, {}],
  ['Report Ready', null, {}],
];
/**
 * The e-mails that an order of today or later already has, provided that it is scheduled.
 */
const sentMails = new Set(['Inspection Scheduled', 'Report Ready']);

/** Orders of today and tomorrow: a new user opens these first. */
const isSoon = (date: string, today: string) => date >= today && date < addDays(today, 2);

/** Fills what a plan leaves open about the property. */
const withWholeProperty = (plan: OrderPlan): OrderPlan => ({
  squareFeet: 1850,
  ...plan,
  photo: true,
  controls: {
    'Gate Code': '4417',
    Alarm: '0826',
    'Lockbox Code': '1953',
    Occupied: 'Yes',
    'Utilities On': 'Yes',
    'Client Attending': 'Yes',
    ...plan.controls,
  },
  fields: { yearBuilt: '1998', salesPrice: 465_000, ...plan.fields },
});

/** One order with everything that belongs to it. */
export const addOrder = ({ book, staff, catalogue, today }: World, given: OrderPlan): Kept => {
  // Everything below must read plan, not given, or orders of today and tomorrow lose their
  // filled-in property data.
  const plan = isSoon(given.date, today) ? withWholeProperty(given) : given;
  const {
    date,
    duration = 180,
    house,
    stage = 'booked',
    client,
    paid = 0,
    titleCompany,
    signed = false,
  } = plan;
  // An unknown name becomes null instead of being dropped, so the others keep their places as
  // inspector1, inspector2 and so on.
  const inspectors = plan.inspectors.map((name) => staff.users[name]?.number ?? null);
  const branch = house.state === 'CO' ? 'denver' : 'austin';
  const office = staff.offices[branch];
  // A service that is both named and part of the package is listed once.
  const services = [
    ...new Set([...(plan.services ?? []), ...(plan.package ? packageOf(plan.package).services : [])]),
  ];
  // Six days before the order date or before today, whichever is earlier. An order ten days ahead
  // was thus created six days ago, one of three days ago nine days ago. Confirming, signing and
  // cancelling follow one to three days later and so stay in the past.
  const created = at(date < today ? date : today, -6, '10:15');
  const scheduled = stage !== 'unscheduled';
  // An inspection that starts at 09:00 and takes 180 minutes is completed at 13:30, 90 minutes
  // after its end.
  const completed = stage === 'completed' ? addMinutes(date, duration + 90) : null;

  const order = book.add('order', {
    createdById: staff.users.office?.number ?? null,
    client: client.id,
    buyersAgent: plan.buyersAgent?.id ?? null,
    sellersAgent: plan.sellersAgent?.id ?? null,
    office: office?.id ?? null,
    orderTypeId: catalogue.types[branch]?.[plan.type ?? 0]?.number ?? null,
    foundationTypeId: catalogue.foundations[branch]?.[(plan.type ?? 0) % 4]?.number ?? null,
    ...Object.fromEntries(inspectors.map((number, index) => [`inspector${index + 1}`, number])),
    date,
    duration,
    squareFeet: String(plan.squareFeet ?? 0),
    ...addressOf(house),
    state: stateNumber(house.state),
    createdDate: created,
    scheduledDate: scheduled ? created : null,
    confirmedDate: scheduled ? addDays(created, 1) : null,
    isInProgress: !scheduled,
    cancelledDate: stage === 'cancelled' ? addDays(created, 3) : null,
    isCancelled: stage === 'cancelled',
    cancelledReason: stage === 'cancelled' ? 'The buyer withdrew' : '',
    signedDate: signed ? addDays(created, 2) : null,
    hasSignature: signed,
    completedDate: completed,
    finalizedDate: completed,
    completedByUser: completed ? (inspectors[0] ?? null) : null,
    sendEmailEvents: true,
    sendSmsEvents: true,
    source: 'Office',
    pacFlag: titleCompany !== undefined,
    photo: plan.photo ? 'drawn' : '',
    ...plan.fields,
  });
  const ofOrder = { orderId: order.number };
  // Possible only now, since the number is not known until the order is added.
  if (completed) order.row.reportNumber = String(order.number);

  // The merged services are passed on, so feesFor also sees those of the package and can leave out
  // their prices.
  const fees = [...feesFor({ ...plan, services })].map(([kind, value]) => {
    const feeId = catalogue.fee[kind].number;
    return { kind, feeId, value, row: book.add('order-fee', { ...ofOrder, feeId, value }).row };
  });
  const coupons = (plan.coupons ?? []).map(([kind, fee]) => {
    const charged = fees.find((one) => one.kind === fee);
    const coupon = catalogue.coupon[kind];
    const discount = couponDiscount(coupon.row, charged?.value ?? 0);
    return book.add('order-coupon', {
      ...ofOrder,
      couponId: coupon.number,
      feeId: charged?.feeId ?? null,
      ...discount,
    }).row;
  });
  const totals = orderTotals({
    fees: fees.map(({ row }) => row),
    coupons,
    taxLines: book.rows('tax-line'),
    state: order.row.state ?? null,
  });
  Object.assign(order.row, totals);

  for (const kind of services)
    book.add('order-service', { ...ofOrder, serviceId: catalogue.service[kind].number });
  if (plan.package)
    book.add('order-package', {
      ...ofOrder,
      packageId: catalogue.package[plan.package].number,
      createdById: order.row.createdById ?? null,
      createdDate: created,
    });
  // Compared with undefined because 0 is a valid index.
  if (titleCompany !== undefined)
    book.add('pac', {
      ...ofOrder,
      titleCompanyId: catalogue.titles[titleCompany]?.number ?? null,
      createdDate: created,
      isSigned: signed,
      statusText: signed ? 'Signed' : 'Awaiting signature',
    });
  for (const [control, value] of Object.entries(plan.controls ?? {}))
    book.add('control-value', { ...ofOrder, control, value });

  if (scheduled && stage !== 'cancelled')
    book.add('event', {
      ...ofOrder,
      ownerId: inspectors[0] ?? null,
      startDate: date,
      endDate: addMinutes(date, duration),
      createdDate: created,
    });

  // A share of 0 adds no payment row and leaves the payment state unset.
  if (paid) {
    // Rounded to whole cents: half of 455.25 is 227.625 and becomes 227.63.
    const whole = Math.round(totals.grandTotal * paid * 100) / 100;
    // The order number rotates the means of payment: 6 leaves a remainder of 2, which is cash.
    // With a title company, pac is marked instead.
    const means = ['creditCard', 'check', 'cash', 'electronic'][order.number % 4] ?? 'cash';
    const payment = book.add('order-payment', {
      ...ofOrder,
      amountDue: whole,
      [titleCompany === undefined ? means : 'pac']: 'true',
      paymentDate: date < today ? addMinutes(date, duration) : at(today, -1, '16:20'),
      notes: paid < 1 ? 'First part' : '',
    });
    Object.assign(order.row, paidState([payment.row], totals.grandTotal));
  }
  addPapers({ book, today }, order, plan, created);
  return order;
};

/** Adds notes, files and e-mails. A past order has some in every state. */
const addPapers = (
  { book, today }: Pick<World, 'book' | 'today'>,
  { id, number, row }: Kept,
  { client }: OrderPlan,
  created: string,
): void => {
  const ofOrder = { orderId: number };
  // Whole days are compared, so an order from earlier today does not count as past.
  const past = dayOf(String(row.date)) < dayOf(today);
  const day = String(row.date);
  // Past orders get all three notes and those of today or tomorrow the first one. Later orders get
  // the first one only if their number is odd.
  for (const [index, text] of notes.slice(0, past ? 3 : isSoon(day, today) ? 1 : number % 2).entries())
    book.add('order-note', {
      ...ofOrder,
      ownerId: row.createdById ?? null,
      date: addDays(created, index),
      text,
    });

  // Without an address the list is empty, but the e-mail rows are still added.
  const recipients = client.row.email
    ? [{ name: client.row.display ?? '', email: client.row.email, uuid: client.id }]
    : [];
  // The order number is appended to keep the ids of sent mails apart: m1 becomes m1-12 for order
  // 12.
  for (const [name, days, { sentUUID, ...values }] of mails) {
    if (!past && !(row.scheduledDate && sentMails.has(name))) continue;
    book.add('email-event', {
      ...ofOrder,
      name,
      recipients,
      ...values,
      sentUUID: sentUUID ? [`${String(sentUUID)}-${number}`] : [],
      sendDateTime: days === null ? null : at(today, days, '09:30'),
    });
  }
  // Files exist only for past orders that were completed.
  if (!past || !row.completedDate) return;
  const report = { reportUrl: `/report/?guid=${id}`, publicAccessLink: `/report/?guid=${id}` };
  const files: Record_[] = [
    { title: 'Inspection Report', filename: '', ...report },
    { title: 'Signed agreement', filename: 'agreement.pdf', url: '/pages/agreement.pdf' },
    { title: '', filename: 'sketch.png', url: '/pages/sample/residential.png' },
  ];
  for (const file of files) book.add('order-file', { ...ofOrder, date: day, ...file });
};
