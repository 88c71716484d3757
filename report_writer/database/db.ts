import { type Database, sqlite, type Tx } from '@/platform/sqlite';
import { logFailure } from '../foundation/errorLog';
import { migrate } from './migration';
import type { ColumnOf, RowOf, TableName } from './schema';
import { type Statement, selectStatement, type Values } from './statements';

const DB_NAME = 'TarnwickDB';

const reported = (fileName: string, methodName: string, leadIn: string) => (error: unknown) => {
  logFailure(error, `(RW) ${fileName}`, methodName, leadIn);
  throw error;
};

let opening: Promise<Database> | undefined;

/** The one connection. The first call creates or migrates the file; after a failure the next call tries again. */
export function OpenDb(): Promise<Database> {
  opening ??= sqlite
    .open(DB_NAME)
    .then(async (database) => {
      await database.write(migrate);
      return database;
    })
    .catch((error) => {
      opening = undefined;
      throw error;
    });
  return opening;
}

/** `work` must use only `tx`: any other call on the database waits for this transaction to end. */
export const inTransaction = <T>(work: (tx: Tx) => Promise<T>): Promise<T> =>
  OpenDb().then((database) => database.write(work));

/** Gives the number of changed rows. */
export async function runStatement(tx: Tx, statement: Statement): Promise<number> {
  const { changes } = await tx.run(statement.sql, statement.args);
  const orElse = changes === 0 && statement.orElse;
  return orElse ? runStatement(tx, orElse) : changes;
}

/** All of them or none. Gives the number of rows that each has changed. */
export const runStatements = (statements: readonly Statement[]): Promise<number[]> =>
  inTransaction(async (tx) => {
    const changes: number[] = [];
    for (const statement of statements) changes.push(await runStatement(tx, statement));
    return changes;
  }).catch(reported('UpdateInsertData', 'updateInsertData()', ' error ===>'));

/** The rows of a SELECT. A failed read rejects: it never looks like "no rows". */
export const query = <Row>({ sql, args }: Statement): Promise<Row[]> =>
  OpenDb()
    .then((database) => database.run(sql, args))
    .then(({ rows }) => rows as Row[])
    .catch(reported('getData', 'GetData()', 'error sync getdata ===>'));

/** The rows whose columns equal `where`, oldest first. */
export const readRows = async <Table extends TableName, Column extends ColumnOf<Table> = ColumnOf<Table>>(
  table: Table,
  where?: Values<Table>,
  columns?: readonly Column[],
): Promise<Pick<RowOf<Table>, Column>[]> => query(selectStatement(table, where, columns));
