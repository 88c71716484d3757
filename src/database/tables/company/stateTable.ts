import { integer, key, localId, type RecordOf, text } from '@/database/columns';
import { officeTable, reader } from '@/database/officeTable';
import { TABLE_STATE } from '@/database/schema';

export const STATE_TABLE_STRUCTURE = [
  localId,
  key(integer('intId')),
  key(text('id')),
  text('abbreviation'),
  text('name'),
];

export const toStateDB = reader(STATE_TABLE_STRUCTURE);

const states = officeTable({
  name: TABLE_STATE,
  columns: STATE_TABLE_STRUCTURE,
  logWord: 'state',
  toRecords: (rows) => rows as unknown as RecordOf<(typeof STATE_TABLE_STRUCTURE)[number]>[],
});

export const fetchStates = states.all();
export const fetchStateById = states.by<string>('id');
export const fetchStateByintId = states.by<number>('intId');
