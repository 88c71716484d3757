import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { signIn, startServices, type TestServices } from '../../../tests/support/services';
import { lookAtOffice } from './lookAtOffice';

let services: TestServices;
beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}));
beforeAll(async () => {
  services = await startServices({ now: '2026-05-14 10:00:00' });
  await signIn();
});
afterAll(() => services.close());

const NOBODY = '9d0f2b1e-7a53-4c0e-8a41-3f5f6f1c2d3e';

it('takes only an empty list for a deleted record', async () => {
  const orderUUID = String(services.store.find('order', 'harborview', { orderId: 1003 })?.id);
  const eventUUID = String(services.store.find('event', 'harborview', {})?.id);
  expect(await lookAtOffice('orders', orderUUID)).toMatchObject({ is: 'there', record: { orderId: 1003 } });
  expect(await lookAtOffice('event', eventUUID)).toMatchObject({ is: 'there', record: { id: eventUUID } });
  expect(await lookAtOffice('orders', NOBODY)).toEqual({ is: 'gone' });
  expect(await lookAtOffice('event', NOBODY)).toEqual({ is: 'gone' });

  const answers = [
    Response.json({ message: 'no Route matched with those values' }, { status: 404 }),
    Response.json({}),
    Response.json([{ message: 'Welcome' }]),
    new Response('<h1>Welcome</h1>'),
    Response.json([], { status: 503 }),
  ];
  for (const answer of answers) {
    vi.spyOn(globalThis, 'fetch').mockResolvedValueOnce(answer);
    expect(await lookAtOffice('orders', NOBODY)).toEqual({ is: 'unknown' });
  }
});
