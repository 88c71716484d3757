import type { Book, Kept } from './book.ts';
import type { Staff } from './companies.ts';
import { at } from './moments.ts';
import { stateNumber } from './states.ts';

const companySettings = {
  WORKDAY_START_HR: '08',
  WORKDAY_END_HR: '17',
  SCHEDULE_TIME_SLICE: '30',
  COMPANY_STATE_ID: String(stateNumber('TX')),
  COMPANY_COUNTRY: 'US',
  DATE_FORMAT: 'm/d/Y',
  TIME_FORMAT: 'g:i A',
  DATETIME_FORMAT: 'm/d/Y g:i A',
};

const officeSettings = {
  RADON_DEFAULT_APPOINTMENT_DURATION: '30',
  RADON_APPOINTMENT_DEPLOYMENT_TIME: '48',
  REPORT_WRITER_ACCESS: 'yes',
  PAC_ENABLE_PAY_AT_CLOSE: 'yes',
  PAC_SUBMISSION_FEE: '50',
  CALENDAR_SUNDAY_STARTING_DAY_OF_WEEK: 'yes',
  DEFAULT_DURATION: '180',
};

/** Settings in which single offices differ. */
const exceptions: Record<string, Partial<typeof officeSettings>> = {
  denver: {
    PAC_ENABLE_PAY_AT_CLOSE: 'no',
    CALENDAR_SUNDAY_STARTING_DAY_OF_WEEK: 'no',
    RADON_DEFAULT_APPOINTMENT_DURATION: '45',
    DEFAULT_DURATION: '0',
  },
  small: { REPORT_WRITER_ACCESS: 'no', PAC_ENABLE_PAY_AT_CLOSE: 'no' },
};

const orderTypes: [name: string, minutes: number, fee: string][] = [
  ['Residential Inspection', 180, '400'],
  ['Condominium Inspection', 120, '325'],
  ['New Construction Inspection', 150, '375'],
  ['Pre-Listing Inspection', 150, '350'],
  ['Commercial Inspection', 240, '800'],
  ['Re-Inspection', 60, '150'],
];

const foundationTypes: [name: string, minutes: number, fee: string][] = [
  ['Slab', 0, '0'],
  ['Crawl Space', 30, '50'],
  ['Basement', 30, '40'],
  ['Pier and Beam', 30, '50'],
];

/** Name, default amount. */
const fees = {
  inspection: ['Inspection Fee', 400],
  radon: ['Radon Fee', 150],
  sewer: ['Sewer Scope Fee', 175],
  termite: ['Termite Fee', 75],
  further: ['Additional Services Fee', 0],
  discount: ['Returning Client Discount', -25],
  payAtClose: ['Pay At Close Fee', 50],
  payAtCloseOld: ['Pay At Close Fee-old', 50],
  mountain: ['Mountain Travel Fee', 45],
} as const;
export type FeeKind = keyof typeof fees;

/** Name, and what it adds to which fee. */
const services = {
  radon: ['Radon', 'radon', 150],
  sewer: ['Sewer Scope', 'sewer', 175],
  termite: ['Termite', 'termite', 75],
  mold: ['Mold', 'further', 120],
  pool: ['Pool', 'further', 90],
  addOns: ['Add-on services', null, 0],
  thermal: ['Thermal Imaging', 'further', 80],
  water: ['Water Quality', 'further', 65],
  roof: ['Roof by Drone', 'further', 60],
  payAtClose: ['Pay at Close', 'payAtClose', 50],
  payAtCloseOld: ['Pay At Close-old', 'payAtCloseOld', 50],
} as const;
export type ServiceKind = keyof typeof services;

interface PackagePlan {
  name: string;
  description: string;
  services: ServiceKind[];
  prices: Partial<Record<FeeKind, number>>;
}

