import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { fetchLocalOrderControlByOrderId } from '@/database/tables/company/orderControlTable';
import { displayLoader } from '@/foundation/actions';
import { fetchInspectionDetailsOffline } from '@/orders/details/offlineOrderDetails';
import { orderEditRequest } from '@/orders/drafts/orderEditRequest';
import { editOrderOffline } from '@/orders/offline/offlineEdit';
import type { EditOrderRequestType } from '@/orders/requests/orderBody';
import { processEditOrder } from '@/orders/requests/orderWrites';
import { setNetwork } from '@/platform/network/index.node';
import { currentNotices, pressAlertButton } from '@/platform/notices';
import { type AppStore, createStore } from '@/store/createStore';
import { copyOffice } from '../../../../tests/support/phoneCopy';
import { signIn, startServices, type TestServices } from '../../../../tests/support/services';
import { editOrder } from './draftSlices';
import { storeEditOrderValueInStore } from './loadOrderDraft';

type Table = Parameters<TestServices['store']['list']>[0];

let services: TestServices;
let store: AppStore;
/** UUIDs: orders that are paid at the closing come first. */
let orders: string[];

beforeAll(async () => {
  services = await startServices({ now: '2026-05-14 10:00:00' });
  await signIn();
  const { insert, find } = services.store;
  // no screen shows the old pay at close
  const sid = find('service', 'harborview', { name: 'Pay At Close-old' })?.sid ?? 0;
  const feeId = find('fee', 'harborview', { name: 'Pay At Close Fee-old' })?.feeId ?? 0;
  for (const orderId of [1003, 1008]) {
    insert('order-service', 'harborview', { orderId, serviceId: sid });
    insert('order-fee', 'harborview', { orderId, feeId, value: 50 });
    // the office reckons the totals anew
    const path = `/mark-inspection-schedule?id=${orderId}`;
    await services.control('POST', '/act', { as: 'owner@example.com', method: 'GET', path });
  }
  await copyOffice();
  const paidAtClosing = new Set(services.store.list('pac', 'harborview').map(({ orderId }) => orderId));
  orders = services.store
    .list('order', 'harborview')
    .filter(({ isCancelled }) => !isCancelled)
    .sort((one, other) => Number(paidAtClosing.has(other.orderId)) - Number(paidAtClosing.has(one.orderId)))
    .map(({ id }) => String(id));
});
beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  store = createStore();
});
afterEach(() => setNetwork(true));
afterAll(() => services.close());

const load = (uuid = '') => store.dispatch(storeEditOrderValueInStore(uuid));
const draft = () => store.getState().editOrder.filledData;

/** What saving the loaded draft without a change would send. */
async function requestOf(uuid: string): Promise<EditOrderRequestType> {
  expect(await load(uuid)).toBe(true);
  return orderEditRequest(uuid, draft());
}

