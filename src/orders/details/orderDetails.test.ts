import { afterAll, beforeAll, describe, expect, it, vi } from 'vitest';
import { db } from '@/database/db';
import { smartInsertOrderFee } from '@/database/tables/orders/orderFeeTable';
import { eliminateUnusedFees } from '@/orders/fees/fees';
import {
  fetchAnyUserInspectionDetailsLive,
  fetchInspectionDetails,
  fetchPacDetail,
} from '@/orders/requests/orderDetailRequests';
import { setNetwork } from '@/platform/network/index.node';
import { copyOffice } from '../../../tests/support/phoneCopy';
import { signIn, startServices, type TestServices } from '../../../tests/support/services';
import type { InspectionDetail } from './inspectionDetail';
import { fetchInspectionDetailsOffline, offlineOrderDetails } from './offlineOrderDetails';
import { toInspectionDetail } from './toInspectionDetail';

let services: TestServices;
let orderIds: string[];
beforeAll(async () => {
  services = await startServices({ now: '2026-05-14 10:00:00' });
  await signIn();
  await copyOffice();
  orderIds = services.store.list('order', 'harborview').map(({ id }) => String(id));
});
afterAll(() => services.close());

/** The fields that must be the same from the office and from the phone. */
function shared(detail: InspectionDetail | undefined) {
  if (!detail) return undefined;
  const { orderFees, orderPackages, orderServicesWithId, notes, stateObj, ...rest } = detail;
  const names = [
    ...['date', 'scheduledDate', 'completedDate', 'duration', 'addressLine1', 'addressLine2', 'city'],
    ...['county', 'zip', 'latitude', 'longitude', 'state', 'stateAbbreviation', 'squareFeet', 'yearBuilt'],
    ...['salesPrice', 'orderTypeName', 'orderType', 'foundationType', 'client', 'clientUUID'],
    ...['clientDisplayName', 'buyersAgent', 'buyersAgentDisplayName', 'sellersAgent'],
    ...['sellerAgentDisplayName', 'isCancelled', 'isCompleted', 'hasSignature', 'orderCoupons'],
    ...['orderServices', 'isPacServiceSelected', 'pacFlag', 'grandTotal', 'hasTax', 'taxesTotal'],
    ...['feeTaxRate', 'orderTaxes', 'orderTaxesDetails'],
    ...Array.from({ length: 10 }, (_, i) => [`inspector${i + 1}id`, `inspector${i + 1}DisplayName`]).flat(),
  ];
  return {
    ...Object.fromEntries(names.map((name) => [name, rest[name as keyof typeof rest]])),
    state: [stateObj.id, stateObj.name],
    // the phone keeps free fees
    fees: eliminateUnusedFees(orderFees, detail.isCancelled),
    services: orderServicesWithId.map(({ id }) => id).sort(),
    packages: orderPackages.map((entry) => [
      entry.package?.id,
      entry.package?.name,
      entry.package?.['package-services'].map(({ service: { id, name } }) => [id, name]),
    ]),
    notes: notes.map(({ intId, text, date, userDisplayName }) => [intId, text, date, userDisplayName]),
  };
}

it('shows every order of the office alike, online and offline', async () => {
  const offline = await offlineOrderDetails(orderIds);
  expect(offline.map(({ id }) => id).sort()).toEqual([...orderIds].sort());
  for (const detail of offline)
    expect(shared(detail), `order ${detail.orderId}`).toEqual(
      shared(await fetchAnyUserInspectionDetailsLive(detail.id)),
    );
  // hundreds of answers take their time on a busy machine
}, 30_000);

