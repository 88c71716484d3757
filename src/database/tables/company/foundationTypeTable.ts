import { integer, key, localId, text } from '@/database/columns';
import { emptyInStatements } from '@/database/missingValues';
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
export type FoundationTypeRow = ReturnType<typeof toFoundationTypeDB>[number];

const foundationTypes = officeTable({
  name: TABLE_FOUNDATION_TYPE,
  columns: FOUNDATION_TYPE_TABLE_STRUCTURE,
  logWord: 'foundationType',
  toRecords: toFoundationTypeDB,
  whenMissing: emptyInStatements,
});

export const updateFoundationType = foundationTypes.update;
export const smartInsertFoundationType = foundationTypes.smartInsert;
export const getFoundationTypeUpdateQuery = foundationTypes.updateStatement;
export const fetchFoundationTypes = foundationTypes.all('fetch local foundationType error');
export const fetchFoundationTypeById = foundationTypes.by<string>('id');
export const fetchFoundationTypeByintId = foundationTypes.by<number>('intId');
