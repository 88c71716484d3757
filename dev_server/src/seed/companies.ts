/*
 * Describes the companies of the development server and turns one of them into stored rows.
 * addStaff takes a plan from companies, looks up its keys in offices and people, and adds the
 * company, then its offices, then its users. Offices come before users because each user copies
 * the id and phone number of an office row that was already added. The result keeps the same keys,
 * so later seeding steps find a user as staff.users.anna without knowing an id.
 */
import type { Company } from '../contract.ts';
import { hashPassword } from '../services/passwords.ts';
import type { Book, Kept } from './book.ts';
import { addressOf, austin, denver, houseIn } from './places.ts';
import { stateNumber } from './states.ts';

interface CompanyPlan {
  key: Company;
  name: string;
  /** Which offices and users it has, by the keys below. */
  offices: (keyof typeof offices)[];
  /**
   * Keys of people. Their order counts: the position in this list decides the home and the mobile
   * number that addStaff gives each user.
   */
  users: string[];
  /** The only users who can be looked up and log in; all users if absent. */
  mayLogIn?: string[];
  /** Has people and orders; otherwise every list is empty. */
  orders?: true;
}

/** In the order in which the log-in screen offers them. */
export const companies: CompanyPlan[] = [
  {
    key: 'harborview',
    name: 'Harborview Inspections',
    offices: ['austin', 'denver'],
    users: ['owner', 'anna', 'ben', 'carl', 'office', 'south'],
    orders: true,
  },
  {
    key: 'harborview-test',
    name: 'Harborview Inspections (test)',
    offices: ['austin', 'denver'],
    users: ['owner', 'anna', 'ben', 'carl', 'office', 'south'],
    orders: true,
    mayLogIn: ['owner'],
  },
  { key: 'smallco', name: 'Smallco Home Checks', offices: ['small'], users: ['solo'] },
];

/**
 * The house is not stored as it is: addStaff splits it off and writes its address fields and the
 * number of its state instead. The manager e-mails equal those that addStaff makes from the user
 * keys, so renaming a key in people means changing them here too.
 */
const offices = {
  austin: {
    name: 'Austin',
    slug: 'austin',
    house: houseIn(austin, 3, 410),
    managerName: 'Olivia Hart',
    managerEmail: 'owner@example.com',
    phoneNumber: '512-555-0100',
  },
  denver: {
    name: 'Denver',
    slug: 'denver',
    house: houseIn(denver, 6, 1250),
    managerName: 'Sofia Reyes',
    managerEmail: 'south@example.com',
    phoneNumber: '303-555-0100',
  },
  small: {
    name: 'Smallco',
    slug: 'smallco',
    house: houseIn(austin, 18, 77),
    managerName: 'Simon Lane',
    managerEmail: 'solo@example.com',
    phoneNumber: '512-555-0170',
  },
};

/**
 * Each user gets a privilege entry for every right listed here, 1 if granted and 0 if not. A right
 * added to this list goes at once to the people whose grants are rights or allButOwner.
 */
const rights = [
  'CREATE_INSPECTIONS',
  'EDIT_INSPECTIONS',
  'DELETE_INSPECTIONS',
  'CLIENT_AGENT_LIST_ACCESS',
  'VIEW_ALL_INSPECTIONS',
  'OWNER',
] as const;
type Right = (typeof rights)[number];
const allButOwner = rights.filter((right) => right !== 'OWNER');

interface Person {
  first: string;
  last: string;
  colour: string;
  /**
   * Must be among the offices of each company that lists this person, or addStaff throws.
   */
  office: keyof typeof offices;
  grants: readonly Right[];
  /**
   * Each name becomes a field set to true; addStaff writes nothing for a flag that is left out.
   */
  flags: string[];
  /**
   * Month and day are both stored as 0 if this is absent.
   */
  birthday?: [month: number, day: number];
}

