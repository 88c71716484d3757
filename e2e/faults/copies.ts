import { dayjs } from '@/foundation/format/dates';
import type { Record_, Store, Value } from '../../dev_server/src/contract.ts';
import { COMPANY } from './content';
import type { Phone } from './phone';

type Row = Record<string, unknown>;

/** The phone's tables, each with the office's records of the same kind and with the key of both. */
const TABLES = [
  ['TOrder', 'order', 'id'],
  ['Event', 'event', 'id'],
  ['Client', 'client', 'id'],
  ['Agent', 'agent', 'id'],
  ['OrderControl', 'control-value', 'id'],
  ['OrderPackage', 'order-package', 'orderId'],
  ['OrderService', 'order-service', 'id'],
  ['OrderFee', 'order-fee', 'id'],
  ['OrderCoupon', 'order-coupon', 'intId'],
  ['OrderNote', 'order-note', 'id'],
] as const;

/** Only the phone knows the first two; the phone does not ask for the last. */
const OWN_COLUMNS = ['localId', 'rwSync', 'orderFeeTotalNoTaxWithDiscounts'];

/** Nothing, an empty text, 0 and an empty list mean the same. */
function plain(value: unknown): string {
  if (!value || value === '[]') return '';
  if (typeof value === 'object') return Object.keys(value).length > 0 ? JSON.stringify(value) : '';
  // the last day of a series is stored with a time
  return value === true ? '1' : String(value).replace(/ 00:00:00$/, '');
}

/** The office's records that the phone should hold. */
function expected(store: Store, { email }: Phone): Record<string, Record_[]> {
  const since = dayjs().subtract(1, 'month').format('YYYY-MM-DD HH:mm:ss');
  const user = store.find('user', COMPANY, { email });
  const seesAll = (user?.privileges as Row | null)?.VIEW_ALL_INSPECTIONS === 1;
  const all = (entity: string) => store.list(entity, COMPANY);
  const orders = all('order').filter(({ date }) => String(date) >= since);
  const numbers = new Set<Value | undefined>(orders.map(({ orderId }) => orderId));
  const rules: Record<string, (record: Record_) => unknown> = {
    order: ({ orderId }) => numbers.has(orderId),
    event: ({ startDate, ownerId }) => String(startDate) >= since && (seesAll || ownerId === user?.intId),
    client: ({ isActive, first }) => isActive && first,
    agent: ({ isActive, first, last, office }) => isActive && first && last && office === user?.office,
  };
  return Object.fromEntries(
    TABLES.map(([, entity]) => [
      entity,
      all(entity).filter(rules[entity] ?? (({ orderId }) => numbers.has(orderId))),
    ]),
  );
}

const rowsOf = async (phone: Phone, table: string): Promise<Row[]> =>
  (await phone.run((app) => app.rowsOf(table))) ?? [];

/** Returns a function that tells whether a row belongs to an order or event with unsent changes. */
async function readExcuses(phone: Phone, store: Store): Promise<(row: Row) => boolean> {
  const waiting = (await phone.run((app) => app.queue())) ?? [];
  const excused = new Set<unknown>(waiting.flatMap(({ id, intId }) => [id, intId]));
  const orders = [...(await rowsOf(phone, 'TOrder')), ...store.list('order', COMPANY)];
  for (const order of orders.filter(({ id }) => excused.has(id)))
    for (const field of ['orderId', 'client', 'buyersAgent', 'sellersAgent']) excused.add(order[field]);
  for (const nothing of [undefined, null, '', 0]) excused.delete(nothing);
  return (row) => excused.has(row.id) || excused.has(row.orderId);
}

/**
 * Runs a sync, and lists the rows that the phone has lost by it although the office had them all the time. `sync`
 * gets a function that it must call after each change at the office.
 */
export async function lossesBy(
  sync: (noteChange: () => void) => Promise<void>,
  phone: Phone,
  store: Store,
): Promise<string[]> {
  const readIds = () =>
    Promise.all(TABLES.map(async ([table]) => new Set((await rowsOf(phone, table)).map(({ id }) => id))));
  let staying = await readIds();
  const noteChange = () => {
    const office = expected(store, phone);
    staying = TABLES.map(
      ([, entity], index) =>
        new Set((office[entity] ?? []).map(({ id }) => id).filter((id) => staying[index]?.has(id))),
    );
  };
  noteChange();
  await sync(noteChange);
  const after = await readIds();
  const isExcused = await readExcuses(phone, store);
  const office = expected(store, phone);
  return TABLES.flatMap(([table, entity], index) =>
    (office[entity] ?? [])
      .filter(({ id }) => staying[index]?.has(id) && !after[index]?.has(id))
      .filter((record) => !isExcused(record))
      .map(({ id, orderId }) => `${phone.name}: a sync lost ${table} ${id} of order ${orderId ?? '-'}`),
  );
}

/** What the phone shows although it belongs to another company. */
export async function strangers(phone: Phone, store: Store, company: string): Promise<string[]> {
  const found: string[] = [];
  for (const [table, entity] of TABLES) {
    const own = new Set<unknown>(
      [false, true].flatMap((deleted) => store.list(entity, company, { deleted }).map(({ id }) => id)),
    );
    for (const { id } of await rowsOf(phone, table))
      if (!own.has(id)) found.push(`${phone.name}: ${table} ${id} is not one of ${company}`);
  }
  return found;
}

/** How the phone's copy differs from what the office holds, but for the orders and events that wait to be sent. */
export async function differences(phone: Phone, store: Store): Promise<string[]> {
  const office = expected(store, phone);
  const isExcused = await readExcuses(phone, store);
  const found: string[] = [];
  for (const [table, entity, key] of TABLES) {
    const rows = await rowsOf(phone, table);
    const records = new Map((office[entity] ?? []).map((record) => [record[key] as unknown, record]));
    const name = (row: Row) => `${phone.name}: ${table} ${row[key]} of order ${row.orderId ?? '-'}`;
    for (const row of rows) {
      const record = records.get(row[key]);
      records.delete(row[key]);
      if (isExcused(row)) continue;
      if (!record) found.push(`${name(row)} is there once too often`);
      for (const [column, value] of Object.entries(row)) {
        if (!record || !(column in record) || OWN_COLUMNS.includes(column)) continue;
        if (plain(value) !== plain(record[column]))
          found.push(`${name(row)}: ${column} is ${plain(value)}, at the office ${plain(record[column])}`);
      }
    }
    for (const record of records.values()) if (!isExcused(record)) found.push(`${name(record)} is missing`);
  }
  return found;
}
