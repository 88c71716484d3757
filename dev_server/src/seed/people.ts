/*
 * Creates the clients and agents of a company. personOf makes one record from an index, which
 * fixes the name, and from chance, which gives the rest. addPeople lays special fields over the
 * first people of each list, adds agency, website and photo details to agents, and returns the
 * named people apart from those that any order may use. All of it draws from the one chance in a
 * fixed sequence, so moving or adding a step changes the people made after it.
 */
import type { Record_ } from '../contract.ts';
import type { Book, Kept } from './book.ts';
import type { Chance } from './chance.ts';
import type { Staff } from './companies.ts';
import { at } from './moments.ts';
import { addressOf, austin, denver, houseIn } from './places.ts';
import { stateNumber } from './states.ts';

const firstNames =
  `Ada Amos Bea Bruno Cara Cyrus Dana Dexter Edith Emil Fay Felix Gina Gus Hanna Hugo Ida Ivan June Jonas
Kira Kurt Lena Louis Mara Miles Nina Noel Opal Otis Paula Percy Rosa Ralph Sara Simon Tess Theo Uma Victor`.split(
    /\s/,
  );
const lastNames =
  `Abbott Barnes Castillo Dawson Ekström Farrow Gibbs Holloway Iverson Jarvis Keller Lowell Marsh Novak
Ortega Pryor Quinlan Rhodes Sandoval Thorne Upton Vance Whitaker Yates Zimmer`.split(/\s/);

/**
 * NFD splits an accented letter into the letter and its mark, and the mark is then removed:
 * Ekström becomes ekstrom.
 */
const plain = (text: string) =>
  text
    .normalize('NFD')
    .replace(/[^a-z]/gi, '')
    .toLowerCase();

/** Numbers from the range that no telephone company gives out. */
const phone = (chance: Chance, area: number) =>
  `${area}-555-01${String(chance.between(0, 99)).padStart(2, '0')}`;

/** The fields that clients and agents share. Every pair of names comes once before any comes again. */
export const personOf = (index: number, chance: Chance, today: string): Record_ => {
  const first = firstNames[index % firstNames.length] ?? '';
  // With 40 first and 25 last names, index * 7 alone would give a first name just five different
  // last names. The added quotient shifts each pass, so all 25 come up. Index 41 gives Amos and
  // (287 + 1) % 25 = 13, which is Novak.
  const last = lastNames[(index * 7 + Math.floor(index / firstNames.length)) % lastNames.length] ?? '';
  // The draws from here on happen in the order written. A number or birthday is drawn only if its
  // happens call succeeds, so people use up different numbers of draws.
  const town = chance.happens(0.75) ? austin : denver;
  const home = houseIn(town, chance.between(0, 30), chance.between(100, 4900));
  const area = town === austin ? 512 : 303;
  // Counts full passes through the 1,000 pairs. It is appended to the e-mail from 1 on, so that a
  // repeated name still has its own address.
  const round = Math.floor(index / (firstNames.length * lastNames.length));
  const { addressLine1, city, zip } = addressOf(home);
  return {
    first,
    last,
    display: `${first} ${last}`,
    email: `${plain(first)}.${plain(last)}${round || ''}@example.com`,
    addressLine1,
    city,
    zip,
    stateId: stateNumber(home.state),
    mobilePhone: phone(chance, area),
    workPhone: chance.happens(0.3) ? phone(chance, area) : '',
    homePhone: chance.happens(0.2) ? phone(chance, area) : '',
    sendSMS: chance.happens(0.7),
    birthdayDay: chance.happens(0.25) ? chance.between(1, 28) : 0,
    birthdayMonth: 0,
    createdAt: at(today, -chance.between(1, 700), '10:00'),
  };
};

/**
 * A month is drawn only if there is a day. Days end at 28, so every month fits.
 */
const withBirthday = (person: Record_, chance: Chance): Record_ =>
  person.birthdayDay ? { ...person, birthdayMonth: chance.between(1, 12) } : person;

const noPhone: Record_ = { mobilePhone: '', workPhone: '', homePhone: '', sendSMS: false };
const threePhones: Record_ = {
  mobilePhone: '512-555-0181',
  mobilePhone2: '512-555-0182',
  mobilePhone3: '512-555-0183',
  sendSMS: true,
};

