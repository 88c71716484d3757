import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { setNetwork } from '@/platform/network/index.node';
import { currentNotices } from '@/platform/notices';
import { type OrderDesk, openOrderDesk } from '../../../../tests/support/orderDesk';
import { beginEventEdit, beginRadonEdit, readEventToEdit } from './beginEventEdit';

let desk: OrderDesk;
let order = { id: '', orderId: 0 };
beforeAll(async () => {
  desk = await openOrderDesk();
});
afterAll(() => desk.close());
beforeEach(async () => {
  const visits = await desk.office('event');
  const withoutRadon = ({ orderId }: typeof order) => !visits.some((event) => event.radonOrderId === orderId);
  [order = order] = (await desk.orders()).filter(withoutRadon);
  await desk.open(order.id);
});

const state = () => desk.store().getState();

it.each([true, false])(
  'an edit of a series starts from its first event; with a connection: %s',
  async (online) => {
    setNetwork(online);
    const [row] = await desk.rows(
      'SELECT * FROM Event WHERE recurringId > 0 AND recurringId < intId ORDER BY intId DESC',
    );
    const [first] = await desk.rows('SELECT * FROM Event WHERE intId = ?', Number(row?.recurringId));
    const event = (await desk.store().dispatch(readEventToEdit(String(row?.id))))!;
    expect(await desk.store().dispatch(beginEventEdit(event, 'oneOfSeries'))).toBe(true);
    expect(state().createOtherEvent.filledData.EDIT_SETTINGS).toMatchObject({
      ...{ orderUUID: row?.id, editType: 2, editScreenStackWithRecurrence: false },
    });
    expect(await desk.store().dispatch(beginEventEdit(event, 'series'))).toBe(true);
    const draft = state().createOtherEvent.filledData;
    expect(draft).toMatchObject({
      EDIT_SETTINGS: { isEdit: true, orderUUID: first?.id, eventId: first?.intId, editType: 3 },
      OTHER_EVENT_DESCRIPTION: { eventName: first?.title },
      OTHER_EVENT_RECURRENCE: { recurrenceId: first?.isRecurring },
    });
    expect(draft.OTHER_EVENT_SCHEDULES.startDateTime).toBe(first?.startDate);
    expect(state().loader.isLoading).toBe(false);
  },
);

it('an event or a series whose first event is missing opens no form and says so', async () => {
  expect(await desk.store().dispatch(readEventToEdit('nowhere'))).toBeUndefined();
  expect(await desk.press('Okay')).toContain('Something went wrong');
  const lost = { id: 'x', type: 'event', recurringId: 987654 } as const;
  expect(
    await desk.store().dispatch(beginEventEdit({ ...lost, type: 'Event' as never }, 'series')),
  ).toBeUndefined();
  await desk.press('Okay');
  expect(state().createOtherEvent.filledData.EDIT_SETTINGS).toEqual({});
});

it('an edit of a radon appointment holds both visits, with their people, and its order', async () => {
  const visit = async (radonAppointmentTypeId: number, time: string) => {
    const body = { orderId: order.orderId, radonAppointmentTypeId, userId: String(state().loggedInUser.id) };
    const dates = { startDate: `2030-05-01 ${time}:00`, endDate: `2030-05-01 ${time}:30` };
    await desk.services.control('POST', '/act', {
      ...{ as: 'owner@example.com', method: 'POST', path: '/radon' },
      body: { ...body, ...dates, contactType: 4, contactOtherName: 'Ann Lee Smith' },
    });
  };
  const begin = async (type: number) => {
    const events = await desk.office('event', `radonOrderId=${order.orderId}`);
    const event = events.find(({ radonAppointmentTypeId }) => radonAppointmentTypeId === type)!;
    return desk.store().dispatch(beginRadonEdit(event.id, order.id));
  };
  await visit(1, '09:00');
  expect(await begin(1)).toBeUndefined();
  expect(currentNotices().toast?.text).toContain('other visit');
  expect(state().editRadon.filledData.EDIT_SETTINGS).toEqual({});

  await visit(2, '17:00');
  expect(await begin(2)).toBe('RADON_PICK_UP');
  expect(state().editRadon.filledData).toMatchObject({
    EDIT_SETTINGS: { isEdit: true, isRadon: true, isPickup: true },
    RADON_DROP_OFF: { date: '2030-05-01', timeSlot: { startTime: '2030-05-01 09:00:00' } },
    RADON_PICK_UP: { date: '2030-05-01', timeSlot: { endTime: '2030-05-01 17:00:30' } },
    RADON_PICK_UP_USER: { radonPickUpUser: { first: 'Olivia' } },
    RADON_OTHER_INFO: { firstName: 'Ann', lastName: 'Lee Smith', pointOfContactType: 4 },
    RADON_REDIRECT_DETAIL: { radonOrderUUID: order.id, isFuture: true, isKnownRadon: true },
  });
  expect(state().editOrder.filledData.EDIT_SETTINGS?.orderUUID).toBe(order.id);
  expect(state().createAncillary.filledData.ANCILLARY_SERVICE).toEqual({
    service: 'Radon',
    otherService: '',
  });
});
