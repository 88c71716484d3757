import { db } from './db';
import { vacuum } from './updateDB';

/**
 * Empties every table, the queue of unsent changes among them, for the data of another company. All or
 * nothing: what is requested meanwhile waits, and a table that can't be emptied makes the call fail.
 */
export const clearTables = (): Promise<void> =>
  db.exclusive(async (connection) => {
    await connection.transaction(async (tx) => {
      const { rows } = await tx.run(
        "SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite_%' AND name NOT LIKE '%crsql%'",
      );
      for (const { name } of rows) await tx.run(`DELETE FROM ${name}`);
      // the numbering of rows starts again
      if (rows.length > 0) await tx.run('UPDATE sqlite_sequence SET seq = 0');
    });
    await vacuum(connection);
  });
