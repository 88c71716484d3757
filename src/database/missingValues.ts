import type { Value } from '@/platform/sqlite';
import { DATETIME_DATATYPE, isFlag, type OfficeRecord, type TableColumn } from './columns';
import { toSql, toStoredDate } from './values';

type ValueRule = (column: TableColumn, record: OfficeRecord) => Value;

/** How a table stores what a record lacks, by the way in which it is written. */
export interface MissingValues {
  insert: ValueRule;
  update: ValueRule;
}

/** For the writes of one record: missing gives NULL, in a flag column 0. Many at once take `bulkWriteRow`. */
export const singleWriteValue: ValueRule = (column, record) => {
  if (column.insertQuery) return toSql(column.insertQuery(record));
  const value = record[column.name];
  return isFlag(column) ? (value ? 1 : 0) : toSql(value);
};

const isMissing = (value: unknown): boolean =>
  value === undefined || value === null || (Array.isArray(value) && value.length === 0);

export const asNull: MissingValues = { insert: singleWriteValue, update: singleWriteValue };

const emptyTextButFlags: ValueRule = (column, record) =>
  !isFlag(column) && isMissing(record[column.name]) ? '' : singleWriteValue(column, record);

/** Orders: an empty text or the column's default, but an update writes a missing flag as 0. */
export const asEmptyText: MissingValues = {
  insert: (column, record) =>
    isMissing(record[column.name]) ? (column.defaultValue ?? '') : singleWriteValue(column, record),
  update: emptyTextButFlags,
};

/** Events: an insert writes every date in the stored form; what has no radon order keeps NULL there. */
export const emptyDates: MissingValues = {
  ...asNull,
  insert: (column, record) => {
    const value = record[column.name];
    if (column.queryType === DATETIME_DATATYPE) return toStoredDate(value);
    return Array.isArray(value) && value.length === 0 ? '' : singleWriteValue(column, record);
  },
};
