/*
 * Exercises the order endpoints through requests against an office that is opened anew for each
 * test, then looks into its store to see what followed. One full request serves as the starting
 * point, and the tests send it as it is or vary it. They cover the life of an order from booking
 * to deletion, refusals that must leave nothing stored, what a partial change clears or keeps, and
 * the pay at close record that depends on a service.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import type { Record_ } from '../contract.ts';
import { company, type Office, openOffice } from './testOffice.ts';

/**
 * The request brings the ids of the order and the client itself, so the tests can find both
 * records again.
 */
const orderUUID = '5b0f3c1e-2f60-4f0a-9d7f-0d6a3c6f1b11';
const clientId = '0d0a2f4e-7a55-4a53-8a43-9b2f6f1c2d22';

let office: Office;
let request: Record_;
/**
 * Ids are looked up by name or e-mail in the opened office, so the tests do not depend on their
 * values.
 */
const id = (entity: string, where: Record_) => office.one(entity, where).id ?? null;
/**
 * Reads the store at each call. A result kept in a variable shows the state before later requests.
 */
const order = () => office.one('order', { id: orderUUID });
/**
 * Parts hang on the order's number, not on the id from the request, so the order is read first. It
 * therefore has to exist.
 */
const list = (entity: string) => office.store.list(entity, company, { orderId: order().orderId ?? null });
const events = () => office.store.list('event', company);
const put = (body: Record_) => office.send('PUT', `/order/${orderUUID}`, { orderUUID, ...body });

beforeEach(async () => {
  // The request mixes forms on purpose: numbers as text, 0 for false, 'Yes' for true, a service
  // named twice, and a fee that has a name but no id.
  office = openOffice();
  request = {
    orderUUID,
    orderTypeId: id('order-type', { name: 'Residential Inspection', office: office.user.office ?? null }),
    squareFeet: 2150,
    yearBuilt: '1998',
    salesPrice: 350000,
    date: '2026-05-20 09:00:00',
    duration: '180',
    scheduledDate: '2026-05-14 10:00:00',
    isInProgress: 0,
    addressLine1: '120 Oak Street',
    city: 'Austin',
    zip: '78701',
    state: id('state', { abbreviation: 'TX' }),
    inspector1Id: id('user', { email: 'anna@example.com' }),
    foundationTypeId: id('foundation-type', { name: 'Slab' }),
    packageId: id('package', { name: 'Essential' }),
    servicesId: ['Radon', 'Termite', 'Radon'].map((name) => id('service', { name })),
    fees: [
      { id: id('fee', { name: 'Inspection Fee' }), name: 'Inspection Fee', price: 400 },
      { id: '', name: 'Radon Fee', price: '150' },
    ],
    coupons: [
      { cid: id('coupon', { name: 'Season offer' }), cdfid: id('fee', { name: 'Inspection Fee' }) },
      { cid: id('coupon', { name: 'Welcome' }), cdfid: id('fee', { name: 'Radon Fee' }) },
    ],
    client: {
      id: clientId,
      firstName: 'Mia',
      lastName: 'Stone',
      phone: '512-555-0199',
      email: 'mia@example.com',
      sendSMS: 'Yes',
    },
    buyersAgent: { first: 'Leo', last: 'Park', mobilePhone: '512-555-0198', sendSMS: false },
    gateCode: 4711,
    occupied: 'Yes',
    closingDate: '2026-06-30 00:00:00',
  };
});

