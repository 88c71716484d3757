import { expect, test } from 'vitest';
import { company, openOffice } from './testOffice.ts';

const scheduled = { date: '2026-05-14 08:00:00', duration: 60, scheduledDate: '2026-05-13 10:00:00' };

test('payments pay an order once they reach its total, and a refund counts against them', async () => {
  const { send, one } = openOffice();
  const fees = [{ id: one('fee', { name: 'Inspection Fee' }).id ?? null, price: 100 }];
  const { id, orderId } = await send('POST', '/order', { ...scheduled, fees });
  const state = async () => {
    const order = await send('GET', `/order/${id}?$select=hasPayments,paymentReceived,paidDate,grandTotal`);
    return [order.hasPayments, order.paymentReceived, order.paidDate];
  };
  const pay = (amountDue: string, kind: string) =>
    send('POST', '/order-payment', {
      orderId,
      notes: '',
      paymentDate: '2026-05-14 09:30:00',
      amountDue,
      [kind]: true,
    });
  expect(await state()).toEqual([false, false, null]);
  expect(await pay('100.00', 'cash')).toMatchObject({ amountDue: 100, creditBack: false });
  expect(await state()).toEqual([true, false, null]);
  await pay('8.25', 'check');
  expect(await state()).toEqual([true, true, '2026-05-14 09:30:00']);
  await pay('20', 'creditBack');
  expect(await state()).toEqual([true, false, null]);
  expect(await pay('', 'cash')).toHaveProperty('errors');
});

test('a report completes the inspection, unless it says otherwise', async () => {
  const { send, one, store, user } = openOffice();
  const { id, orderId } = await send('POST', '/order', scheduled);
  const link = {
    id,
    filename: '',
    title: 'Draft',
    url: 'https://example.com/a.pdf',
    isPublic: true,
    date: '2026-05-14 10:00:00',
  };
  await send('POST', '/order-file', { ...link, 'complete-order': 'false' });
  expect(one('order', { id }).completedDate).toBeNull();

  const form = new FormData();
  form.set('file', new File(['%PDF'], 'report.pdf', { type: 'application/pdf' }));
  for (const [name, value] of Object.entries({
    id,
    uuid: id,
    title: 'Report',
    filename: 'report.pdf',
    'complete-order': 'true',
  }))
    form.set(name, value);
  const file = await send('POST', '/order-file', form);
  expect(file).toMatchObject({
    orderId,
    title: 'Report',
    filename: 'report.pdf',
    url: expect.stringMatching(/^http:.*\/order-file\//),
  });
  expect(store.readFile(company, `order-file/${file.id}`)?.type).toBe('application/pdf');
  expect(one('order', { id })).toMatchObject({
    completedDate: '2026-05-14 10:00:00',
    completedByUser: user.intId,
    reportNumber: String(orderId),
  });

  const { data } = await send('GET', `/get-email-event?orderId=${orderId}`);
  const ready = data.find(({ schema }: { schema: { Name: string } }) => schema.Name === 'Report Ready');
  expect(ready).toMatchObject({
    Sent: true,
    SentUUID: [expect.any(String)],
    SendDateTime: '2026-05-14 10:00:00',
  });
});

test('links go by text message only to clients who accept them', async () => {
  const { send, store } = openOffice();
  const person = { id: '0d0a2f4e-7a55-4a53-8a43-9b2f6f1c2d22', first: 'Mia', last: 'Stone' };
  const { id } = await send('POST', '/order', { ...scheduled, client: person });
  const sendLink = async () =>
    (await send('GET', `/send-payment-link?channel=SMS&clientUUID=${person.id}&&orderUUID=${id}`)).status;
  expect(await sendLink()).toBe('error');
  store.update('client', company, person.id, { mobilePhone: '512-555-0100' });
  expect(await sendLink()).toBe('error');
  store.update('client', company, person.id, { sendSMS: true });
  expect(await sendLink()).toBe('success');
});

test('a time clock keeps moments that have not come as null', async () => {
  const { send } = openOffice();
  const started = await send('POST', '/timeclock', { userId: 12, checkInDate: '2026-05-14 08:00:00' });
  expect(started).toMatchObject({ userId: 12, orderId: null, lunchStartDate: null, checkOutDate: null });
  const ended = await send('PUT', `/timeclock/${started.id}`, {
    ...started,
    checkOutDate: '2026-05-14 17:00:00',
  });
  expect(ended).toEqual({ ...started, checkOutDate: '2026-05-14 17:00:00' });
});

test('an order brings the address and notes of its client, but not those of an agent', async () => {
  const { send, one } = openOffice();
  const more = { last: 'Newman', city: 'Waco', stateId: 44, notes: 'Has a dog' };
  await send('POST', '/order', { ...scheduled, client: more, buyersAgent: more });
  const client = { id: one('client', { last: 'Newman' }).id ?? null, city: '', stateId: 0, zip: '76701' };
  await send('POST', '/order', { ...scheduled, client });
  expect(one('client', { last: 'Newman' })).toMatchObject({ ...more, zip: '76701' });
  expect(one('agent', { last: 'Newman' })).not.toMatchObject({ city: 'Waco' });
});
