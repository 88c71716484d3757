import type { Value } from '@/platform/sqlite';
import { DATETIME_DATATYPE, isFlag, type OfficeRecord, type TableColumn } from './columns';
import { toSql, toStoredDate } from './values';

function storedValueOf({ name, insertQuery, defaultValue, ...column }: TableColumn) {
  if (insertQuery) return (record: OfficeRecord): Value => toSql(insertQuery(record));
  if (isFlag({ name, ...column })) return (record: OfficeRecord) => (record[name] || defaultValue ? 1 : 0);
  const toValue = column.queryType === DATETIME_DATATYPE ? toStoredDate : toSql;
  return (record: OfficeRecord) => toValue(record[name]);
}

/**
 * Turns records into rows for a pull or `bulkInsert`. Unlike `singleWriteValue` it brings dates into the stored form,
 * and gives a missing flag the column's default.
 */
export function bulkWriteRow(columns: readonly TableColumn[]): (record: OfficeRecord) => Value[] {
  const values = columns.map(storedValueOf);
  return (record) => values.map((value) => value(record));
}