/** People that orders and tests call by name; the rest are there to fill lists. */
const namedClients = {
  threePhones,
  noPhone,
  noEmail: { email: '' },
  noMessages: { sendSMS: false },
  birthday: { birthdayDay: 14, birthdayMonth: 5, url: 'example.com/Family' },
  movedAway: { isActive: false },
  closedAccount: { isActive: false },
  loyal: { mobilePhone: '+1 (512) 555-0188', notes: 'Buys and lets houses; books every month.' },
} satisfies Record<string, Record_>;

/**
 * The order of the keys sets the positions of these agents, and with them the agency, website and
 * photo details that addPeople assigns.
 */
const namedAgents = {
  busiest: { ...threePhones, alertText: 'Call before every visit' },
  five: {},
  unused: noPhone,
  noEmail: { email: '' },
} satisfies Record<string, Record_>;

type ClientName = keyof typeof namedClients;
type AgentName = keyof typeof namedAgents;

export interface People {
  client: Record<ClientName, Kept>;
  agent: Record<AgentName, Kept>;
  /** Clients and agents that can be put on any order. */
  clients: Kept[];
  /**
   * Like clients, without the named people and the idle ones at the end.
   */
  agents: Kept[];
  /** Belongs to the Denver office, so phones of the Austin office do not list this agent. */
  denverAgent: Kept;
}

const counts = { client: 120, agent: 60 };
/** The last agents and clients of the lists stay without orders. */
const idle = 12;

export const addPeople = (book: Book, { offices }: Staff, chance: Chance, today: string): People => {
  const office = offices.austin?.id ?? null;

  // The first people made take the named entries in the order of their keys; the rest are plain.
  const add = <K extends string>(kind: 'client' | 'agent', named: Record<K, Record_>) => {
    const names = Object.keys(named) as K[];
    const people = Array.from({ length: counts[kind] }, (_, index) => {
      const name = names[index];
      // Agents begin further down the names, so that few of them share one with a client.
      const person = withBirthday(personOf(kind === 'agent' ? index + 500 : index, chance, today), chance);
      // Named fields come last, so that they win over the drawn ones. Past the end of the names
      // there is nothing to spread.
      const kept = book.add(kind, { ...person, office, ...(name && named[name]) });
      // Every fourth person gets one to three categories. Index 5 has a remainder of 2 by 3, so it
      // gets three: 2, 3 and 4.
      if (index % 4 === 1) {
        const lookup = kind === 'agent' ? 'agentId' : 'clientId';
        const category = `${kind}CategoryId`;
        for (let label = 0; label <= index % 3; label++)
          book.add(`${kind}-category-lookup`, { [lookup]: kept.id, [category]: ((index + label) % 4) + 1 });
      }
      return kept;
    });
    const byName = Object.fromEntries(names.map((name, index) => [name, people[index]])) as Record<K, Kept>;
    // Leaves 100 of the 120 clients, after 8 named and 12 idle ones, and 44 of the 60 agents,
    // after 4 named and 12 idle ones.
    return { byName, others: people.slice(names.length, -idle) };
  };

  const clients = add('client', namedClients);
  const agents = add('agent', namedAgents);
  // The remainders differ on purpose of variety: agents with and without an agency, dashboard,
  // website or photo occur in many combinations. Idle agents are not in this list and get none of
  // these.
  for (const [index, { number, row }] of [...Object.values(agents.byName), ...agents.others].entries()) {
    if (index % 3) row.agencyId = (index % 5) + 1;
    if (index % 7 !== 2) row.dashboardUrl = `https://dashboard.example.com/agent/${number}`;
    // Indexes 0, 8 and 16 get a full address, 4, 12 and 20 one without the scheme.
    if (index % 4 === 0) row.websiteUrl = `${index % 8 ? '' : 'https://'}homes.example.com/${number}`;
    if (index % 2 === 0)
      Object.assign(row, {
        photo_key: `agent-${number}`,
        photo_bin: 'people',
        photo_file: `${String(row.first)[0]}${String(row.last)[0]}.png`,
      });
  }
  // Added after the loop and kept out of agents, so it gets no agency or photo and is not handed
  // out with the others.
  const denverAgent = book.add('agent', {
    ...{ first: 'Walter', last: 'Ridge', display: 'Walter Ridge', email: 'walter.ridge@example.com' },
    ...{ mobilePhone: '303-555-0177', sendSMS: true, createdAt: at(today, -400, '10:00') },
    office: offices.denver?.id ?? office,
  });
  return {
    denverAgent,
    client: clients.byName,
    agent: agents.byName,
    clients: clients.others,
    agents: agents.others,
  };
};