describe('details from the phone', () => {
  it('are the same by number and by UUID, and nothing for an unknown order', async () => {
    const [uuid = ''] = orderIds;
    const detail = await fetchInspectionDetailsOffline(uuid);
    expect(detail?.id).toBe(uuid);
    expect(await fetchInspectionDetailsOffline(detail?.orderId ?? 0)).toEqual(detail);
    expect(await fetchInspectionDetailsOffline('nobody')).toBeUndefined();
    expect(await fetchInspectionDetailsOffline(0)).toBeUndefined();
  });

  it('ask the office only for a client whom the phone lacks', async () => {
    const known = (await offlineOrderDetails(orderIds)).find(({ client }) => client);
    await db.run('DELETE FROM Client WHERE id = ?', [known?.clientUUID ?? null]);
    await services.control('DELETE', '/requests');
    expect((await offlineOrderDetails([known?.id ?? '']))[0]).not.toHaveProperty('client.id');
    expect(await services.requests()).toEqual([]);
    expect(await fetchInspectionDetailsOffline(known?.id ?? '')).toEqual(known);
    expect(await services.requests()).toEqual([`PUT /client/${known?.clientUUID}`]);
  });

  it('tell paid and signed from the dates, and name a fee that is gone', async () => {
    const [uuid = ''] = orderIds;
    const { orderId } = (await fetchInspectionDetailsOffline(uuid)) as InspectionDetail;
    await smartInsertOrderFee([{ id: 990001, orderId, feeId: 990001, value: 12 }]);
    await db.run(
      "UPDATE TOrder SET paidDate = '2026-05-01 10:00:00', signedDate = '', paymentReceived = 0, state = NULL WHERE id = ?",
      [uuid],
    );
    const detail = await fetchInspectionDetailsOffline(uuid);
    expect(detail).toMatchObject({ isPaid: true, hasPayments: false, signed: false });
    expect(detail?.stateObj).toEqual({ id: '', name: '', abbreviation: '', intId: '' });
    expect(detail?.state).toBeUndefined();
    expect(detail?.orderFees.at(-1)).toEqual({ price: 0, name: '', id: '', feeId: 0 });
  });
});

describe('details from the office', () => {
  const state = { id: 's', name: 'Texas', abbreviation: 'TX' };
  const fee = (name: string, originalValue: number) => ({
    originalValue,
    fees: { id: name, name, feeId: 1 },
  });
  const service = (name: string) => ({ service: { id: name, name } });
  const order = {
    id: 'o',
    orderId: 7,
    state,
    orderFees: [fee('Base', 0), fee('Pay At Close Fee', 0), fee('Pay At Close Fee-old', 25)],
    // the office has deleted one
    orderServices: [{ service: null }, ...['Radon', 'Sewer Scope', 'Pay at Close'].map(service)],
    grandTotal: '125.50',
    hasPayments: 1,
  };

  it('list what counts', () => {
    const active = toInspectionDetail(order, 'harborview');
    expect(active?.orderFees.map(({ name }) => name)).toEqual(['Pay At Close Fee']);
    expect(active).toMatchObject({
      orderServices: ['Pay at Close', 'Radon', 'Sewer Scope'],
      isPacServiceSelected: true,
      grandTotal: 125.5,
      hasPayments: false,
    });
    const cancelled = toInspectionDetail({ ...order, isCancelled: true }, 'harborview');
    expect(cancelled?.orderFees.map(({ name }) => name)).toEqual(['Base', 'Pay At Close Fee']);
  });

  it('are none for half an order, an unknown one, or without a connection', async () => {
    expect(toInspectionDetail({ ...order, state: null }, 'harborview')).toBeUndefined();
    expect(await fetchInspectionDetails('00000000-0000-4000-8000-000000000000')).toBeUndefined();
    vi.spyOn(console, 'error').mockImplementation(() => {});
    setNetwork(false);
    expect(await fetchInspectionDetails(orderIds[0] ?? '')).toBeUndefined();
    setNetwork(true);
  });

  it('hold how the order is paid at closing', async () => {
    const all = await Promise.all(orderIds.slice(0, 30).map((id) => fetchPacDetail(id)));
    expect(all.find((detail) => detail && !Array.isArray(detail.pac))).toMatchObject({
      closingDate: expect.stringMatching(/^2026-/),
      pac: { isSigned: expect.any(Boolean), titleCompany: { name: expect.any(String) } },
    });
    expect(all.find((detail) => Array.isArray(detail?.pac))?.pac).toEqual([]);
  });
});