// One order passes through all its states in a row, so each step relies on the one before it.
test('an order leaves the events, totals and e-mails that its life asks for', async () => {
  // Events name their owner by `intId`, while a request names an inspector by `id`. For the second
  // inspector both are needed, so the whole record is kept.
  const anna = office.one('user', { email: 'anna@example.com' }).intId;
  const ben = office.one('user', { email: 'ben@example.com' });
  const answer = await office.send('POST', '/orders', request);
  expect(answer).toMatchObject({
    id: orderUUID,
    date: '2026-05-20 09:00:00',
    duration: 180,
    inspector1Id: anna,
  });
  expect(answer).not.toHaveProperty('errors');
  // Fees are 400 + 150 = 550 and coupons 40 + 25 = 65, which leaves 485. With taxes of 40.01 the
  // total is 525.01.
  expect(order()).toMatchObject({
    client: clientId,
    feeTotal: 550,
    couponTotal: 65,
    orderFeeTotalNoTaxWithDiscounts: 485,
    taxesTotal: 40.01,
    grandTotal: 525.01,
    hasTax: true,
    isInProgress: false,
  });
  // Kept to tell later whether an event was moved or created anew.
  const [booked] = events();
  expect(events()).toHaveLength(1);
  // 180 minutes from 09:00 end at 12:00.
  expect(booked).toMatchObject({
    ownerId: anna,
    startDate: '2026-05-20 09:00:00',
    endDate: '2026-05-20 12:00:00',
    title: '',
    orderId: order().orderId,
    radonOrderId: null,
  });
  const mails = () =>
    list('email-event').map(({ name, sent, onHold, sendDateTime }) => [name, sent, onHold, sendDateTime]);
  // The first e-mail went out at the office's present time, 2026-05-14 10:00. The agreement
  // reminder follows a day later, the inspection reminder is due one day before the appointment,
  // and the report has no date yet.
  expect(mails()).toEqual([
    ['Inspection Scheduled', true, false, '2026-05-14 10:00:00'],
    ['Agreement Reminder', false, false, '2026-05-15 10:00:00'],
    ['Inspection Reminder', false, false, '2026-05-19 09:00:00'],
    ['Report Ready', false, false, null],
  ]);

  await put({ date: '2026-05-21 13:30:00', duration: 90, inspector1Id: ben.id ?? null });
  // Spreading the old event checks that its id and all other fields are unchanged: the event was
  // moved. 90 minutes from 13:30 end at 15:00.
  expect(events()).toEqual([
    { ...booked, ownerId: ben.intId, startDate: '2026-05-21 13:30:00', endDate: '2026-05-21 15:00:00' },
  ]);
  // The reminder keeps its distance of one day from the new appointment.
  expect(mails()[2]).toEqual(['Inspection Reminder', false, false, '2026-05-20 13:30:00']);

  await put({ scheduledDate: '' });
  expect(events()).toEqual([]);
  expect(order()).toMatchObject({ scheduledDate: null, isInProgress: true });
  // Three of the four are on hold, because the one already sent is left alone.
  expect(mails().filter(([, , onHold]) => onHold)).toHaveLength(3);

  expect(await office.send('GET', `/mark-inspection-schedule?id=${orderUUID}`)).toMatchObject({
    status: 'success',
  });
  expect(events()).toHaveLength(1);
  // Clearing the schedule removed the old event, so scheduling again creates a new one, and
  // neither its id nor its number is used again.
  expect(events()[0]?.id).not.toBe(booked?.id);
  expect(events()[0]?.intId).not.toBe(booked?.intId);

  // Cancelling removes the event even though the order keeps its scheduled date.
  await put({ isCancelled: 1, cancelledDate: '2026-05-14 11:00:00', canceledBy: null });
  expect(events()).toEqual([]);
  expect(order()).toMatchObject({ isCancelled: true, cancelledDate: '2026-05-14 11:00:00' });

  await put({ isCancelled: 0 });
  expect(events()).toHaveLength(1);
  expect(order()).toMatchObject({ isCancelled: false, cancelledDate: null });
  // The order went off and on schedule twice, but the queue is filled only while it is empty, so
  // no e-mail appears a second time.
  expect(mails()).toHaveLength(4);

  const { orderId } = order();
  await office.send(
    'GET',
    `/create-ancillary-service?userId=11&startDate=05/20/2026&startTime=540&appointmentType=Sewer Scope&orderId=${String(orderId)}`,
  );
  await office.send('POST', '/radon', {
    orderId: orderId ?? null,
    radonAppointmentTypeId: 1,
    startDate: '2026-05-18 09:00:00',
    endDate: '2026-05-18 09:30:00',
  });
  // The inspection, the ancillary appointment and the radon appointment.
  expect(events()).toHaveLength(3);
  // Deleting an order that is already deleted gives a message as well, not an exception.
  for (const _ of ['first', 'again']) {
    expect(await office.send('DELETE', `/order/${orderUUID}`)).toEqual({
      message: expect.stringMatching(/./),
    });
  }
  // All three events go with the order. Afterwards reading it gives an empty list, and changing it
  // is refused.
  expect(events()).toEqual([]);
  expect(await office.send('GET', `/order/${orderUUID}`)).toEqual([]);
  expect(await put({ duration: 60 })).toEqual({ message: 'Order not found' });
});

