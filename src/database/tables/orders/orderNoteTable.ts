import { date, integer, key, localId, text } from '@/database/columns';
import { officeTable, reader } from '@/database/officeTable';
import { TABLE_ORDER_NOTE } from '@/database/schema';

export const ORDER_NOTE_TABLE_STRUCTURE = [
  localId,
  integer('id'),
  integer('orderId'),
  integer('ownerId'),
  date('date'),
  text('text'),
  key(integer('intId')),
];

export const toOrderNoteDB = reader(ORDER_NOTE_TABLE_STRUCTURE);

const notes = officeTable({
  name: TABLE_ORDER_NOTE,
  columns: ORDER_NOTE_TABLE_STRUCTURE,
  logWord: 'orderNote',
  toRecords: toOrderNoteDB,
});

export const updateOrderNote = notes.update;
export const fetchOrderNoteByOrderId = notes.by<number>('orderId');
