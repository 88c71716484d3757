import { expect, it } from 'vitest';
import type { OrderFilledData, RadonFilledData } from '@/orders/drafts/drafts';
import { defaultCreateOrderState, defaultCreateRadonState } from '@/store/orders/drafts/draftSlices';
import { summarySections } from './summarySections';

/** The lines of each box, by its title. */
const linesOf = (order: Partial<OrderFilledData>, radon: Partial<RadonFilledData> = {}) =>
  Object.fromEntries(
    summarySections({
      order: { ...defaultCreateOrderState, ...order },
      radon: { ...defaultCreateRadonState, ...radon },
      agents: [{ id: 'known', first: 'Ada', last: 'Gibbs', mobilePhone: '555' }],
      equipment: [{ id: 2, name: 'Monitor 2' }],
      dateFormat: 'M/D',
      timeFormat: 'H:mm',
    }).flatMap(({ boxes }) =>
      boxes.flatMap(({ columns }) => columns.map(({ title, lines }) => [title, lines])),
    ),
  );

const timeSlot = { startTime: '2031-03-04 09:00:00', endTime: '2031-03-04 12:00:00' };

it('the inspection ends after its duration, whatever the slot says', () => {
  const lines = linesOf({ BOOK_INSPECTION_TIME: { timeSlot }, BOOK_INSPECTION_DURATION: { duration: 90 } });
  expect(lines['Inspection Date/Time']).toEqual(['3/4, 9:00-10:30']);
});

it('an agent is shown as he will be sent, or from the list when the draft has only his id', () => {
  const lines = linesOf({
    AGENT_INFO: { buyer: { id: 'known' }, seller: { id: 'new', first: 'Bo', phone: '1' } },
  });
  expect(lines['Buyer’s Agent']).toEqual(['Ada Gibbs', undefined, '555']);
  expect(lines['Seller’s Agent']).toEqual(['Bo N/A', undefined, '1']);
});

it('pay at close has a section only as a service of its own', () => {
  const service = { id: 'pac', name: 'Pay at Close' };
  const selectedPackage = { name: 'All', 'package-services': [{ service }] };
  const PAC_COMPANY = { name: 'Keystone', phone: '555' };
  expect(linesOf({ PAC_COMPANY, PACKAGES_AND_SERVICES: { selectedPackage } })).not.toHaveProperty(
    'Closing Date',
  );
  expect(linesOf({ PAC_COMPANY, PACKAGES_AND_SERVICES: { selectedServices: [service] } })).toMatchObject({
    'Closing Date': [''],
    'TITLE COMPANY OR CLOSING ENTITY': ['Keystone', '555'],
  });
});

it('only a radon appointment names equipment and contact', () => {
  const radon = {
    RADON_DROP_OFF: { date: timeSlot.startTime, timeSlot },
    RADON_OTHER_INFO: { equipment: 2, pointOfContactType: 1 },
  };
  const titles = (type: string) =>
    Object.keys(linesOf({ TYPE_OF_APPOINTMENT: { type } }, radon)).filter((title) => /radon/i.test(title));
  expect(titles('1')).toEqual(['Radon Date/Time']);
  expect(titles('2')).toEqual(['Radon Date/Time', 'RADON - EQUIPMENT', 'RADON - POINT OF CONTACT']);
});
