import { expect, it } from 'vitest';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import type { Person } from '@/store/records';
import { contactOf, NOBODY, roles } from './orderPeople';

const KIRA = { id: 'kira', first: 'Kira', last: 'Marsh', mobilePhone: '5125550100' };
const order = { CUSTOMER_INFO: {}, AGENT_INFO: {} } as OrderFilledData;
const phones = ({ AGENT_INFO: { buyer, seller } }: OrderFilledData) => [buyer?.phone, seller?.phone];

it('an agent on both sides of an order is one person', () => {
  const { buyer, seller } = roles;
  const one = { ...order, ...buyer.write(order, contactOf({ ...KIRA, mobilePhone: '5125550177' })) };
  const both = { ...one, ...seller.write(one, seller.chosen({ id: 'kira' } as Person)) };
  expect(phones(both)).toEqual(['5125550177', '5125550177']);
  const changed = { ...both, ...buyer.write(both, contactOf({ ...KIRA, mobilePhone: '5125550188' })) };
  expect(phones(changed)).toEqual(['5125550188', '5125550188']);
  const other = { ...changed, ...seller.write(changed, contactOf({ ...KIRA, id: 'noah' })) };
  expect(phones(other)).toEqual(['5125550188', '5125550100']);
});

it.each(['client', 'seller'] as const)(
  'who is taken off an order that was started for him is as in the list when he is chosen again: %s',
  (role) => {
    const { write, read } = roles[role];
    const started = { ...order, ...write(order, contactOf(KIRA)), STARTED_FOR: KIRA };
    const changed = { ...started, ...write(started, { ...read(started), last: 'Mars' }) };
    expect(changed.STARTED_FOR).toBe(KIRA);
    expect({ ...changed, ...roles.buyer.write(changed, contactOf({ id: 'noah' })) }.STARTED_FOR).toBe(KIRA);
    expect({ ...changed, ...write(changed, NOBODY) }.STARTED_FOR).toBeUndefined();
  },
);

it('an agent who is moved to the other side stays the one for whom the order was started', () => {
  const { buyer, seller } = roles;
  const started = { ...order, ...buyer.write(order, contactOf(KIRA)), STARTED_FOR: KIRA };
  const both = { ...started, ...seller.write(started, seller.chosen({ id: 'kira' } as Person)) };
  expect({ ...both, ...buyer.write(both, NOBODY) }.STARTED_FOR).toBe(KIRA);
});
