import { logError, logInfo } from '@/foundation/logger';
import { readObjectData, setObjectData } from '@/foundation/storage/keyValueStorage';
import { DBVERSION } from '@/foundation/storage/storageKeys';
import { insertRows, type Tx } from '@/platform/sqlite';
import { isLocalId } from './columns';
import { type Connection, db } from './db';
import { OFFICE_TABLES } from './officeTables';
import {
  columnDefinition,
  createTableQuery,
  DB_VERSION,
  getDropTableQuery,
  TABLE_CLIENT,
  TABLE_OFFICE_SETTING,
  TABLE_ORDER,
  TABLE_ORDER_CONTROL,
  TABLE_ORDER_NOTE,
  TABLE_ORDER_TYPE,
  TABLE_SYNC,
} from './schema';

/** In their newest shape. Every step begins with it, so that it can rely on them. */
export const createMissingTables = (connection: Connection): Promise<void> =>
  connection.exec(OFFICE_TABLES.map(({ name, columns }) => createTableQuery(name, columns)).join('\n'));

/**
 * Adds the columns that a table lacks, empty until the next sync has fetched them. Never `localId`: SQLite can't add a
 * primary key.
 */
async function addMissingColumns(connection: Connection): Promise<void> {
  const { rows } = await connection.run(
    `SELECT lower(m.name || '.' || c.name) AS name FROM sqlite_master m, pragma_table_info(m.name) c
     WHERE m.type = 'table'`,
  );
  const present = new Set(rows.map(({ name }) => name));
  for (const { name, columns } of OFFICE_TABLES)
    for (const column of columns)
      if (!isLocalId(column) && !present.has(`${name}.${column.name}`.toLowerCase()))
        await connection.run(`ALTER TABLE ${name} ADD COLUMN ${columnDefinition(column)}`);
}

const waitingOrders = (column: string) =>
  `SELECT ${column} FROM ${TABLE_SYNC} WHERE tableName = '${TABLE_ORDER}' AND synced IS NOT 1`;

/**
 * Rebuilt tables are filled again by the next sync, but for what the office has never seen: the rows of
 * orders that wait in the queue.
 */
const NEEDED_BY_QUEUE: Record<string, string> = {
  [TABLE_ORDER]: `id IN (${waitingOrders('id')})`,
  [TABLE_ORDER_CONTROL]: `orderId IN (${waitingOrders('intId')})`,
  [TABLE_CLIENT]: `id IN (SELECT client FROM ${TABLE_ORDER} WHERE id IN (${waitingOrders('id')}))`,
};

async function rebuild(tx: Tx, table: string): Promise<void> {
  const columns = OFFICE_TABLES.find(({ name }) => name === table)?.columns ?? [];
  const { rows } = await tx.run(`SELECT * FROM ${table} WHERE ${NEEDED_BY_QUEUE[table] ?? 'false'}`);
  await tx.run(getDropTableQuery(table));
  await tx.run(createTableQuery(table, columns));
  const [first] = rows;
  if (!first) return;
  const shared = columns.map(({ name }) => name).filter((name) => name in first && name !== 'localId');
  await insertRows(
    tx,
    table,
    shared,
    rows.map((row) => shared.map((name) => row[name] ?? null)),
  );
}

const renewOrderControls = (tx: Tx): Promise<unknown> =>
  tx.run(`DELETE FROM ${TABLE_ORDER_CONTROL} WHERE (${NEEDED_BY_QUEUE[TABLE_ORDER_CONTROL]}) IS NOT TRUE`);

interface SchemaStep {
  rebuilds?: readonly string[];
  alsoRuns?: (tx: Tx) => Promise<unknown>;
  /** The step frees much of the file. */
  vacuums?: true;
}

const STEPS: readonly SchemaStep[] = [
  {},
  {},
  {},
  { rebuilds: [TABLE_ORDER, TABLE_ORDER_CONTROL] },
  { alsoRuns: renewOrderControls, rebuilds: [TABLE_OFFICE_SETTING, TABLE_ORDER_TYPE], vacuums: true },
  { rebuilds: [TABLE_CLIENT], vacuums: true },
  { rebuilds: [TABLE_ORDER] },
  { rebuilds: [TABLE_ORDER_NOTE] },
];

/** The file may stay larger than it needs to be; that is no reason to stop. */
export const vacuum = (connection: Connection): Promise<void> =>
  connection.exec('VACUUM').catch((error: unknown) => logError(`vacuum error ${error}`));

async function runStep(connection: Connection, version: number): Promise<void> {
  const step = STEPS[version - 1];
  if (!step) return logError(`Invalid database version ${version}`);
  await connection.transaction(async (tx) => {
    await createMissingTables(tx);
    await step.alsoRuns?.(tx);
    for (const table of step.rebuilds ?? []) await rebuild(tx, table);
  });
  if (step.vacuums) await vacuum(connection);
}

export const createIndexes = (connection: Connection): Promise<void> =>
  connection.exec(
    OFFICE_TABLES.flatMap(({ name, lookedUpBy }) =>
      lookedUpBy.map((index) => {
        const [column, condition] = typeof index === 'string' ? [index] : index;
        const part = condition ? ` WHERE ${condition}` : '';
        return `CREATE INDEX IF NOT EXISTS ${name}_${column} ON ${name}(${column})${part};`;
      }),
    ).join('\n'),
  );

/**
 * Brings the file to the app's version, from the one that the phone remembers. To be called before any
 * other use of the office data: whatever is requested afterwards waits for it. A failed step ends it;
 * the next start tries that step again.
 */
export const updateDB = (): Promise<void> =>
  db.exclusive(async (connection) => {
    // Rejects when the version can't be read: the steps from 0 on would delete most of the data.
    const applied = (await readObjectData<number>(DBVERSION)) ?? 0;
    for (let version = applied + 1; version <= DB_VERSION; version++) {
      await runStep(connection, version);
      setObjectData(DBVERSION, version);
      logInfo(`==> DB version update successfully to ${version}`);
    }
    if (applied < DB_VERSION) logInfo('DB version update successfully');
    // after a downgrade of the app: the newer version's steps must run again when it is installed again
    if (applied > DB_VERSION) setObjectData(DBVERSION, DB_VERSION);
    // for tables and columns that were added without a step
    await createMissingTables(connection);
    await addMissingColumns(connection);
    // last, because rebuilding a table drops its indexes
    await createIndexes(connection);
  });