const packages = {
  essential: {
    name: 'Essential',
    description: 'Inspection with termites and radon',
    services: ['termite', 'radon'],
    prices: { inspection: 390, termite: 60, radon: 125 },
  },
  complete: {
    name: 'Complete Home',
    description: 'Everything below and above the ground',
    services: ['termite', 'radon', 'sewer', 'thermal'],
    prices: { inspection: 380, termite: 50, radon: 110, sewer: 140, further: 60 },
  },
  garden: {
    name: 'Pool and Garden',
    description: 'Pool, water and termites',
    services: ['pool', 'water', 'termite'],
    prices: { inspection: 395, termite: 60, further: 130 },
  },
} satisfies Record<string, PackagePlan>;
export type PackageKind = keyof typeof packages;

/** Name, code, amount, is a percentage, last day counted from today. */
const coupons = {
  welcome: ['Welcome', 'WELCOME25', 25, false, 180],
  veteran: ['Veterans', 'VETERAN50', 50, false, 365],
  season: ['Season offer', 'SEASON10', 10, true, 60],
  agent: ['Agent referral', 'AGENT5', 5, true, 365],
  past: ['Last autumn', 'AUTUMN15', 15, true, -30],
} as const;
export type CouponKind = keyof typeof coupons;

const titleCompanies = ['Bluebonnet', 'Capital Deed', 'Front Range', 'Keystone', 'Lone Oak', 'Silver Spruce'];
const agencies = [
  'Hill Country Homes',
  'Lakeside Realty',
  'Mile High Properties',
  'Oak & Stone',
  'Sunrise Real Estate',
];
const agentLabels = [
  ['Top Partner', '2E9E5B'],
  ['New', '0F75BC'],
  ['Call First', 'D9762B'],
  ['Luxury', '8E4FB5'],
];
const clientLabels = [
  ['First Home', '0F75BC'],
  ['Investor', '5B6B78'],
  ['Returning', '2E9E5B'],
  ['Relocation', 'C23B5A'],
];
const radonTypes = [
  'Radon Drop Before The Inspection',
  'Radon Pickup After The Inspection',
  'Radon Drop @ The Inspection',
  'Radon Pickup @ The Inspection',
];

const emailTemplates = [
  ['Inspection confirmation', 'Your inspection is booked', 'We look forward to seeing you at the property.'],
  ['Agreement reminder', 'Please sign your agreement', 'The agreement must be signed before the inspection.'],
  ['How to prepare the house', 'Before we arrive', 'Please make sure that every room can be entered.'],
  ['Thank you', 'Thank you for choosing us', 'Tell us how we did.'],
];

/** Key, label: the first has none. */
const sampleReports = [
  ['', 'Residential'],
  ['condominium', 'Condominium'],
  ['commercial', 'Commercial'],
];

const allOffices = 0;

type Shelf<K extends string> = Record<K, Kept>;
const shelf = <K extends string, P>(plans: Record<K, P>, add: (plan: P, key: K) => Kept): Shelf<K> =>
  Object.fromEntries(Object.entries(plans).map(([key, plan]) => [key, add(plan as P, key as K)])) as Shelf<K>;

export type Catalogue = ReturnType<typeof addCatalogue>;

