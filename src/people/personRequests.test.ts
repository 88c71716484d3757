import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { setNetwork } from '@/platform/network/index.node';
import { signIn, startServices, type TestServices } from '../../tests/support/services';
import { fetchClient, getAgent } from './personRequests';

let services: TestServices;
beforeAll(async () => {
  services = await startServices({ now: '2026-05-14 10:00:00' });
  await signIn();
});
afterAll(() => services.close());

it('reads an agent with the agency and the orders, and a client with the state', async () => {
  const { buyersAgent, client } =
    services.store.list('order', 'harborview').find((order) => order.buyersAgent && order.client) ?? {};
  const agent = await getAgent(String(buyersAgent));
  expect(agent).toMatchObject({ id: buyersAgent, agency: { name: expect.any(String) } });
  expect(agent?.getOrders).toContainEqual({ id: expect.any(String) });
  expect(await fetchClient(String(client))).toMatchObject({
    id: client,
    state: { name: expect.any(String) },
  });

  vi.spyOn(console, 'error').mockImplementation(() => {});
  setNetwork(false);
  expect(await getAgent(String(buyersAgent))).toBeUndefined();
  setNetwork(true);
});
