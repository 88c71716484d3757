import { afterEach, beforeEach, expect, it } from 'vitest';
import { dayjs } from '@/foundation/format/dates';
import { setData } from '@/foundation/storage/keyValueStorage';
import { USER_ID } from '@/foundation/storage/storageKeys';
import { type CreateOrderRequestType, newOrderEdit, newOrderRequest } from '@/orders/requests/orderBody';
import { keyValue } from '@/platform/keyValue';
import type { OrderSteps } from './drafts';
import { extractedData } from './extractedData';

beforeEach(() => setData(USER_ID, 'me'));
afterEach(() => keyValue.clear());

const untouched: OrderSteps = {
  TYPE_OF_INSPECTION: {},
  PROPERTY_INFO: {},
  TYPE_OF_APPOINTMENT: {},
  BOOK_INSPECTION_TIME: {},
  BOOK_INSPECTION_DURATION: {},
  PROPERTY_ADDRESS: {},
  PROPERTY_ACCESS: {},
  PACKAGES_AND_SERVICES: {},
  PAC_COMPANY: {},
  PAC_CLOSING_DATE: {},
  CUSTOMER_INFO: {},
  AGENT_INFO: {},
  FOUNDATION_TYPE: {},
  UTILITIES_ON: {},
  CLIENT_PRESENT: {},
  OCCUPIED: {},
  INSPECTION_INSPECTOR: {},
  FEES: {},
};

type Fees = Parameters<typeof extractedData>[2];

async function filled(
  steps: Partial<OrderSteps>,
  { request = newOrderRequest(), fees = [] as Fees, scheduled = true } = {},
): Promise<CreateOrderRequestType> {
  await extractedData(request, { ...untouched, ...steps }, fees, scheduled);
  return JSON.parse(JSON.stringify(request));
}

it('asks for an order with nothing chosen', async () => {
  const request = await filled({});
  const now = request.createdDate;
  expect(Math.abs(dayjs(now).diff(dayjs(), 'second'))).toBeLessThan(3);
  expect(request).toEqual({
    rwSync: 0,
    squareFeet: 0,
    yearBuilt: '',
    salesPrice: null,
    date: now,
    duration: 60,
    foundationTypeId: '0',
    createdDate: now,
    scheduledDate: now,
    createdById: 'me',
    inspector1Id: 'me',
    isInProgress: 0,
    fees: [],
    coupons: [],
    closingDate: '',
    source: 'android',
  });
});

it.each([
  ['a new inspection', {}, 60],
  ['a new order for radon alone', { TYPE_OF_APPOINTMENT: { type: '3' } }, 0],
  ['an edit', { request: { ...newOrderRequest(), orderUUID: 'o' } }, 0],
])(
  'a duration of 0 in %s',
  async (_, { request, ...steps }: Partial<OrderSteps> & { request?: CreateOrderRequestType }, duration) => {
    const draft = { BOOK_INSPECTION_DURATION: { duration: 0 }, ...steps };
    expect(await filled(draft, { request })).toMatchObject({ duration });
  },
);

it('reads each step', async () => {
  const startTime = '2024-06-01 09:30:00';
  const sewer = { service: { id: 's2', name: 'Sewer' } };
  const cases: [Partial<OrderSteps>, Partial<CreateOrderRequestType>][] = [
    [
      { PROPERTY_INFO: { sqft: '2,450', salesPrice: '$450,000.00' } },
      { squareFeet: 2450, salesPrice: 450000 },
    ],
    [{ PROPERTY_INFO: { salesPrice: '$' } }, { salesPrice: null }],
    [{ BOOK_INSPECTION_TIME: { timeSlot: { startTime } } }, { date: '2024-06-01 09:30:00' }],
    [
      {
        PACKAGES_AND_SERVICES: {
          selectedPackage: { id: 'p', 'package-services': [sewer] },
          selectedServices: [{ id: 's1' }, { id: 's2' }],
        },
      },
      { packageId: 'p', servicesId: ['s1', 's2', 's2'] },
    ],
    [
      {
        PACKAGES_AND_SERVICES: { selectedServices: [{ id: 's3', name: 'Pay at Close' }] },
        PAC_COMPANY: { id: 't', name: 'Title Co', state: { id: 'oh' } },
        PAC_CLOSING_DATE: { PACClosingDate: '2024-06-15' },
      },
      { titleId: 't', titleName: 'Title Co', titleStateId: 'oh', closingDate: '2024-06-15 00:00:00' },
    ],
    [{ FOUNDATION_TYPE: { id: 'f', title: '' } }, { foundationTypeId: 'f' }],
    [
      { CUSTOMER_INFO: { id: 'c', first: 'Ann', mobilePhone: '1', sendSMS: 'Yes' } },
      { client: { id: 'c', first: 'Ann', mobilePhone: '1', sendSMS: 'Yes' } },
    ],
    [
      { CUSTOMER_INFO: { id: 'c', firstName: 'Ann', lastName: 'Lee', phone: '1' } },
      { client: { id: 'c', first: 'Ann', last: 'Lee', mobilePhone: '1' } },
    ],
    [
      { AGENT_INFO: { addAgentToInspection: 'Yes', buyer: { id: 'b' }, seller: {} } },
      {
        buyersAgent: {
          id: 'b',
          first: '',
          last: '',
          display: '',
          email: '',
          mobilePhone: '',
        },
        sellersAgent: null,
      },
    ],
  ];
  for (const [steps, fields] of cases)
    expect(await filled(steps), JSON.stringify(steps)).toMatchObject(fields);
  expect(await filled({ AGENT_INFO: { addAgentToInspection: 'No', buyer: { id: 'b' } } })).not.toHaveProperty(
    'buyersAgent',
  );
});

it('sends the fees of a scheduled order without the free ones, and all of an unscheduled one', async () => {
  const fees = [
    { id: 'f0', selectedAmount: 0 },
    { id: 'f1', name: 'Base', selectedAmount: 125, coupons: [{ id: 'k1', applied: true }, { id: 'k2' }] },
    { selectedAmount: 40, coupons: [{ id: 'k1', applied: true }] },
  ];
  const FEES = { orderFees: fees.slice(0, 2) };
  expect(await filled({ FEES }, { fees })).toMatchObject({
    fees: [
      { id: 'f1', name: 'Base', price: 125, warning: false },
      { id: '', name: '', price: 40, warning: false },
    ],
    coupons: [{ cid: 'k1', cdfid: 'f1' }],
  });
  const unscheduled = await filled({ FEES }, { fees, scheduled: false });
  expect(unscheduled).toMatchObject({ scheduledDate: '', isInProgress: 1 });
  expect(unscheduled.fees?.map(({ id }) => id)).toEqual(['f0', 'f1']);
});

it('never hands an edited order to whoever edits it', async () => {
  const edit = () => ({ request: newOrderEdit('o') });
  expect(await filled({}, edit())).not.toHaveProperty('inspector1Id');
  expect(await filled({ INSPECTION_INSPECTOR: { id: null } })).not.toHaveProperty('inspector1Id');
  expect(await filled({ INSPECTION_INSPECTOR: { id: 'you' } }, edit())).toMatchObject({
    inspector1Id: 'you',
  });
});
