import { beforeEach, expect, it } from 'vitest';
import { setObjectData } from '@/foundation/storage/keyValueStorage';
import * as keys from '@/foundation/storage/storageKeys';
import { createStore } from '@/store/createStore';
import { isHandOverWaiting, takeHandOver } from './handOver';

const found = { uuid: 'ann', name: 'Ann Lee Smith', email: 'ann@example.com', phone: '5125550199' };
const record = { id: 'ben', first: 'Ben', last: 'Ray', mobilePhone: '5125550100', sendSMS: true };
const agent = { id: 'ben', first: 'Ben', last: 'Ray', email: '', phone: '5125550100', sendSMS: true };

let store = createStore();
beforeEach(() => {
  store = createStore();
});
const draft = () => store.getState().createOrder.filledData;

it('a client found by name comes first, with the whole name; then nobody waits any more', async () => {
  expect([await isHandOverWaiting(), await store.dispatch(takeHandOver())]).toEqual([false, false]);
  setObjectData(keys.BUYER_AGENT_DATA, found);
  setObjectData(keys.CLIENT_DATA, found);
  expect(await isHandOverWaiting()).toBe(true);
  expect(await store.dispatch(takeHandOver())).toBe(true);
  expect(draft().CUSTOMER_INFO).toEqual({
    ...{ id: 'ann', first: 'Ann', last: 'Lee Smith', sendSMS: 'No' },
    ...{ email: 'ann@example.com', mobilePhone: '5125550199' },
  });
  expect(draft().AGENT_INFO).toEqual({});
  expect(await isHandOverWaiting()).toBe(false);
});

it.each([
  [keys.CLIENT_DATA_ORIGINAL_FORMAT, { CUSTOMER_INFO: { ...record, email: '' } }],
  [keys.BUYER_AGENT_DATA_ORIGINAL_FORMAT, { AGENT_INFO: { addAgentToInspection: 'Yes', buyer: agent } }],
  [keys.SELLER_AGENT_DATA_ORIGINAL_FORMAT, { AGENT_INFO: { addAgentToInspection: 'Yes', seller: agent } }],
])('somebody whose page was open: %s', async (key, steps) => {
  setObjectData(key, record);
  await store.dispatch(takeHandOver());
  expect(draft()).toMatchObject(steps);
});