const people: Record<string, Person> = {
  owner: {
    first: 'Olivia',
    last: 'Hart',
    colour: '0F75BC',
    office: 'austin',
    grants: rights,
    flags: ['isOwner', 'isInspector', 'radon'],
    birthday: [4, 17],
  },
  anna: {
    first: 'Anna',
    last: 'Meyers',
    colour: '2E9E5B',
    office: 'austin',
    grants: ['CREATE_INSPECTIONS', 'EDIT_INSPECTIONS', 'DELETE_INSPECTIONS', 'CLIENT_AGENT_LIST_ACCESS'],
    flags: ['isInspector', 'radon'],
    birthday: [9, 2],
  },
  ben: {
    first: 'Ben',
    last: 'Okafor',
    colour: 'D9762B',
    office: 'austin',
    grants: ['VIEW_ALL_INSPECTIONS', 'EDIT_INSPECTIONS'],
    flags: ['isInspector'],
  },
  carl: {
    first: 'Carl',
    last: 'Lindqvist',
    colour: '8E4FB5',
    office: 'austin',
    grants: [],
    flags: ['isInspector', 'denyFeeVisibility'],
  },
  office: {
    first: 'Olga',
    last: 'Brandt',
    colour: '5B6B78',
    office: 'austin',
    grants: allButOwner,
    flags: ['isOfficeStaff', 'denyFeeVisibility'],
  },
  south: {
    first: 'Sofia',
    last: 'Reyes',
    colour: 'C23B5A',
    office: 'denver',
    grants: allButOwner,
    flags: ['isManager', 'isInspector'],
  },
  solo: {
    first: 'Simon',
    last: 'Lane',
    colour: '0F75BC',
    office: 'small',
    grants: rights,
    flags: ['isOwner', 'isInspector', 'radon'],
  },
};

export interface Staff {
  offices: Record<string, Kept>;
  users: Record<string, Kept>;
}

/** Hashed once for all users: a hash takes longer than storing a thousand records. */
const passwordHash = hashPassword('password', '5eed');

/** The offices and users of one company, by the names of the tables above. */
export const addStaff = (
  book: Book,
  { name, offices: branches, users, mayLogIn = users }: CompanyPlan,
): Staff => {
  book.add('company', { name });
  const added: Staff = { offices: {}, users: {} };
  for (const branch of branches) {
    const { house, ...office } = offices[branch];
    added.offices[branch] = book.add('office', {
      ...office,
      ...addressOf(house),
      state: stateNumber(house.state),
    });
  }
  for (const key of users) {
    const person = people[key];
    // Two things can fail here: the key may be unknown, or the person's office may not belong to
    // this plan, as with south in a company without denver. Either one stops the seeding.
    const office = person && added.offices[person.office];
    if (!person || !office) throw new Error(`Nobody is called "${key}"`);
    const { first, last, colour, grants, flags, birthday = [0, 0] } = person;
    // Counted before the user is added, so it starts at 0. The third user has 2: houseIn gets 11
    // and 262, and the mobile number ends in 0112. From 90 on, that number would be a digit too
    // long.
    const number = Object.keys(added.users).length;
    const home = houseIn(person.office === 'denver' ? denver : austin, number * 5 + 1, 200 + number * 31);
    // The e-mail is made from the key, not from the person's name. Without mayLogIn in the plan,
    // canSignIn is true for all its users.
    added.users[key] = book.add('user', {
      first,
      last,
      display: `${first} ${last}`,
      initials: `${first[0]}${last[0]}`,
      email: `${key}@example.com`,
      ...addressOf(home),
      phoneNumber: String(office.row.phoneNumber),
      mobileNumber: `512-555-01${10 + number}`,
      ...Object.fromEntries(flags.map((flag) => [flag, true])),
      calendarBackgroundColor: colour,
      calendarForegroundColor: 'FFFFFF',
      birthdayMonth: birthday[0],
      birthdayDay: birthday[1],
      privileges: Object.fromEntries(rights.map((right) => [right, grants.includes(right) ? 1 : 0])),
      office: office.id,
      passwordHash,
      canSignIn: mayLogIn.includes(key),
    });
  }
  return added;
};
