import { afterAll, beforeAll, expect, it } from 'vitest';
import { SMS_FAILURE_MESSAGE, TEXT_MAY_BE_SENT } from '@/foundation/constants/texts';
import type { Contact } from '@/orders/details/inspectionDetail';
import { setNetwork } from '@/platform/network/index.node';
import { quiet } from '../../../tests/support/phone';
import { signIn, startServices, type TestServices } from '../../../tests/support/services';
import { sendAgreementLink, sendPaymentLink, textToClient } from './clientLinks';

let services: TestServices;
beforeAll(async () => {
  services = await startServices();
  await signIn();
});
afterAll(() => services.close());

/** An order whose client accepts text messages, or does not. */
function orderOf(sendSMS: boolean) {
  for (const { id, client } of services.store.list('order', 'harborview')) {
    const found = services.store.find('client', 'harborview', { id: client ?? null });
    if (found?.mobilePhone && found.sendSMS === sendSMS)
      return {
        id: String(id),
        clientUUID: String(client),
        client: { mobilePhone: found.mobilePhone } as Contact,
      };
  }
  throw new Error('No such order');
}

it('a client who accepts text messages gets the link; whoever does not is told of', async () => {
  quiet();
  const order = orderOf(true);
  const success = (name: unknown) => ({ success: true, message: `Text message sent to ${name}` });
  expect(await textToClient(sendPaymentLink, order)).toEqual(success(order.client.mobilePhone));
  expect(await textToClient(sendAgreementLink, { ...order, clientDisplayName: 'Nora Quinn' })).toEqual(
    success('Nora Quinn'),
  );
  const query = `channel=SMS&clientUUID=${order.clientUUID}&orderUUID=${order.id}`;
  expect((await services.requests()).slice(-2)).toEqual([
    `GET /send-payment-link?${query}`,
    `GET /send-sign-agreement-link?${query}`,
  ]);
  const failure = { success: false, message: SMS_FAILURE_MESSAGE };
  expect(await textToClient(sendPaymentLink, orderOf(false))).toEqual(failure);
  await services.control('POST', '/faults', { match: { path: '/send-payment-link' }, fault: 'lost-answer' });
  expect(await textToClient(sendPaymentLink, order)).toEqual({ success: false, message: TEXT_MAY_BE_SENT });
  setNetwork(false);
  expect(await textToClient(sendPaymentLink, order)).toEqual(failure);
  setNetwork(null);
});
