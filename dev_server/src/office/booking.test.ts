import { expect, test } from 'vitest';
import { openOffice } from './testOffice.ts';

test('free times lie ahead, within the working day and between the events', async () => {
  const { send, user } = openOffice('2026-05-14 13:10:00');
  const meeting = { ownerId: user.intId ?? null, title: 'Meeting', isRecurring: 0 };
  await send('POST', '/event', {
    ...meeting,
    startDate: '2026-05-15 10:00:00',
    endDate: '2026-05-15 14:00:00',
  });
  const slots = await send(
    'GET',
    `/availableSlots?startDate=2026-05-13&endDate=2026-05-15&duration=120&uid=${String(user.id)}&top=500`,
  );
  const starts = slots.map((day: { date: string; timeSlots: { startTime: string }[] }) => [
    day.date,
    ...day.timeSlots.map(({ startTime }) => startTime),
  ]);
  expect(starts).toEqual([
    ['05/14/2026', '01:30 PM', '02:00 PM', '02:30 PM', '03:00 PM'],
    ['05/15/2026', '08:00 AM', '02:00 PM', '02:30 PM', '03:00 PM'],
  ]);
  expect(slots[0].timeSlots[0]).toEqual({ startTime: '01:30 PM', endTime: '03:30 PM' });
});

test('prices hold every amount, and pay at close appears with its service', async () => {
  const { send, one, user } = openOffice();
  const type = one('order-type', { name: 'Commercial Inspection', office: user.office ?? null });
  const chosen = `orderTypeId=${String(type.id)}&packageId=${String(one('package', { name: 'Essential' }).id)}`;
  const rows = async (services: string[]) => {
    const ids = services.map((name) => `&servicesIds[]=${String(one('service', { name }).id)}`);
    const { data } = await send('GET', `/fee-summary-v2?${chosen}${ids.join('')}`);
    return (name: string) => data.find((row: { name: string }) => row.name === name);
  };
  const without = await rows(['Sewer Scope', 'Radon']);
  expect(without('Pay At Close Fee')).toBeUndefined();
  expect(without('Inspection Fee')).toMatchObject({
    calculatedAmount: 800,
    packageAmount: 390,
    serviceAmount: 0,
    defaultAmount: 400,
  });
  expect(without('Sewer Scope Fee')).toMatchObject({
    selectedAmount: 0,
    calculatedAmount: 0,
    packageAmount: 0,
    serviceAmount: 175,
  });
  expect((await rows(['Pay at Close']))('Pay At Close Fee')).toMatchObject({
    serviceAmount: 0,
    defaultAmount: 50,
  });

  const { data } = await send(
    'GET',
    `/inspection-duration-options?orderTypeId=${String(type.id)}&serviceIds[]=a`,
  );
  expect(data).toEqual({ calculated: 270, orderSetting: 0, default: 180 });
});

test('an address is tidied, kept or refused', async () => {
  const { send } = openOffice();
  const verify = (terms: string) => send('GET', `/verify-address?${terms}`);
  expect(await verify('address1=120 oak street&address2=&city=&state=&zip=')).toMatchObject({
    status: 'success',
    data: { address: '120 Oak Street', city: 'Austin', state: 'Texas', zip: '78701' },
  });
  expect(await verify('address1=9 New Road&city=Waco&state=texas&zip=76701')).toMatchObject({
    data: { address: '9 New Road', city: 'Waco', state: 'Texas', zip: '76701' },
  });
  expect(await verify('address1=1 Unknown Street&city=Austin&state=Texas')).toMatchObject({
    status: 'error',
  });
});
