import { date, integer, key, localId, text } from '@/database/columns';
import { asNull } from '@/database/missingValues';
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
export type OrderNoteRow = ReturnType<typeof toOrderNoteDB>[number];

const notes = officeTable({
  name: TABLE_ORDER_NOTE,
  columns: ORDER_NOTE_TABLE_STRUCTURE,
  logWord: 'orderNote',
  toRecords: toOrderNoteDB,
  whenMissing: asNull,
});

export const updateOrderNote = notes.update;
export const smartInsertOrderNote = notes.smartInsert;
export const getOrderNoteUpdateQuery = notes.updateStatement;
export const fetchOrderNotes = notes.all('fetch local orderNote error');
export const fetchOrderNoteByOrderId = notes.by<number>('orderId');
export const deleteOrderNoteByOrderId = notes.deleteBy('orderId');
export const deleteOrderNote = notes.deleteAll('OrderNote delete successful', 'OrderNote table cleared');