/** The reference data of one company. Records without an office belong to all its offices. */
export const addCatalogue = (book: Book, { offices }: Staff, today: string) => {
  for (const [key, value] of Object.entries(companySettings)) book.add('setting', { key, value });

  const options = (entity: string, plans: typeof orderTypes) =>
    Object.fromEntries(
      Object.entries(offices).map(([branch, office]) => [
        branch,
        plans.map(([name, minutes, fee]) =>
          book.add(entity, { name, publicName: name, minutes, fee, office: office.id }),
        ),
      ]),
    );
  const types = options('order-type', orderTypes);
  const foundations = options('foundation-type', foundationTypes);

  let sequence = 0;
  const fee = shelf(fees, ([name, defaultFee], kind) =>
    book.add('fee', {
      officeId: (kind === 'mountain' && offices.denver?.number) || allOffices,
      name,
      defaultFee,
      sequence: ++sequence,
      negativeValue: defaultFee < 0,
    }),
  );
  sequence = 0;
  const service = shelf(services, ([name, kind, price]) => {
    const added = book.add('service', { name, sequence: ++sequence, isLabel: !kind });
    if (kind) book.add('service-price', { serviceId: added.number, feeId: fee[kind].number, price });
    return added;
  });
  const bundle = shelf(
    packages as Record<PackageKind, PackagePlan>,
    ({ name, description, services: parts, prices }) => {
      const added = book.add('package', { name, description });
      for (const part of parts)
        book.add('package-service', {
          packageId: added.number,
          serviceId: service[part].number,
        });
      for (const [kind, price] of Object.entries(prices))
        book.add('package-price', {
          packageId: added.number,
          feeId: fee[kind as FeeKind].number,
          price,
        });
      return added;
    },
  );
  const coupon = shelf(coupons, ([name, promoCodeName, amount, percentage, days]) =>
    book.add('coupon', {
      officeId: allOffices,
      name,
      promoCodeName,
      amount: String(amount),
      percentage,
      createdAt: at(today, -120, '09:00'),
      expiresOn: at(today, days, '23:59'),
      lastModifiedUTC: at(today, -100, '09:00'),
    }),
  );
  book.add('tax-line', { name: 'Texas sales tax', rate: 8.25, stateId: stateNumber('TX') });

  for (const [branch, office] of Object.entries(offices)) {
    const lists = {
      PAC_SERVICES: JSON.stringify([service.radon.id, service.sewer.id]),
      PAC_INSPECTION_TYPES: JSON.stringify([types[branch]?.[0]?.id]),
    };
    const settings: Record<string, string> = { ...officeSettings, ...lists, ...exceptions[branch] };
    for (const [key, value] of Object.entries(settings))
      book.add('officeSetting', { officeId: office.number, key, value, boolean: value === 'yes' });
  }

  const titles = titleCompanies.map((name, index) =>
    book.add('title-company', {
      officeId: allOffices,
      name: `${name} Title`,
      contact: ['Nora Ellis', 'Paul Grant', 'Ines Moreno'][index % 3] ?? '',
      email: `closing@${name.toLowerCase().replace(/\W/g, '')}.example.com`,
      phoneNumber: `512-555-02${10 + index}`,
      addressLine1: `${100 + index * 50} Congress Avenue`,
      city: 'Austin',
      stateId: stateNumber('TX'),
      postalCode: '78701',
    }),
  );
  for (const name of agencies)
    book.add('agency', {
      name,
      display: name,
      addressLine1: `${name.length * 17} Lamar Boulevard`,
      city: 'Austin',
      stateId: stateNumber('TX'),
      zip: '78704',
    });
  for (const [name = '', color = ''] of agentLabels) book.add('agent-category', { name, color });
  for (const [name = '', color = ''] of clientLabels) book.add('client-category', { name, color });
  for (const name of radonTypes) book.add('RadonAppointmentType', { name });
  for (let device = 1; device <= 5; device++)
    book.add('radon-equipment', { name: `Radon monitor ${device}` });
  for (const [name = '', subject = '', text = ''] of emailTemplates)
    book.add('email-template', { name, subject, text });
  for (const [key = '', label = ''] of sampleReports)
    book.add('sample-report', { key, label, thumb: `/pages/sample/${key || 'residential'}.png` });

  return { types, foundations, fee, service, package: bundle, coupon, titles };
};

export const packageOf = (kind: PackageKind): PackagePlan => packages[kind];
export const defaultFees = Object.fromEntries(
  Object.entries(fees).map(([kind, [, amount]]) => [kind, amount]),
) as Record<FeeKind, number>;
export const serviceOf = (kind: ServiceKind) => services[kind];
