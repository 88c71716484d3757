import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { insertClient } from '@/database/tables/clientTable';
import { freshDatabase } from '../../../tests/support/freshDatabase';
import { signIn, startServices, type TestServices } from '../../../tests/support/services';
import { withNewPeople } from './newPeople';
import { newOrderRequest } from './orderBody';

let services: TestServices;
beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}));
beforeAll(async () => {
  services = await startServices();
  await signIn();
  await freshDatabase();
});
afterAll(() => services.close());

it.each([
  ['one answer is lost', 1, false],
  ['no answer comes at all', 99, true],
])('somebody from the lists goes with the phone’s texts when %s: %s', async (_, times, hasTexts) => {
  const { id } = services.store.insert('client', 'harborview', { first: 'Ann', last: 'Lee' });
  const client = { id: String(id), email: 'new@example.com' };
  await insertClient({ ...client, first: 'Ann', last: 'Lee', mobilePhone: '5125550100' });
  const match = { service: 'office', method: 'GET', path: '/client' };
  await services.control('POST', '/faults', { match, fault: 'no-answer', times });
  const sent = await withNewPeople({ ...newOrderRequest(), client });
  expect(sent.client).toEqual(hasTexts ? expect.objectContaining({ mobilePhone: '5125550100' }) : client);
});
