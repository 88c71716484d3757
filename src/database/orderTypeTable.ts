import { integer, key, localId, text } from './columns';
import { asNull } from './missingValues';
import { officeTable, reader } from './officeTable';
import { TABLE_ORDER_TYPE } from './schema';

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
  whenMissing: asNull,
});

export const smartInsertOrderType = orderTypes.smartInsert;
export const fetchOrderTypes = orderTypes.all('fetch orderType error');
export const fetchOrderTypeById = orderTypes.by<string>('id');
