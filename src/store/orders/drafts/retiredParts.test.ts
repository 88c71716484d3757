import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { FEES_ONLY_AT_OFFICE, ONLY_AT_OFFICE } from '@/orders/outcome';
import { setNetwork } from '@/platform/network/index.node';
import { unscheduledInspection } from '@/store/orders/changes/changeSchedule';
import { type OrderDesk, openOrderDesk } from '../../../../tests/support/orderDesk';
import { beginOrderEdit } from './beginOrderEdit';
import { editOrder } from './draftSlices';
import { saveOrderEdit } from './saveOrderEdit';

let desk: OrderDesk;
let id = '';
let orderId = 0;

beforeAll(async () => {
  desk = await openOrderDesk();
  [{ id, orderId }] = await desk.office('order', 'orderId=1008');
});
afterAll(() => desk.close());
beforeEach(() => desk.open(id));

const listed = async (entity: string, query: string) =>
  (await desk.office(entity, query)).filter(({ deleted }) => !deleted);
const atOffice = async () => ({
  fees: (await listed('order-fee', `orderId=${orderId}`)).map(({ feeId, value }) => `${feeId} ${value}`),
  services: (await listed('order-service', `orderId=${orderId}`)).map(({ serviceId }) => serviceId),
});
const begin = () => desk.store().dispatch(beginOrderEdit(id));
const save = () => desk.store().dispatch(saveOrderEdit(id));
const last = (duration: number) =>
  desk.store().dispatch(editOrder({ orderStep: 'BOOK_INSPECTION_DURATION', data: { duration } }));
function raiseFee() {
  const { dispatch, getState } = desk.store();
  const [fee, ...rest] = getState().editOrder.filledData.FEES.orderFees!;
  dispatch(
    editOrder({ orderStep: 'FEES', data: { orderFees: [{ ...fee!, selectedAmount: 999 }, ...rest] } }),
  );
}

it('an order keeps a fee that the office has retired, and says when its fees can’t be changed', async () => {
  const before = await atOffice();
  const [, line] = await listed('order-fee', `orderId=${orderId}`);
  desk.services.store.remove('fee', 'harborview', { feeId: line.feeId });

  await begin();
  last(55);
  expect(await save()).toMatchObject({ success: true });
  await begin();
  raiseFee();
  expect(await save()).toEqual({ success: false, message: FEES_ONLY_AT_OFFICE });
  last(65);
  expect(await save()).toMatchObject({
    success: true,
    message: expect.stringContaining(FEES_ONLY_AT_OFFICE),
  });
  expect(await atOffice()).toEqual(before);

  // the phone still knows the kind
  setNetwork(false);
  await begin();
  last(75);
  await save();
  setNetwork(true);
  await desk.sync();
  expect([await atOffice(), await desk.queue()]).toEqual([before, []]);
});

it('an order with a service that the office has retired is changed only there; an offline edit waits', async () => {
  const before = await atOffice();
  const answered = globalThis.fetch;
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (input, init) => {
    const answer = await answered(input, init);
    if (!/orders?\/[^/]+\?.*OrderServicesLookup/.test(String(input))) return answer;
    const order = await answer.json();
    for (const line of order.orderServices ?? []) line.service = null;
    return Response.json(order);
  });

  expect(await begin()).toBe(false);
  expect(await desk.press('Okay')).toContain(ONLY_AT_OFFICE);
  const outcome = desk.store().dispatch(unscheduledInspection(id));
  await desk.press('Unschedule');
  expect(await outcome).toEqual({ success: false, message: ONLY_AT_OFFICE });

  setNetwork(false);
  await begin();
  last(85);
  expect(await save()).toMatchObject({ success: true });
  setNetwork(true);
  await desk.sync();
  expect(await desk.queue()).toMatchObject([{ process: 'EDIT_ORDER', synced: 0 }]);
  expect(await desk.sent()).toEqual([]);
  expect(await atOffice()).toEqual(before);
});
