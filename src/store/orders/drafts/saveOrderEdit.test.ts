import { afterAll, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { fetchFeeList } from '@/orders/fees/getFeeSummaryV2';
import { setNetwork } from '@/platform/network/index.node';
import { unscheduledInspection } from '@/store/orders/changes/changeSchedule';
import { readOrderExtras } from '@/store/orders/orderExtras';
import { onUserPrivileges } from '@/store/slices';
import { type OrderDesk, openOrderDesk } from '../../../../tests/support/orderDesk';
import { beginOrderEdit } from './beginOrderEdit';
import { editOrder } from './draftSlices';
import { isEditUnsaved, saveOrderEdit } from './saveOrderEdit';

let desk: OrderDesk;
let id = '';
beforeAll(async () => {
  desk = await openOrderDesk();
});
afterAll(() => desk.close());
beforeEach(async () => {
  [{ id }] = await desk.orders();
  await desk.open(id);
});

const SAVED = { success: true, message: 'Inspection successfully updated' };
const date = (hour: number) => `2031-03-04 ${String(hour).padStart(2, '0')}:30:00`;

/** What the steps for duration and time leave behind. */
function reschedule(hour: number, duration = 75) {
  const { dispatch } = desk.store();
  dispatch(editOrder({ orderStep: 'BOOK_INSPECTION_DURATION', data: { duration } }));
  dispatch(editOrder({ orderStep: 'BOOK_INSPECTION_TIME', data: { timeSlot: { startTime: date(hour) } } }));
}
const begin = (uuid = id) => desk.store().dispatch(beginOrderEdit(uuid));
const save = (uuid = id) => desk.store().dispatch(saveOrderEdit(uuid));
const isLoading = () => desk.store().getState().loader.isLoading;
const feesAtOffice = async () => {
  const [order] = await desk.office('order', `id=${id}`);
  return (await desk.office('order-fee', `orderId=${order?.orderId}`))
    .filter(({ deleted, value }) => !deleted && value)
    .map(({ feeId, value }) => `${feeId} ${value}`)
    .sort();
};

it('a new time goes to the office once, and shows on the phone and on the page', async () => {
  const fees = await feesAtOffice();
  expect(await begin()).toBe(true);
  reschedule(9);
  expect(await Promise.all([save(), save()])).toEqual([SAVED, SAVED]);
  expect(await desk.sent()).toMatchObject([
    { method: 'PUT', path: `/order/${id}`, body: { date: date(9), duration: 75 } },
  ]);
  expect(desk.shown()).toMatchObject({ id, date: date(9), duration: 75 });
  expect(await desk.rows('SELECT startDate FROM Event WHERE orderId = ?', desk.shown()!.orderId)).toEqual([
    { startDate: date(9) },
  ]);
  expect(await feesAtOffice()).toEqual(fees);
  expect(isLoading()).toBe(false);
  await vi.waitUntil(() => !desk.store().getState().editOrder.filledData.EDIT_SETTINGS?.orderUUID);
});

it.each([true, false])('only what was entered counts as unsaved (online: %s)', async (isOnline) => {
  setNetwork(isOnline);
  const isUnsaved = () => desk.store().dispatch(isEditUnsaved());
  const orders = await desk.orders();
  for (const order of orders.slice(0, 20)) {
    await begin(order.id);
    expect(await isUnsaved(), `${order.orderId}`).toBe(false);
  }
  reschedule(9);
  expect(await isUnsaved()).toBe(true);
});

it('what the office refuses changes nothing, and can be tried again', async () => {
  const before = desk.shown()?.date;
  await begin();
  reschedule(10);
  await desk.fault('PUT', '/order', { fault: 'status', status: 200, body: { errors: ['x'] } });
  expect(await save()).toEqual({ success: false, message: 'Failed to update inspection appointment:\nx' });
  await vi.waitFor(() =>
    expect(console.error).toHaveBeenCalledWith(expect.stringContaining('refuses order')),
  );
  expect([desk.shown()?.date, isLoading()]).toEqual([before, false]);
  expect(await save()).toEqual(SAVED);
  expect(desk.shown()?.date).toBe(date(10));
});

it.each([
  ['is lost', { fault: 'lost-answer' }, 11, 11],
  ['is a gateway’s', { fault: 'status', status: 200, body: { message: 'Welcome' } }, 12, 11],
])(
  'when the answer %s, the page shows what the office has, and the edit goes again',
  async (_, fault, hour, shown) => {
    await begin();
    reschedule(hour);
    await desk.fault('PUT', '/order', fault);
    expect(await save()).toMatchObject({ success: false, unanswered: true });
    expect([desk.shown()?.date, isLoading()]).toEqual([date(shown), false]);
    expect(await save()).toEqual(SAVED);
    expect(desk.shown()?.date).toBe(date(hour));
  },
);

it('new codes show also when only they can’t be read back', async () => {
  const codes = async (gateCode: string) => {
    await begin();
    const { PROPERTY_ACCESS } = desk.store().getState().editOrder.filledData;
    desk
      .store()
      .dispatch(editOrder({ orderStep: 'PROPERTY_ACCESS', data: { ...PROPERTY_ACCESS, gateCode } }));
    await desk.fault('GET', '/fetch-multi-custom-widget-value', { fault: 'status', status: 500 });
    expect(await save()).toEqual(SAVED);
    return (await readOrderExtras(desk.shown()!.orderId)).controls.filter(
      ({ control }) => control === 'Gate Code',
    );
  };
  expect(await codes('1111')).toEqual([{ control: 'Gate Code', value: '1111' }]);
  expect(await codes('2222')).toEqual([{ control: 'Gate Code', value: '2222' }]);
  expect(await codes('')).toEqual([]);
});

describe('without a connection', () => {
  it('an order keeps its price; later edits start from the phone until the office has it', async () => {
    const fees = await feesAtOffice();
    setNetwork(false);
    expect(await begin()).toBe(true);
    reschedule(12);
    expect(await save()).toEqual(SAVED);
    expect(desk.shown()?.date).toBe(date(12));
    expect(await desk.queue()).toMatchObject([{ process: 'EDIT_ORDER', id }]);
    expect(await desk.sent()).toEqual([]);

    setNetwork(true);
    expect(await begin()).toBe(true);
    expect(desk.store().getState().editOrder.filledData.BOOK_INSPECTION_TIME.timeSlot?.startTime).toBe(
      date(12),
    );
    reschedule(13);
    expect(await save()).toEqual(SAVED);
    await vi.waitUntil(async () => (await desk.queue()).length === 0, 10_000);
    expect(await desk.office('order', `id=${id}`)).toMatchObject([{ date: date(13) }]);
    expect(await feesAtOffice()).toEqual(fees);
  });

  it('an edit that began with one is kept on the phone', async () => {
    await begin();
    reschedule(14);
    setNetwork(false);
    expect(await save()).toEqual(SAVED);
    setNetwork(true);
    await desk.sync();
    expect(await desk.office('order', `id=${id}`)).toMatchObject([{ date: date(14) }]);
  });

  it('on a full device the message says so, and the edit can be saved again', async () => {
    await begin();
    reschedule(15);
    const gateCode = '1'.repeat(2_000_000);
    desk.store().dispatch(editOrder({ orderStep: 'PROPERTY_ACCESS', data: { gateCode } }));
    setNetwork(false);
    await desk.rows('PRAGMA max_page_count = 1');
    expect(await save()).toMatchObject({ success: false, message: expect.stringContaining('free space') });
    await desk.rows('PRAGMA max_page_count = 1000000');
    expect(await save()).toEqual(SAVED);
    setNetwork(true);
  });
});

it('only the order that was loaded is saved', async () => {
  const [, other] = await desk.orders();
  await begin(other?.id);
  expect(await save()).toMatchObject({ success: false });
  expect(await desk.sent()).toEqual([]);
});

it('nobody edits without the right to', async () => {
  desk.store().dispatch(onUserPrivileges({ EDIT_INSPECTIONS: 0 }));
  expect(await begin()).toBe(false);
  expect(await desk.press('Okay')).toContain('permission');
  expect(isLoading()).toBe(false);
});

describe.each(['online', 'offline'])('%s', (mode) => {
  /** Edits an order in this mode; gives it as the office has it afterwards. */
  async function edit(uuid: string, ...changes: Parameters<typeof editOrder>[0][][]) {
    setNetwork(mode === 'online');
    for (const steps of changes) {
      await begin(uuid);
      for (const step of steps) desk.store().dispatch(editOrder(step));
      expect(await save(uuid)).toEqual(SAVED);
    }
    setNetwork(true);
    await desk.sync();
    return (await desk.office('order', `id=${uuid}`))[0];
  }

  it('an unscheduled order gets onto the schedule only with another time', async () => {
    const [unscheduled] = await desk.orders();
    const unscheduling = desk.store().dispatch(unscheduledInspection(unscheduled.id));
    await desk.press('Unschedule');
    await unscheduling;
    expect(
      await edit(unscheduled.id, [{ orderStep: 'PROPERTY_INFO', data: { sqft: '1,234' } }]),
    ).toMatchObject({
      squareFeet: '1234',
      scheduledDate: null,
      isInProgress: true,
    });
    const startTime = date(mode === 'online' ? 7 : 8);
    const moved = { orderStep: 'BOOK_INSPECTION_TIME', data: { timeSlot: { startTime } } } as const;
    expect(await edit(unscheduled.id, [moved])).toMatchObject({ date: startTime, isInProgress: false });
  });

  it('what was emptied goes from the order: codes, answers, type and apartment', async () => {
    const lockboxes = await desk.office('control-value', 'control=Lockbox Code');
    const orders = await desk.orders();
    id = orders.find(({ orderId }) => !lockboxes.some((code) => code.orderId === orderId))?.id ?? '';
    await desk.open(id);
    const address = { address1: '1 Oak', city: 'Austin' };
    await edit(id, [
      { orderStep: 'PROPERTY_ADDRESS', data: { ...address, address2: 'Unit 4' } },
      { orderStep: 'PROPERTY_ACCESS', data: { gateCode: '1', alarmCode: '2' } },
      { orderStep: 'OCCUPIED', data: { id: '1', title: 'Yes' } },
    ]);
    const order = await edit(
      id,
      [
        { orderStep: 'PROPERTY_ADDRESS', data: address },
        { orderStep: 'PROPERTY_ACCESS', data: { gateCode: '', alarmCode: '2' } },
        { orderStep: 'OCCUPIED', data: { id: '', title: '' } },
        { orderStep: 'TYPE_OF_INSPECTION', data: { id: '', title: '' } },
      ],
      [{ orderStep: 'BOOK_INSPECTION_DURATION', data: { duration: 45 } }],
    );
    expect(order).toMatchObject({ addressLine2: '', duration: 45, orderTypeId: null });
    const controls = await desk.office('control-value', `orderId=${order.orderId}`);
    expect(Object.fromEntries(controls.map(({ control, value }) => [control, value]))).toMatchObject({
      'Gate Code': '',
      Alarm: '2',
      Occupied: '',
    });
    for (const { body } of await desk.sent()) expect(body.lockboxCode).not.toBe('');
  });
});

describe('an edit beside the work of others', () => {
  type Mode = 'online' | 'offline' | 'loaded online, saved offline';
  const colleague = (body: object) =>
    desk.services.control('POST', '/act', {
      as: 'office@example.com',
      method: 'PUT',
      path: `/order/${id}`,
      body,
    });
  async function edit(mode: Mode, ...steps: Parameters<typeof editOrder>[0][]) {
    setNetwork(mode !== 'offline');
    await begin();
    setNetwork(mode === 'online');
    for (const step of steps) desk.store().dispatch(editOrder(step));
    expect(await save()).toEqual(SAVED);
  }
  async function synced() {
    setNetwork(true);
    await desk.sync();
    expect(await desk.queue()).toEqual([]);
    return (await desk.office('order', `id=${id}`))[0];
  }

  it.each<Mode>(['online', 'offline', 'loaded online, saved offline'])(
    '%s: only a typed address loses its coordinates on the map',
    async (mode) => {
      const coordinates = { latitude: 30.25, longitude: -97.75 };
      const closingDate = '2031-05-06 00:00:00';
      await colleague({ ...coordinates, closingDate });
      await synced();
      await edit(mode, { orderStep: 'BOOK_INSPECTION_DURATION', data: { duration: 50 } });
      expect(await synced()).toMatchObject({ ...coordinates, duration: 50, closingDate });

      await begin();
      const address = desk.store().getState().editOrder.filledData.PROPERTY_ADDRESS;
      await edit(mode, { orderStep: 'PROPERTY_ADDRESS', data: { ...address, address1: mode } });
      expect(await synced()).toMatchObject({ addressLine1: mode, latitude: 0, longitude: 0, closingDate });
    },
  );

  it('a value that is set back after a lost answer reaches the office', async () => {
    const last = (duration?: number) =>
      desk.store().dispatch(editOrder({ orderStep: 'BOOK_INSPECTION_DURATION', data: { duration } }));
    await begin();
    const { duration } = desk.store().getState().editOrder.filledData.BOOK_INSPECTION_DURATION;
    last(222);
    await desk.fault('PUT', '/order', { fault: 'lost-answer' });
    expect(await save()).toMatchObject({ unanswered: true });
    setNetwork(false);
    last(duration);
    expect(await save()).toEqual(SAVED);
    expect(await synced()).toMatchObject({ duration });
  });

  it("an edit of another branch's order is kept when the connection drops", async () => {
    const [{ id: other }] = await desk.office('order', 'orderId=1208');
    id = other;
    const { orderTypeId, foundationTypeId, inspector1 } = await synced();
    const step = { orderStep: 'BOOK_INSPECTION_DURATION', data: { duration: 70 } } as const;
    await edit('loaded online, saved offline', step);
    const kept = { orderTypeId, foundationTypeId, inspector1 };
    expect(await synced()).toMatchObject({ ...kept, duration: 70 });
  });

  it.each<Mode>(['offline', 'loaded online, saved offline'])(
    '%s: later corrections stay, also of what the phone had not heard of',
    async (mode) => {
      await colleague({ addressLine2: 'Unit 1', yearBuilt: '1911', gateCode: '11' });
      await edit(mode, { orderStep: 'BOOK_INSPECTION_DURATION', data: { duration: 40 } });
      const corrected = { addressLine2: 'Unit 2', yearBuilt: '1922' };
      await colleague({ ...corrected, gateCode: '22' });
      const { orderId, ...order } = await synced();
      expect(order).toMatchObject({ ...corrected, duration: 40 });
      expect(await desk.office('control-value', `orderId=${orderId}&control=Gate Code`)).toMatchObject([
        { value: '22' },
      ]);
    },
  );

  it('what a sync brings to the phone during an edit that began there stays too', async () => {
    await synced();
    setNetwork(false);
    await begin();
    await colleague({ yearBuilt: '1933', date: date(16) });
    await synced();
    desk.store().dispatch(editOrder({ orderStep: 'BOOK_INSPECTION_DURATION', data: { duration: 35 } }));
    expect(await save()).toEqual(SAVED);
    // the save itself begins a sync
    await vi.waitUntil(async () => (await desk.queue()).length === 0, 10_000);
    expect(await synced()).toMatchObject({ yearBuilt: '1933', date: date(16), duration: 35 });
  });
});

it('a fee of another office passes through the fee step and stays on the order', async () => {
  const [{ feeId }] = await desk.office('fee', 'name=Mountain Travel Fee');
  const [{ orderId }] = await desk.office('order-fee', `feeId=${feeId}`);
  [{ id }] = await desk.office('order', `orderId=${orderId}`);
  const fees = await feesAtOffice();
  await begin();
  reschedule(15);
  const { dispatch, getState } = desk.store();
  const orderFees = await fetchFeeList(getState().editOrder.filledData);
  dispatch(editOrder({ orderStep: 'FEES', data: { orderFees } }));
  expect(await save()).toEqual(SAVED);
  expect(await feesAtOffice()).toEqual(fees);
  expect(fees).toContain(`${feeId} 45`);
});

it('an order that a colleague has deleted meanwhile is not offered for another try', async () => {
  await begin();
  reschedule(15);
  const act = { as: 'ben@example.com', method: 'DELETE', path: `/order/${id}` };
  await desk.services.control('POST', '/act', act);
  const message = 'Failed to update inspection appointment:\nThis order no longer exists.';
  expect(await save()).toEqual({ success: false, message });
});
