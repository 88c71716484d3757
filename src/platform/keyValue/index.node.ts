import { sqliteKeyValue } from './sqliteKeyValue';

export const keyValue = sqliteKeyValue('keyValue.db');

/** The same kind of store for another port's own data, which `keyValue` neither lists nor removes. */
export const privateKeyValue = (name: string) => sqliteKeyValue(`${name}.db`);
