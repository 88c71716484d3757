import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { OfficeRequestError } from '@/foundation/office/apiClient';
import { signIn, startServices, type TestServices } from '../../../tests/support/services';
import { sendChange } from './sendChange';

let services: TestServices;
let there = '';
beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}));
beforeAll(async () => {
  services = await startServices({ now: '2026-05-14 10:00:00' });
  await signIn();
  there = String(services.store.find('order', 'harborview', { orderId: 1003 })?.id);
});
afterAll(() => services.close());

const GONE = '9d0f2b1e-7a53-4c0e-8a41-3f5f6f1c2d3e';
const notFound = () => Promise.reject(new OfficeRequestError('test', '/order', 404, { message: 'no Route' }));

it.each([
  ['edit', { id: 'o' }, 'stored', 'stored'],
  ['edit', { error: 'No such order' }, 'refused', 'refused'],
  ['edit', { message: 'Welcome' }, 'there', 'gone'],
  ['editSeries', { status: 'success' }, 'stored', 'stored'],
  ['delete', { message: 'The order was deleted' }, 'there', 'gone'],
  ['delete', { error: 'No such order' }, 'there', 'gone'],
  ['delete', notFound, 'there', 'gone'],
  ['create', notFound, 'there', 'gone'],
] as const)('%s, answered with %j', async (kind, answer, ofListed, ofDeleted) => {
  const send = async () => (typeof answer === 'function' ? answer() : answer);
  expect((await sendChange(kind, 'orders', there, send)).is).toBe(ofListed);
  expect((await sendChange(kind, 'orders', GONE, send)).is).toBe(ofDeleted);
});

it('passes on every other failure', async () => {
  const send = () => Promise.reject(new OfficeRequestError('test', '/order', 403));
  await expect(sendChange('delete', 'orders', GONE, send)).rejects.toMatchObject({ status: 403 });
});