describe('saved without a change', () => {
  const SAVING = 'lastModifiedUTC createdDate createdById scheduledDate isInProgress source rwSync'.split(
    ' ',
  );

  function atOffice(id: string) {
    const order = { ...services.store.find('order', 'harborview', { id }) };
    for (const field of SAVING) delete order[field];
    const partsIn = (table: Table, ...fields: string[]) =>
      services.store
        .list(table, 'harborview', { orderId: order.orderId ?? 0 })
        .map((part) => fields.map((field) => part[field]).join())
        .sort();
    return {
      order,
      fees: partsIn('order-fee', 'feeId', 'value').filter((fee) => !fee.endsWith(',0')),
      services: partsIn('order-service', 'serviceId'),
      coupons: partsIn('order-coupon', 'couponId', 'feeId'),
      controls: partsIn('control-value', 'control', 'value'),
      pac: partsIn('pac', 'titleCompanyId'),
    };
  }

  it('an order stays at the office as it is', async () => {
    for (const uuid of orders.slice(0, 30)) {
      const before = atOffice(uuid);
      await processEditOrder(await requestOf(uuid));
      expect(atOffice(uuid), `order ${before.order.orderId}`).toEqual(before);
    }
  });

  it('an order stays on the phone as it is', async () => {
    setNetwork(false);
    const onPhone = async (uuid: string) => {
      const { orderFees, orderCoupons, ...detail } = (await fetchInspectionDetailsOffline(uuid))!;
      const controls = await fetchLocalOrderControlByOrderId(detail.orderId);
      return {
        ...{
          ...detail,
          scheduledDate: '',
          orderPackages: detail.orderPackages.map((one) => one.package?.id),
        },
        orderServicesWithId: detail.orderServicesWithId.map(({ id }) => id).sort(),
        orderServices: detail.orderServices.toSorted(),
        fees: orderFees.filter(({ price }) => price),
        coupons: orderCoupons.map(({ couponId, feeId }) => [couponId, feeId]),
        controls: controls.map(({ control, value }) => `${control} ${value}`).sort(),
      };
    };
    for (const uuid of orders.slice(0, 30)) {
      const before = await onPhone(uuid);
      expect(await editOrderOffline(await requestOf(uuid))).toBeTruthy();
      expect(await onPhone(uuid)).toEqual(before);
    }
    setNetwork(true);
    await copyOffice();
  });
});

it('holds nothing of the order edited before', async () => {
  const [before = ''] = orders;
  await processEditOrder({ ...(await requestOf(before)), occupied: 'Yes', gateCode: '0455' });
  await load(before);
  expect(draft()).toMatchObject({
    EDIT_SETTINGS: { isEdit: true, orderUUID: before },
    OCCUPIED: { id: '1', title: 'Yes' },
    PROPERTY_ACCESS: { gateCode: '0455' },
    PAC_COMPANY: { name: expect.any(String), state: { id: expect.any(String) } },
  });
  await load(orders.at(-1));
  expect([draft().OCCUPIED, draft().PAC_COMPANY]).toEqual([{}, {}]);
});

it.each([
  ['the order', '/orders/'],
  ['the coupons', '/coupon'],
  ['the access codes', '/fetch-multi-custom-widget-value'],
  ['how it is paid', '/order/'],
])('is empty when %s can’t be read, and says so', async (_, path) => {
  await services.control('POST', '/faults', { match: { path }, fault: 'status', status: 500 });
  store.dispatch(editOrder({ orderStep: 'OCCUPIED', data: { id: '1', title: 'Yes' } }));
  store.dispatch(displayLoader(true));
  expect(await load(orders[0])).toBe(false);
  expect(draft()).toEqual(createStore().getState().editOrder.filledData);
  expect(store.getState().loader.isLoading).toBe(false);
  const { alert } = currentNotices();
  expect(alert).toMatchObject({ title: 'Error', message: 'Something went wrong. Please try again.' });
  pressAlertButton(alert!.buttons[0]!);
  await services.control('DELETE', '/faults');
});

it('belongs to the order that was asked for last', async () => {
  store.dispatch(displayLoader(true));
  const [before, after] = [load(orders[0]), load(orders[1])];
  expect(await before).toBe(false);
  expect(await after).toBe(true);
  expect(draft().EDIT_SETTINGS?.orderUUID).toBe(orders[1]);
  expect(store.getState().loader.isLoading).toBe(false);
});

it('starts from the phone while the office has not got what was changed there', async () => {
  const [uuid = ''] = orders;
  setNetwork(false);
  const request = await requestOf(uuid);
  const title = { titleId: 'company', titleName: 'First Title' };
  await editOrderOffline({ ...request, ...title, closingDate: '2026-06-30 00:00:00', alarmCode: 'A12#' });
  setNetwork(true);
  await load(uuid);
  expect(draft()).toMatchObject({
    PROPERTY_ACCESS: { alarmCode: 'A12#' },
    PAC_COMPANY: { id: 'company', name: 'First Title' },
    PAC_CLOSING_DATE: { PACClosingDate: '2026-06-30 00:00:00' },
  });
});
