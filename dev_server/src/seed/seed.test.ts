/*
 * Seeds an in-process store at chosen moments and checks the resulting records against rules
 * instead of a saved copy. Each moment gets one store, which its tests share and only read.
 * Expected event times, totals and payment states are worked out again from the stored orders,
 * fees and payments, with the helpers that the program itself exports. The special orders are
 * found by the beginning of the title that is stored with them, so a change to those titles can
 * break tests here.
 */
import { describe, expect, it } from 'vitest';
import type { Record_, Store } from '../contract.ts';
import { entities } from '../entities.ts';
import { orderTotals, paidState } from '../office/totals.ts';
import { openStore } from '../store.ts';
import { seed } from './index.ts';
import { addMinutes, dayOf } from './moments.ts';
import { specialOrderKey } from './specialOrders.ts';

const company = 'harborview';

/**
 * The time is passed in and not read from the clock, so the results do not depend on the day the
 * tests run.
 */
const seeded = (now: string): Store => {
  const store = openStore();
  seed(store, 'standard', now);
  return store;
};

/**
 * Walks every company and every entity, so that a difference in any table shows. The order of the
 * records counts too, since the result is compared as text.
 */
const contentOf = (store: Store) =>
  store.companies().map((key) => Object.keys(entities).map((name) => [key, name, store.list(name, key)]));

/**
 * Map keys are compared without conversion: a group under the number 1001 is not found with the
 * string '1001'. Records that lack the field are grouped under undefined.
 */
const by = (records: Record_[], field: string) => Map.groupBy(records, (record) => record[field]);

// The same store is seeded three times, with a stray note and another scenario in between, so
// leftovers or numbers that go on counting would show. The last time lies 47 minutes after the
// first but in the same hour, so minutes and seconds must have no effect. Comparing to a boolean
// keeps a failure from printing the whole content.
it('gives the same records for the same scenario and hour, whatever was there before', () => {
  const store = seeded('2026-05-14 10:00:00');
  const first = JSON.stringify(contentOf(store));
  store.insert('order-note', company, { orderId: 1001, text: 'Left behind' });
  seed(store, 'empty', '2025-01-01 08:00:00');
  seed(store, 'standard', '2026-05-14 10:47:13');
  expect(JSON.stringify(contentOf(store)) === first).toBe(true);
});

// A Thursday, a Sunday just after midnight, a Saturday evening, the last day of a leap February.
const moments = ['2026-05-14 10:00:00', '2026-05-17 00:10:00', '2026-12-26 23:40:00', '2028-02-29 08:05:00'];

