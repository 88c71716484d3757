import { flag, integer, key, localId, real, text } from '@/database/columns';
import { emptyInStatements } from '@/database/missingValues';
import { officeTable, reader } from '@/database/officeTable';
import { TABLE_FEE } from '@/database/schema';

export const FEE_TABLE_STRUCTURE = [
  localId,
  key(integer('feeId')),
  key(text('id')),
  integer('officeId'),
  text('name'),
  real('defaultFee'),
  integer('sequence'),
  flag('negativeValue'),
];

export const getFees = reader(FEE_TABLE_STRUCTURE);
export type FeeRow = ReturnType<typeof getFees>[number];

const fees = officeTable({
  name: TABLE_FEE,
  columns: FEE_TABLE_STRUCTURE,
  logWord: 'fee',
  toRecords: getFees,
  whenMissing: emptyInStatements,
});

export const insertFees = fees.insert;
export const updateFee = fees.update;
export const smartInsertFee = fees.smartInsert;
export const getFeeUpdateQuery = fees.updateStatement;
export const fetchFeeById = fees.by<string>('id');
export const fetchFeeByintId = fees.by<number>('feeId');
