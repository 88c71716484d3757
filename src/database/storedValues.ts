import type { Value } from '@/platform/sqlite';
import { DATETIME_DATATYPE, isFlag, type OfficeRecord, type TableColumn } from './columns';
import { toSql, toStoredDate } from './values';

function storedValueOf({ name, insertQuery, defaultValue, ...column }: TableColumn) {
  if (insertQuery) return (record: OfficeRecord): Value => toSql(insertQuery(record));
  if (isFlag({ name, ...column })) return (record: OfficeRecord) => (record[name] || defaultValue ? 1 : 0);
  const toValue = column.queryType === DATETIME_DATATYPE ? toStoredDate : toSql;
  return (record: OfficeRecord) => toValue(record[name]);
}

/** Turns records into rows of what these columns store. */
export function storedValues(columns: readonly TableColumn[]): (record: OfficeRecord) => Value[] {
  const values = columns.map(storedValueOf);
  return (record) => values.map((value) => value(record));
}
