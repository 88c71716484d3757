/*
 * Times the booking of an order without a network, beside one inserted row, for a small and a
 * large company. Preparation syncs a phone and builds a draft from rows which that sync stored.
 * Each round then fills the store's draft step by step, switches the network off, books, and
 * switches it back. Every figure makes its own download.
 */
import { db } from '@/database/db';
import { setData } from '@/foundation/storage/keyValueStorage';
import { NEW_APP_INSTALLED_OR_ALREADY_INSTALLED } from '@/foundation/storage/storageKeys';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import { setNetwork } from '@/platform/network/index.node';
import { newUuid } from '@/platform/uuid';
import { createStore } from '@/store/createStore';
import { bookOrder } from '@/store/orders/drafts/bookOrder';
import { createOrder } from '@/store/orders/drafts/draftSlices';
import { onUserPrivileges } from '@/store/slices';
import { syncDatabase } from '@/sync/syncDatabase';
import { freshDatabase } from '../../tests/support/freshDatabase';
import { signIn, startServices } from '../../tests/support/services';
import { figure } from '../figure';

/**
 * Any row will do, so the first is taken. It is undefined when the table is empty, so this must
 * run after the sync.
 */
const first = async (table: string) => (await db.run(`SELECT id, name FROM ${table} LIMIT 1`)).rows[0];

/** A phone after its first sync, and a draft with a service, a code, a fee and a coupon. */
async function prepare(scenario: 'standard' | 'large') {
  console.info = () => undefined;
  await startServices({ scenario });
  await signIn();
  await freshDatabase();
  setData('loginSyncCompleted', 'start');
  setData(NEW_APP_INSTALLED_OR_ALREADY_INSTALLED, 'NEW');
  await syncDatabase.sync(() => undefined, { id: 'whoever has signed in' });
  const store = createStore();
  // The privilege is put into the new store before any booking is tried.
  store.dispatch(onUserPrivileges({ CREATE_INSPECTIONS: 1 }));
  const coupons = [{ ...(await first('Coupon')), applied: true }];
  const draft = {
    PROPERTY_ADDRESS: { address1: '120 Oak Street', city: 'Austin' },
    PROPERTY_ACCESS: { gateCode: '1234' },
    PACKAGES_AND_SERVICES: { selectedServices: [await first('Service')] },
    FEES: { orderFees: [{ ...(await first('Fee')), selectedAmount: 400, coupons }] },
  } as unknown as Partial<OrderFilledData>;
  return { store, draft };
}

/** Compare the times of the two scenarios: a booking must not grow with the company. */
const offlineBooking = (scenario: 'standard' | 'large') =>
  figure({
    name: `offline booking, ${scenario}`,
    prepare: () => prepare(scenario),
    times: 20,
    async work({ store, draft }) {
      // A new customer id in each round keeps the bookings from sharing one customer.
      const steps = { ...draft, CUSTOMER_INFO: { id: newUuid(), first: 'Nell', last: 'Ward' } };
      // The keys are the names of the draft's steps, and each is dispatched separately. All of
      // them must be in the store before the booking, which is given no data of its own.
      for (const [orderStep, data] of Object.entries(steps))
        store.dispatch(createOrder({ orderStep, data } as Parameters<typeof createOrder>[0]));
      setNetwork(false);
      const { success, message } = await store.dispatch(bookOrder());
      // Comes before the check, so a refused booking does not leave the network off for later
      // rounds.
      setNetwork(null);
      if (!success) throw new Error(message);
    },
    bare: () =>
      db.writeTransaction((tx) => tx.run('INSERT INTO TOrder (id, orderId) VALUES (?, -1)', [newUuid()])),
  });

export const standardBooking = offlineBooking('standard');
export const largeBooking = offlineBooking('large');
