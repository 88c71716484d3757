import { referenceId } from './values';

/** SQL types of columns. Dates are texts "YYYY-MM-DD HH:mm:ss" in local time, flags 1 or 0. */
const INT_PK_DATATYPE = 'INTEGER PRIMARY KEY AUTOINCREMENT';
export const INT_DATATYPE = 'INTEGER';
const TINYINT_DATATYPE = 'TINYINT';
const FLOAT_DATATYPE = 'REAL';
export const STRING_DATATYPE = 'TEXT';
export const DATETIME_DATATYPE = 'DATETIME';

/** What the office service sends, or a row: only the fields named like a column are looked at. */
export type OfficeRecord = { readonly [field: string]: unknown };

export interface TableColumn<Name extends string = string, Read = unknown> {
  /** The schema version that brought the column. */
  version: number;
  name: Name;
  queryType: string;
  /** Part of the key that identifies a record. */
  smartVariable?: true;
  /** The stored value is computed from the whole record. */
  resolve?: true;
  insertQuery?: (record: OfficeRecord) => unknown;
  defaultValue?: string;
  /** A small number in a TINYINT column, not a flag. */
  isNumber?: true;
  /** An update by a record without the field leaves the stored value. */
  keepWhenMissing?: true;
  /** Only a type, never set: what a read gives. */
  reads?: Read;
}

type Extra = Partial<Omit<TableColumn, 'name' | 'queryType' | 'reads'>>;

const columnOf =
  <Read>(queryType: string) =>
  <Name extends string>(name: Name, extra: Extra = {}): TableColumn<Name, Read> => ({
    version: 1,
    name,
    queryType,
    ...extra,
  });

export const integer = columnOf<number | null>(INT_DATATYPE);
export const real = columnOf<number | null>(FLOAT_DATATYPE);
export const text = columnOf<string | null>(STRING_DATATYPE);
export const date = columnOf<string | null>(DATETIME_DATATYPE);
export const flag = columnOf<boolean>(TINYINT_DATATYPE);
export const smallNumber = <Name extends string>(name: Name): TableColumn<Name, number | null> => ({
  ...columnOf<number | null>(TINYINT_DATATYPE)(name),
  isNumber: true,
});

/** The UUID of a partner, which the service sends under this name or as the relation itself. */
export const reference = <Name extends string>(
  name: Name,
  relation: string = name,
): TableColumn<Name, string | null> =>
  text(name, {
    resolve: true,
    insertQuery: (record) => referenceId(record[name] ?? record[relation]),
  });

/** The row's number on this phone, given by SQLite and never written. */
export const localId: TableColumn<'localId', number> = columnOf<number>(INT_PK_DATATYPE)('localId');

export const key = <Name extends string, Read>(
  column: TableColumn<Name, Read>,
): TableColumn<Name, NonNullable<Read>> => ({
  ...(column as TableColumn<Name, NonNullable<Read>>),
  smartVariable: true,
});

/** The record that a table's columns make up, flags as true and false. */
export type RecordOf<Column extends TableColumn> = {
  [C in Column as C['name']]: Exclude<C['reads'], undefined>;
};

export const isLocalId = (column: TableColumn): boolean => column.name.toLowerCase() === 'localid';
export const isFlag = (column: TableColumn): boolean =>
  column.queryType === TINYINT_DATATYPE && !column.isNumber;
