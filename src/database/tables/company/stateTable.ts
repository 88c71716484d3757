import { integer, key, localId, type RecordOf, text } from '@/database/columns';
import { emptyInStatements } from '@/database/missingValues';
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
export type StateRow = ReturnType<typeof toStateDB>[number];

const states = officeTable({
  name: TABLE_STATE,
  columns: STATE_TABLE_STRUCTURE,
  logWord: 'state',
  toRecords: (rows) => rows as unknown as RecordOf<(typeof STATE_TABLE_STRUCTURE)[number]>[],
  whenMissing: emptyInStatements,
});

export const updateState = states.update;
export const smartInsertState = states.smartInsert;
export const getStateUpdateQuery = states.updateStatement;
export const fetchStates = states.all();
export const fetchStateById = states.by<string>('id');
export const fetchStateByintId = states.by<number>('intId');