// This body runs while the tests are collected, once for each moment, so an error in seeding shows
// up before any test starts.
describe.each(moments)('orders seeded at %s', (now) => {
  const store = seeded(now);
  const orders = store.list('order', company);
  const events = store.list('event', company);

  it('have one event exactly while they are scheduled and not cancelled, where the order says', () => {
    // Only events with an order and without a title count as inspections. The sewer scope also has
    // an order, but its title keeps it out.
    const inspections = by(
      events.filter(({ orderId, title }) => orderId && !title),
      'orderId',
    );
    for (const order of orders) {
      const { date, duration, inspector1 } = order;
      const expected = {
        startDate: date,
        endDate: addMinutes(String(date), Number(duration)),
        ownerId: inspector1,
      };
      const found = inspections.get(order.orderId ?? null) ?? [];
      // The comparison covers the whole list, so a second event for an order fails, and so does a
      // leftover event of a cancelled or unscheduled one.
      expect(found).toEqual(
        order.scheduledDate && !order.isCancelled ? [expect.objectContaining(expected)] : [],
      );
    }
  });

  it('have totals and payments that follow from their fees, coupons and taxes', () => {
    // The order of these names must match the destructuring of fees, coupons and payments in the
    // loop.
    const lists = ['order-fee', 'order-coupon', 'order-payment'].map((name) =>
      by(store.list(name, company), 'orderId'),
    );
    const taxLines = store.list('tax-line', company);
    for (const order of orders) {
      const [fees = [], coupons = [], payments = []] = lists.map(
        (list) => list.get(order.orderId ?? null) ?? [],
      );
      const totals = orderTotals({ fees, coupons, taxLines, state: order.state ?? null });
      // The two defaults stand for an unpaid order and hold wherever paidState gives no value of
      // its own, because it is spread last.
      expect(order).toMatchObject({
        ...totals,
        paymentReceived: false,
        paidDate: null,
        ...paidState(payments, totals.grandTotal),
      });
    }
  });

  it('show each special case', () => {
    const titles = store.list('order-meta', company, { key: specialOrderKey });
    // The first title with this beginning wins, so the beginning must be long enough to tell
    // similar ones apart, such as 'Next week: pay at close, not' and 'Next week: pay at close,
    // signed'. A missing order throws with the beginning in the message, which is clearer than a
    // failed comparison later.
    const special = (beginning: string) => {
      const found = titles.find(({ value }) => String(value).startsWith(beginning));
      const order = orders.find(({ orderId }) => orderId === found?.orderId);
      if (!order) throw new Error(`No order for "${beginning}"`);
      const orderId = order.orderId ?? null;
      const of = (name: string) => store.list(name, company, { orderId });
      return { order, of, ends: addMinutes(String(order.date), Number(order.duration)) };
    };
    // Gives the type, the orderId and whether there is a title. Radon events point to their order
    // through radonOrderId and are expected to have 0 as orderId, so they are not counted as
    // inspections above.
    const radonTypes = (beginning: string) =>
      events
        .filter(({ radonOrderId }) => radonOrderId === special(beginning).order.orderId)
        .map(({ radonAppointmentTypeId, orderId, title }) => [
          radonAppointmentTypeId,
          orderId,
          Boolean(title),
        ]);

    const running = special('Today, running');
    // Times are compared as strings, which works because year, month, day and time stand in this
    // order with fixed widths. At 23:40 the running order starts at 22:00, so it has to last more
    // than 100 minutes.
    expect(String(running.order.date) <= now && now < running.ends).toBe(true);
    const later = special('Today, later');
    expect(String(later.order.date) > now && dayOf(String(later.order.date)) === dayOf(now)).toBe(true);
    expect(later.order).toMatchObject({ hasSignature: true, paymentReceived: true });

    const tomorrow = special('Tomorrow');
    expect(tomorrow.order).toMatchObject({ inspector2: expect.any(Number), hasTax: true });
    expect([tomorrow.of('order-coupon').length, tomorrow.of('order-package').length]).toEqual([2, 1]);
    expect(tomorrow.of('order-service').length).toBeGreaterThan(2);
    expect(tomorrow.order.couponTotal).toBeGreaterThan(25);

    expect(special('This week: unscheduled').order).toMatchObject({
      scheduledDate: null,
      isInProgress: true,
      grandTotal: 0,
    });
    expect(special('This week: cancelled').order).toMatchObject({
      isCancelled: true,
      cancelledDate: expect.any(String),
    });
    expect(special('Yesterday: completed').order.completedDate).toBeTruthy();
    expect(special('Yesterday: completed').of('order-file')).toHaveLength(3);
    expect(special('Yesterday: not completed').order.completedDate).toBeNull();

    const pac = (beginning: string) => special(beginning).of('pac');
    expect(pac('Next week: pay at close, not')).toMatchObject([{ isSigned: false, titleCompanyId: 1 }]);
    expect(pac('Next week: pay at close, signed')).toMatchObject([{ isSigned: true, titleCompanyId: 2 }]);
    expect(special('Next week: pay at close, signed').order).toMatchObject({ pacFlag: true });

    expect(radonTypes('This week: radon monitor before')).toEqual([
      [1, 0, true],
      [2, 0, true],
    ]);
    expect(radonTypes('This week: radon monitor at')).toEqual([
      [3, 0, true],
      [4, 0, true],
    ]);
    const scope = special('This week: sewer');
    expect(scope.of('event')).toContainEqual(
      expect.objectContaining({ title: 'Sewer Scope', radonOrderId: null, ownerId: scope.order.inspector1 }),
    );
    expect(special('Gate codes').of('control-value')).toHaveLength(6);
  });

  it('name some people an exact number of times', () => {
    // Turns the groups into a list of how many orders each person has; orders without such a
    // person are dropped.
    const uses = (field: string) => [...by(orders, field)].flatMap(([id, list]) => (id ? [list.length] : []));
    expect(uses('client')).toContain(12);
    expect(uses('buyersAgent')).toEqual(expect.arrayContaining([12, 5]));
    expect(uses('client').length).toBeLessThan(store.list('client', company).length);
    const inactive = store.list('client', company, { isActive: false }).map(({ id }) => id);
    // The two are the special orders for the client who moved away and the one who closed the
    // account. Another order for an inactive client would break this.
    expect(orders.filter(({ client }) => inactive.includes(client ?? null))).toHaveLength(2);
  });
});

it('leaves the small company and the empty scenario without people and orders', () => {
  const store = seeded('2026-05-14 10:00:00');
  expect(store.list('order', 'smallco')).toEqual([]);
  seed(store, 'empty', '2026-05-14 10:00:00');
  expect([store.list('order', company), store.list('client', company), store.list('event', company)]).toEqual(
    [[], [], []],
  );
  // The empty scenario still has its staff.
  expect(store.list('user', company)).toHaveLength(6);
});
