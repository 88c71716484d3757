import { expect, it } from 'vitest';
import type { Contact } from '@/orders/details/inspectionDetail';
import { contactTitle, findPointOfContactDetail } from './pointOfContact';

const client = { first: 'Nora', last: 'Quinn', mobilePhone: '15551234567' } as Contact;

it.each([
  [{ contactType: 1 }, 'Nora Quinn (Customer)', client],
  [{ contactType: 2 }, "Buyer's Agent", {}],
  [
    { contactType: 4, contactOtherName: 'Ann Lee Smith', contactOtherMobilePhone: '5550100' },
    'Ann Lee Smith (Other Contact)',
    { workPhone: '5550100' },
  ],
  [{ contactType: 0 }, 'N/A', {}],
])('%o', (radon, title, reached) => {
  const contact = findPointOfContactDetail(radon, { client });
  expect(contactTitle(radon.contactType, contact)).toBe(title);
  expect(contact).toMatchObject(reached);
});
