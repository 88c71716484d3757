import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { setData } from '@/foundation/storage/keyValueStorage';
import * as keys from '@/foundation/storage/storageKeys';
import { openPhone, orderRequest, type Phone, quiet } from '../../tests/support/phone';

let phone: Phone;
beforeAll(async () => {
  phone = await openPhone({ scenario: 'empty', pageSize: 2 });
  await phone.sync();
});
afterAll(() => phone.close());
beforeEach(quiet);

const lastState = () => phone.said.filter((text) => text.startsWith('isSyncing ')).at(-1);
const bookAtOffice = async () => {
  const { id, orderId } = await phone.act('POST', '/order', await orderRequest(phone));
  return { id: String(id), orderId: Number(orderId) };
};

/** Runs the work when a page with its first record has been read, and answers the later pages only then. */
async function syncWhile(list: string, work: () => Promise<unknown>) {
  const answer = globalThis.fetch;
  let worked: Promise<unknown> | undefined;
  const first = Promise.withResolvers<void>();
  globalThis.fetch = async (input, init) => {
    const url = decodeURI(String(input));
    const skip = url.includes(`/${list}?`) ? /\$skip=(\d+)/.exec(url)?.[1] : undefined;
    if (skip && skip !== '0') await first.promise;
    const response = await answer(input, init);
    if (skip === '0') {
      worked ??= work();
      await worked;
      first.resolve();
    }
    return response;
  };
  await phone.sync();
  globalThis.fetch = answer;
  expect(worked).toBeDefined();
}

it.each(['orders', 'event'])(
  'keeps a record that moves to a page already read while %s are deleted',
  async (list) => {
    const orders = [];
    for (let count = 0; count < 5; count += 1) orders.push(await bookAtOffice());
    await phone.sync();
    const [deleted, ...others] = orders;
    await syncWhile(list, () => phone.act('DELETE', `/order/${deleted?.id}`));
    expect(lastState()).toBe('isSyncing completed');
    for (const { orderId } of others)
      for (const table of ['TOrder', 'OrderFee', 'Event'])
        expect(
          await phone.rows(`SELECT orderId FROM ${table} WHERE orderId = ?`, orderId),
          table,
        ).toHaveLength(1);
    await phone.sync();
    expect(await phone.rows('SELECT id FROM TOrder WHERE id = ?', String(deleted?.id))).toEqual([]);
    for (const { id } of others) await phone.act('DELETE', `/order/${id}`);
    await phone.sync();
  },
);

it.each([
  [
    'a first download',
    { [keys.LOGIN_SYNC_COMPLETED]: 'start', [keys.NEW_APP_INSTALLED_OR_ALREADY_INSTALLED]: 'NEW' },
  ],
  ['a pull', {}],
])('%s brings every new order, and once, while a colleague deletes one', async (_, settings) => {
  const orders = [];
  for (let count = 0; count < 5; count += 1) orders.push(await bookAtOffice());
  const [deleted, ...others] = orders;
  for (const [key, value] of Object.entries(settings)) setData(key, value);
  await syncWhile('orders', () => phone.act('DELETE', `/order/${deleted?.id}`));
  setData(keys.LOGIN_SYNC_COMPLETED, 'completed');
  setData(keys.NEW_APP_INSTALLED_OR_ALREADY_INSTALLED, 'OLD');
  expect(lastState()).toBe('isSyncing completed');
  for (const { orderId } of others)
    for (const table of ['TOrder', 'OrderFee'])
      expect(await phone.rows(`SELECT orderId FROM ${table} WHERE orderId = ?`, orderId), table).toHaveLength(
        1,
      );
  for (const { id } of others) await phone.act('DELETE', `/order/${id}`);
  await phone.sync();
});

it('deletes nothing when the office can not be asked again', async () => {
  const order = await bookAtOffice();
  await phone.sync();
  await phone.act('DELETE', `/order/${order.id}`);
  const answer = globalThis.fetch;
  globalThis.fetch = async (input, init) =>
    decodeURI(String(input)).includes('and orderId in {') ? Response.json({}) : answer(input, init);
  await phone.sync();
  globalThis.fetch = answer;
  expect(lastState()).toBe('isSyncing failed');
  expect(await phone.rows('SELECT id FROM TOrder WHERE id = ?', order.id)).toHaveLength(1);
});
