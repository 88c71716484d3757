import type { Tx } from '@/platform/sqlite';
import { rwEnvironment } from '../foundation/rwEnvironment';
import { rowStamp } from '../foundation/timeStamps';
import { INDEXES, SCHEMA, type TableName, TableNames } from './schema';

const VERSION = String(rwEnvironment.ALTER_TABLE_VERSION);

const definitionsOf = (table: TableName) =>
  Object.entries(SCHEMA[table]).map(([name, type]) => ({ name, sql: `${name} ${type.trim()}` }));

/** Creates the tables, columns and indexes that the file lacks. It reads once and writes nothing when all are there. */
async function completeSchema(tx: Tx): Promise<void> {
  const { rows } = await tx.run(
    `SELECT name FROM sqlite_master
     UNION ALL SELECT m.name || '.' || c.name FROM sqlite_master m, pragma_table_info(m.name) c WHERE m.type = 'table'`,
  );
  const present = new Set(rows.map(({ name }) => name));
  for (const table of TableNames) {
    const columns = definitionsOf(table);
    if (present.has(table)) {
      for (const { name, sql } of columns)
        if (!present.has(`${table}.${name}`)) await tx.run(`ALTER TABLE ${table} ADD COLUMN ${sql}`);
    } else {
      const list = columns.map(({ sql }) => sql).join(', ');
      await tx.run(`CREATE TABLE ${table} (Id INTEGER PRIMARY KEY AUTOINCREMENT, ${list})`);
    }
    for (const column of INDEXES[table] ?? [])
      if (!present.has(`${table}_${column}`))
        await tx.run(`CREATE INDEX ${table}_${column} ON ${table} (${column})`);
  }
}

/** Brings a new file, or one of an earlier release, to the present schema. */
export async function migrate(tx: Tx): Promise<void> {
  await completeSchema(tx);
  const { rows } = await tx.run("SELECT value1 FROM OtherDetails WHERE item = 'version'");
  if (rows[0]?.value1 === VERSION) return;
  // Rows of an earlier release lack the new columns' values. With their step times left, the next downloads
  // would ask only for changes, and the forms would never come back.
  await tx.run('DELETE FROM Templates');
  await tx.run(
    "DELETE FROM SyncLog WHERE apis_last_sync IN ('getTemplateListForOffline', 'getPdfTemplateListOffline')",
  );
  await tx.run("DELETE FROM OtherDetails WHERE item = 'version'");
  await tx.run("INSERT INTO OtherDetails (item, value1, date) VALUES ('version', ?, ?)", [
    VERSION,
    rowStamp(),
  ]);
}
