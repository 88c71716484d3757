import type { Company, Record_, Store } from '../contract.ts';
import { defaultOf, entityOf } from '../model.ts';

/**
 * The integer ids of each kind start at another number, so that an id used for the wrong kind finds nothing instead
 * of a wrong record.
 */
const firstNumbers: Record<string, number> = {
  user: 11,
  client: 301,
  agent: 701,
  order: 1001,
  event: 5001,
  'order-fee': 20_001,
  'order-service': 40_001,
  radon: 801,
  timeclock: 901,
  report: 7001,
};

interface Shelf {
  rows: Record_[];
  blank: Record_;
  /** Empty when the integer is the only identity. */
  id: string;
  isUuid: boolean;
  int: string;
  next: number;
  kind: string;
}

const shelfFor = (entity: string): Shelf => {
  const { fields, id, int } = entityOf(entity);
  const stored = Object.entries(fields).filter(([, field]) => !field.sql);
  let sum = 0;
  for (const letter of entity) sum = (sum * 31 + letter.charCodeAt(0)) % 65_536;
  return {
    rows: [],
    blank: Object.fromEntries(stored.map(([name, field]) => [name, defaultOf(field)])),
    id: id === int ? '' : id,
    isUuid: fields[id]?.type === 'uuid',
    int,
    next: firstNumbers[entity] ?? 1,
    kind: sum.toString(16).padStart(4, '0'),
  };
};

/** A record with both its identities, whatever their fields are called. */
export interface Kept {
  id: string;
  number: number;
  row: Record_;
}

/** The records of one company before they are stored, each with the identity that it has after every seeding. */
export class Book {
  readonly company: Company;
  private readonly number: string;
  private readonly shelves = new Map<string, Shelf>();

  constructor(company: Company, number: number) {
    this.company = company;
    this.number = number.toString(16).padStart(3, '0');
  }

  private shelf(entity: string): Shelf {
    let shelf = this.shelves.get(entity);
    if (!shelf) {
      shelf = shelfFor(entity);
      this.shelves.set(entity, shelf);
    }
    return shelf;
  }

  /** A UUID that starts with the record's own number: order 1001 is "00001001-…". */
  add(entity: string, values: Record_): Kept {
    const shelf = this.shelf(entity);
    const number = shelf.next++;
    const row = { ...shelf.blank, [shelf.int]: number };
    let id = String(number);
    if (shelf.isUuid) id = `${id.padStart(8, '0')}-${shelf.kind}-4${this.number}-8000-5eed00000000`;
    if (shelf.id) row[shelf.id] = id;
    Object.assign(row, values);
    shelf.rows.push(row);
    return { id, number, row };
  }

  rows(entity: string): Record_[] {
    return this.shelf(entity).rows;
  }

  store(store: Store): void {
    for (const [entity, { rows }] of this.shelves)
      if (rows.length) store.insertMany(entity, this.company, rows);
  }
}
