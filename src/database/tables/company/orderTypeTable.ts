import { integer, key, localId, text } from '@/database/columns';
import { officeTable, reader } from '@/database/officeTable';
import { TABLE_ORDER_TYPE } from '@/database/schema';

export const ORDER_TYPE_TABLE_STRUCTURE = [
  localId,
  integer('intId'),
  key(text('id')),
  text('name'),
  text('description'),
  text('publicName'),
  text('fee'),
  integer('minutes'),
];

export const toOrderTypeDB = reader(ORDER_TYPE_TABLE_STRUCTURE);

const orderTypes = officeTable({
  name: TABLE_ORDER_TYPE,
  columns: ORDER_TYPE_TABLE_STRUCTURE,
  logWord: 'orderType',
  toRecords: toOrderTypeDB,
});

export const fetchOrderTypes = orderTypes.all('fetch orderType error');
export const fetchOrderTypeById = orderTypes.by<string>('id');
