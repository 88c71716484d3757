import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { CREATE_ORDER_SYNC_PROCESS } from '@/database/schema';
import { sendEmailTemplate } from '@/orders/documents/emailTemplates';
import { uploadReport } from '@/orders/documents/reportUpload';
import { MUST_SYNC_FIRST } from '@/orders/outcome';
import { files } from '@/platform/files';
import { resetAllLocalStores } from '@/store/resettableStores';
import { type OrderDesk, openOrderDesk } from '../../../../tests/support/orderDesk';
import { logPayment } from './logPayment';

let desk: OrderDesk;
let order: { id: string; orderId: number };
let amount = 10;

beforeAll(async () => {
  desk = await openOrderDesk();
  [order] = await desk.orders();
});
beforeEach(async () => {
  await desk.open(order.id);
  resetAllLocalStores();
  amount += 1;
});
afterAll(() => desk.close());

const pay = (attempt: object = {}) =>
  desk.store().dispatch(logPayment(order, { method: 'cash', amount: `${amount}.10`, notes: '', attempt }));
const stored = async () =>
  (await desk.office('order-payment', `orderId=${order.orderId}`)).filter(
    ({ amountDue }) => amountDue === amount + 0.1,
  ).length;
const posts = async () => (await desk.sent()).filter(({ path }) => path.startsWith('/order-payment')).length;
const answered = (body: object, status = 200) => ({ fault: 'status', status, body });

test.each([
  [{ fault: 'lost-answer' }, 1, true, /^Payment Added Successfully \$\d+\.10$/],
  [{ fault: 'twice' }, 2, true, /logged twice/],
  [answered({ message: 'Order not found' }), 0, false, /^Order not found$/],
  [answered({ message: 'Closed' }, 422), 0, false, /^Closed$/],
  [{ fault: 'no-answer' }, 0, false, /may have been logged/],
])('a double press with %j sends once', async (fault, count, success, message) => {
  await desk.fault('POST', '/order-payment', fault);
  const [first, second] = await Promise.all([pay(), pay()]);
  expect(first).toMatchObject({ success, message: expect.stringMatching(message) });
  expect(second).toEqual({ success: false, message: '' });
  expect([await stored(), await posts()]).toEqual([count, 1]);
});

test('nothing is sent when the payments can not be counted', async () => {
  await desk.fault('GET', '/order-payment', answered({ error: 'Busy' }));
  expect((await pay()).success).toBe(false);
  expect(await posts()).toBe(0);
});

async function doubtful(attempt: object, hasArrived: boolean) {
  await desk.fault('POST', '/order-payment', { fault: 'no-answer' });
  expect((await pay(attempt)).unanswered).toBe(true);
  const body = { orderId: order.orderId, cash: true, amountDue: amount + 0.1 };
  if (hasArrived)
    await desk.services.control('POST', '/act', {
      as: 'owner@example.com',
      method: 'POST',
      path: '/order-payment',
      body,
    });
  await desk.services.control('DELETE', '/requests');
}

test('a payment that arrived late is the success of the same attempt', async () => {
  const attempt = {};
  await doubtful(attempt, true);
  expect((await pay(attempt)).success).toBe(true);
  expect([await stored(), await posts()]).toEqual([1, 0]);
});

test.each([
  [true, 'The last payment was logged. Log this one too?'],
  [false, 'The last payment may still arrive. Log this one anyway?'],
])('after a doubtful payment (arrived: %s) another is sent only on "Yes"', async (hasArrived, question) => {
  await doubtful({}, hasArrived);
  const [declined, asked] = await Promise.all([pay(), desk.press('No')]);
  expect([declined.success, asked, await posts()]).toEqual([false, `Confirm ${question}`, 0]);
  const [agreed] = await Promise.all([pay(), desk.press('Yes')]);
  expect([agreed.message, await stored()]).toEqual([
    `Payment Added Successfully $${amount}.10`,
    1 + Number(hasArrived),
  ]);
});

test('nothing is sent for an order whose number the office has not given', async () => {
  await desk.rows(
    'INSERT INTO Sync (process, id, intId, synced, uploadable) VALUES (?, ?, ?, 0, 1)',
    CREATE_ORDER_SYNC_PROCESS,
    order.id,
    order.orderId,
  );
  const outcomes = [
    await pay(),
    await uploadReport(order, { source: 'https://example.com/r', title: '', keepsOpen: true }),
  ];
  await desk.rows('DELETE FROM Sync');
  expect(outcomes.map(({ message }) => message)).toEqual([MUST_SYNC_FIRST, MUST_SYNC_FIRST]);
  expect(await desk.sent()).toEqual([]);
});

test.each([
  [{ fault: 'lost-answer' }, true, /^$/],
  [answered({ message: 'Order not found' }), false, /^Order not found$/],
  [answered({}, 500), false, /may have been uploaded/],
])('an upload with %j succeeds only when the list has it', async (fault, success, message) => {
  const path = `${files.temporary}/report.pdf`;
  await files.writeText(path, '%PDF');
  await desk.fault('POST', '/order-file', fault);
  const source = { url: `file://${path}` as const, name: 'report.pdf', type: '' };
  expect(await uploadReport(order, { source, title: 'Report', keepsOpen: true })).toMatchObject({
    success,
    message: expect.stringMatching(message),
  });
});

test.each([
  ['example.com/report.pdf', 'https://example.com/report.pdf'],
  [' http://example.com ', 'http://example.com'],
  ['my report', undefined],
])('the link "%s" reaches the office as %s', async (source, url) => {
  const { success } = await uploadReport(order, { source, title: '', keepsOpen: true });
  expect(success).toBe(url !== undefined);
  expect((await desk.sent()).map(({ body }) => body.url)).toEqual(url ? [url] : []);
});

test('a message reaches the office whole, and stays out of the log', async () => {
  const message = 'a & b #1 + 100%25';
  await desk.fault('GET', '/send-email-template', answered({}, 500));
  const { unanswered } = await sendEmailTemplate(order.id, 1, ['a@example.com'], message);
  const request = (
    await desk.services.control<{ query: string }[]>('GET', '/requests?path=/send-email-template')
  ).at(-1);
  expect([unanswered, request?.query.split('message=')[1]]).toEqual([true, message]);
  await vi.waitUntil(() => String(vi.mocked(console.error).mock.calls).includes('sendEmailTemplate'));
  expect(String(vi.mocked(console.error).mock.calls)).not.toMatch(/100%|example/);
});