test('the same order is stored once, and a refused one leaves nothing behind', async () => {
  // A well-formed id that belongs to a client and so names no order type.
  const unknown = { ...request, orderTypeId: clientId };
  expect(await office.send('POST', '/order', unknown)).toHaveProperty('errors');
  // Here the order type is valid, but the fee is unknown and has a price, which `setFees` refuses.
  const loose = { ...request, fees: [{ id: '', name: 'Nobody knows this', price: 10 }] };
  expect(await office.send('POST', '/order', loose)).toHaveProperty('errors');
  // The client is checked too, because a refusal must undo every record of the request and not
  // just the order.
  expect(office.store.list('order', company)).toEqual([]);
  expect(office.store.list('client', company)).toEqual([]);

  await office.send('POST', '/order', request);
  const refusal = { message: 'Failed to store record.', errors: ['Order exist'] };
  expect(await office.send('POST', '/order', request)).toEqual(refusal);
  // The refused repetition must not have added a second inspection event.
  expect(events()).toHaveLength(1);
  await office.send('DELETE', `/order/${orderUUID}`);
  // The id of a deleted order stays taken.
  expect(await office.send('POST', '/order', request)).toEqual(refusal);
});

describe('a change of an order', () => {
  /** What an order shows of its parts: names and values instead of identities. */
  const parts = () => ({
    fees: list('order-fee').map(({ value }) => value),
    coupons: list('order-coupon').map(({ value }) => value),
    services: list('order-service').length,
    packages: list('order-package').length,
    controls: Object.fromEntries(list('control-value').map(({ control, value }) => [control, value])),
  });

  test('that names nothing clears only what absence clears', async () => {
    await office.send('POST', '/order', request);
    const [before, partsBefore] = [order(), parts()];
    // Radon was named twice but counts once, which makes two services. The gate code was sent as a
    // number and is stored as text.
    expect(partsBefore).toEqual({
      fees: [400, 150],
      coupons: [40, 25],
      services: 2,
      packages: 1,
      controls: { 'Gate Code': '4711', Occupied: 'Yes' },
    });
    await put({});
    // An empty change clears the foundation type, the buyer's agent, the services and the package.
    // Fees, coupons, controls, the client and the dates stay as they were.
    expect(order()).toEqual({ ...before, foundationTypeId: null, buyersAgent: null });
    expect(parts()).toEqual({ ...partsBefore, services: 0, packages: 0 });
  });

  // Each pair holds the changed fields and what the order must show afterwards. Some effects reach
  // further than the field sent: `isInProgress` 1 clears the scheduled date, and an empty fee list
  // takes the coupons along. A client without an id keeps the present one, and the creation date
  // and source cannot be changed this way.
  const cases: [body: Record_, order: Record_][] = [
    [
      { squareFeet: null, yearBuilt: '', salesPrice: null },
      { squareFeet: '0', yearBuilt: '', salesPrice: 0 },
    ],
    [{ isInProgress: 1 }, { scheduledDate: null, isInProgress: true }],
    [{ isInProgress: 0 }, { scheduledDate: '2026-05-14 10:00:00', isInProgress: false }],
    [{ foundationTypeId: '0' }, { foundationTypeId: null }],
    [{ fees: [] }, { feeTotal: 0, couponTotal: 0, grandTotal: 0 }],
    [{ coupons: [] }, { couponTotal: 0, orderFeeTotalNoTaxWithDiscounts: 550 }],
    [{ client: {} }, { client: clientId }],
    [{ client: { id: '', first: '', sendSMS: false } }, { client: clientId }],
    [{ closingDate: '' }, { closingDate: null }],
    [
      { createdDate: '2020-01-01 00:00:00', source: 'android', rwSync: 1 },
      { createdDate: '2026-05-14 10:00:00', source: '' },
    ],
  ];
  test.each(cases)('with %j gives %j', async (body, expected) => {
    await office.send('POST', '/order', request);
    expect(await put(body)).not.toHaveProperty('errors');
    // Compares only the fields that the case names.
    expect(order()).toMatchObject(expected);
  });

  test('keeps the identities of what stays, and takes over what it says about people', async () => {
    await office.send('POST', '/order', request);
    const [inspection, radon] = list('order-fee');
    await put({
      fees: [{ id: id('fee', { name: 'Inspection Fee' }), price: 500 }],
      client: { id: clientId, first: 'Mia', last: 'Stone', email: '', mobilePhone: '512-555-0111' },
    });
    // The fee keeps its id and takes the new price, and the radon fee is gone because the request
    // no longer lists it.
    expect(list('order-fee')).toEqual([{ ...inspection, value: 500 }]);
    expect(radon).toBeDefined();
    // The coupon follows its fee without being sent again: 40 on 400 becomes 50 on 500. The other
    // one left together with the radon fee.
    expect(list('order-coupon').map(({ value }) => value)).toEqual([50]);
    // The empty e-mail does not erase the stored one, and consent to text messages stays although
    // the request does not mention it.
    expect(office.one('client', { id: clientId })).toMatchObject({
      display: 'Mia Stone',
      email: 'mia@example.com',
      mobilePhone: '512-555-0111',
      sendSMS: true,
    });
  });
});

