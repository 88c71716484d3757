import { flag, integer, key, localId, real, text } from '@/database/columns';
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

const fees = officeTable({
  name: TABLE_FEE,
  columns: FEE_TABLE_STRUCTURE,
  logWord: 'fee',
  toRecords: getFees,
});

export const smartInsertFee = fees.smartInsert;
export const fetchFeeById = fees.by<string>('id');
