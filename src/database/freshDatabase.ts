import { db } from './db';
import { getDropTableQuery } from './schema';
import { createIndexes, createMissingTables } from './upgradeDatabase';

/** For tests: the office data as after a new install, whatever an earlier test left. */
export const freshDatabase = (): Promise<void> =>
  db.exclusive(async (connection) => {
    const { rows } = await connection.run(
      "SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite_%'",
    );
    for (const { name } of rows) await connection.run(getDropTableQuery(String(name)));
    await createMissingTables(connection);
    await createIndexes(connection);
  });
