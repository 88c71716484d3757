import { sqliteKeyValue } from './sqliteKeyValue';

export const keyValue = sqliteKeyValue('keyValue.db');

/** The same kind of store for the data of another module of `platform/`, which `keyValue` neither lists nor removes. */
export const privateKeyValue = (name: string) => sqliteKeyValue(`${name}.db`);