test('pay at close comes and goes with its service, but a signed one stays', async () => {
  // An empty `titleId` with a name asks for a title company that is not known by id.
  const payAtClose = {
    servicesId: [id('service', { name: 'Pay at Close' })],
    titleId: '',
    titleName: 'New Deeds',
    titleStateId: 44,
  };
  await office.send('POST', '/order', { ...request, ...payAtClose });
  // Counted after the first request. The change below repeats the name with a phone number, which
  // must complete the same company instead of adding another.
  const companies = office.store.list('title-company', company).length;
  await put({ ...payAtClose, titlePhone: '512-555-0177' });
  const detail = `/order/${orderUUID}?$select=id,closingDate,pacFlag&$expand=pac($expand=titleCompany;$select=*,isSigned,statusText)`;
  expect(await office.send('GET', detail)).toMatchObject({
    pacFlag: true,
    pac: [
      {
        isSigned: false,
        statusText: 'Awaiting signature',
        titleCompany: { name: 'New Deeds', phoneNumber: '512-555-0177' },
      },
    ],
  });
  expect(office.store.list('title-company', company)).toHaveLength(companies);

  await put({ servicesId: [] });
  // Without the service the unsigned record disappears and the flag goes back to false.
  expect(await office.send('GET', detail)).toMatchObject({ pacFlag: false, pac: [] });
  await put(payAtClose);
  // Signed directly in the store, to set up the state in which removing the service must leave the
  // record in place.
  office.store.update('pac', company, Number(list('pac')[0]?.id), { isSigned: true });
  await put({ servicesId: [] });
  expect(list('pac')).toHaveLength(1);
});
