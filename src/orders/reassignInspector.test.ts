import { afterAll, beforeAll, expect, it } from 'vitest';
import { signIn, startServices, type TestServices } from '../../tests/support/services';
import { reassignInspector } from './reassignInspector';

let services: TestServices;
beforeAll(async () => {
  services = await startServices();
  await signIn();
});
afterAll(() => services.close());

it('gives an order to another inspector', async () => {
  const [order] = services.store.list('order', 'harborview');
  const other = services.store
    .list('user', 'harborview')
    .find(({ intId, isInspector }) => isInspector && intId !== order?.inspector1);
  await reassignInspector(String(order?.id), Number(other?.intId));
  expect(services.store.find('order', 'harborview', { id: order?.id ?? '' })?.inspector1).toBe(other?.intId);
});
