import { expect, it } from 'vitest';
import type { OrderFilledData } from '@/orders/drafts/drafts';
import type { Person } from '@/store/records';
import { contactOf, roles } from './orderPeople';

const KIRA = { id: 'kira', first: 'Kira', last: 'Marsh', mobilePhone: '5125550100' };
const order = { AGENT_INFO: {} } as OrderFilledData;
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
