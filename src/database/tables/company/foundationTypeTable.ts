import { integer, key, localId, text } from '@/database/columns';
import { officeTable, reader } from '@/database/officeTable';
import { TABLE_FOUNDATION_TYPE } from '@/database/schema';

export const FOUNDATION_TYPE_TABLE_STRUCTURE = [
  localId,
  integer('intId'),
  key(text('id')),
  text('name'),
  text('description'),
  text('fee'),
  integer('minutes'),
];

export const toFoundationTypeDB = reader(FOUNDATION_TYPE_TABLE_STRUCTURE);

const foundationTypes = officeTable({
  name: TABLE_FOUNDATION_TYPE,
  columns: FOUNDATION_TYPE_TABLE_STRUCTURE,
  logWord: 'foundationType',
  toRecords: toFoundationTypeDB,
});

export const fetchFoundationTypes = foundationTypes.all('fetch local foundationType error');
export const fetchFoundationTypeById = foundationTypes.by<string>('id');
