import { beforeEach, expect, it } from 'vitest';
import { insertAgent } from '@/database/tables/agentTable';
import { insertClient } from '@/database/tables/clientTable';
import { setObjectData } from '@/foundation/storage/keyValueStorage';
import * as keys from '@/foundation/storage/storageKeys';
import { createStore } from '@/store/createStore';
import { onUserPrivileges } from '@/store/slices';
import { freshDatabase } from '../../../tests/support/freshDatabase';
import { isHandOverWaiting, takeHandOver } from './handOver';

const found = { uuid: 'ann', name: 'Ann Lee Smith', email: 'ann@example.com', phone: '5125550199' };
const record = { id: 'ben', first: 'Ben', last: 'Ray', mobilePhone: '5125550100', sendSMS: false };
const agent = { id: 'ben', first: 'Ben', last: 'Ray', email: '', phone: '5125550100', sendSMS: false };

let store = createStore();
beforeEach(async () => {
  await freshDatabase();
  store = createStore();
  store.dispatch(onUserPrivileges({ CREATE_INSPECTIONS: 1 }));
});
const draft = () => store.getState().createOrder.filledData;

it('a client found by name comes first, with the whole name; then nobody waits any more', async () => {
  expect([await isHandOverWaiting(), await store.dispatch(takeHandOver())]).toEqual([false, false]);
  setObjectData(keys.BUYER_AGENT_DATA, found);
  setObjectData(keys.CLIENT_DATA, found);
  expect(await isHandOverWaiting()).toBe(true);
  expect(await store.dispatch(takeHandOver())).toBe(true);
  expect(draft().CUSTOMER_INFO).toEqual({
    ...{ id: 'ann', first: 'Ann', last: 'Lee Smith' },
    ...{ email: 'ann@example.com', mobilePhone: '5125550199' },
  });
  expect(draft().AGENT_INFO).toEqual({});
  expect(await isHandOverWaiting()).toBe(false);
});

it('a row of the search takes its names and its flag from the phone, and nothing else', async () => {
  const onPhone = { id: 'ann', first: 'Ann Lee', last: 'Smith', email: 'old@example.com' };
  await insertClient({ ...onPhone, sendSMS: true });
  await insertAgent({ ...onPhone, sendSMS: false });
  for (const key of [keys.CLIENT_DATA, keys.SELLER_AGENT_DATA]) {
    setObjectData(key, found);
    await store.dispatch(takeHandOver());
  }
  expect(draft()).toMatchObject({
    CUSTOMER_INFO: { ...onPhone, email: found.email, sendSMS: true },
    AGENT_INFO: { seller: { ...onPhone, email: found.email, sendSMS: false } },
  });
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

it('without the right to book, the person is dropped', async () => {
  store.dispatch(onUserPrivileges({ CREATE_INSPECTIONS: 0 }));
  setObjectData(keys.CLIENT_DATA, found);
  expect([await store.dispatch(takeHandOver()), await isHandOverWaiting()]).toEqual([false, false]);
  expect(draft().CUSTOMER_INFO).toEqual({});
});
