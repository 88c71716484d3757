import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { createOrderOffline } from '@/orders/offline/offlineOrder';
import { MUST_SYNC_FIRST, NO_CONNECTION } from '@/orders/outcome';
import { newOrderRequest } from '@/orders/requests/orderBody';
import { fetchInspectionPropertyImage } from '@/orders/requests/propertyPhoto';
import { files } from '@/platform/files';
import { setNetwork } from '@/platform/network/index.node';
import { type OrderDesk, openOrderDesk } from '../../../../tests/support/orderDesk';
import { deletePropertyPhoto, uploadPropertyPhoto, useInspectionDetailStore } from './propertyPhoto';

let desk: OrderDesk;
let order = { id: '', orderId: 0 };
const image = { url: '', name: 'house.png', type: 'image/png' };
beforeAll(async () => {
  desk = await openOrderDesk();
  [order] = await desk.orders();
  image.url = `${files.temporary}/house.png`;
  await files.writeBase64(image.url, Buffer.from('picture').toString('base64'));
});
afterAll(async () => {
  await files.remove(image.url);
  await desk.close();
});
beforeEach(async () => {
  await desk.open(order.id);
  useInspectionDetailStore.getState().updateReloadPropertyImage(false);
});

const upload = (to = order) => desk.store().dispatch(uploadPropertyPhoto(to, image));
const isAskedAnew = () => useInspectionDetailStore.getState().reloadPropertyImage;

it('a photo is stored, shown and deleted', async () => {
  await deletePropertyPhoto(order);
  expect(await fetchInspectionPropertyImage(order)).toBe('');
  expect(await upload()).toEqual({ success: true, message: 'The photo was stored' });
  expect(isAskedAnew()).toBe(true);
  const [sent] = await desk.sent();
  expect(sent?.body).toMatchObject({ orderId: order.id, extension: 'png', contentType: 'image/png' });
  const url = await fetchInspectionPropertyImage(order);
  expect(await (await fetch(url!)).text()).toBe('picture');
  await desk.fault('GET', '/order', { fault: 'no-answer' });
  expect(await fetchInspectionPropertyImage(order), 'a failure is not "no photo"').toBeUndefined();
  expect(await deletePropertyPhoto(order)).toEqual({ success: true, message: 'The photo was deleted' });
  expect(await fetchInspectionPropertyImage(order)).toBe('');
});

it.each([
  [
    'the office refuses',
    { fault: 'status', status: 200, body: { status: 'error', message: 'Too big' } },
    'Too big',
  ],
  ['the office fails', { fault: 'status', status: 500, body: 'Oh' }, 'Upload Failed'],
  ['nobody answers', { fault: 'no-answer' }, 'Upload Failed'],
])('when %s, the user learns it and the loader goes', async (_, fault, message) => {
  await desk.fault('POST', '/order-photo', fault);
  expect(await upload()).toMatchObject({ success: false, message });
  expect([isAskedAnew(), desk.store().getState().loader.isLoading]).toEqual([false, false]);
});

it('an order that the office can’t find has no photo, nor that of another order', async () => {
  await upload();
  const request = { ...newOrderRequest(), date: '2030-05-02 09:00:00', duration: 60 };
  const booked = (await createOrderOffline(request))!;
  expect(await fetchInspectionPropertyImage({ ...booked, orderId: order.orderId })).toBe('');
  expect(await upload(booked)).toEqual({ success: false, message: MUST_SYNC_FIRST });
  setNetwork(false);
  expect(await upload()).toEqual({ success: false, message: NO_CONNECTION });
});
