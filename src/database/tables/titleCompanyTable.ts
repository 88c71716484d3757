import { integer, key, localId, text } from '@/database/columns';

/** The table exists and stays empty: title companies come from the office service straight into the store. */
export const TITLE_COMPANY_TABLE_STRUCTURE = [
  localId,
  key(integer('tcId')),
  key(text('id')),
  integer('officeId'),
  text('name'),
  text('contact'),
  text('email'),
  text('phoneNumber'),
  text('faxNumber'),
  text('addressLine1'),
  text('addressLine2'),
  text('city'),
  integer('stateId'),
  text('postalCode'),
];
