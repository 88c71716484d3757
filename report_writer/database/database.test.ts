/*
 * Runs the database layer on real SQL: creation, migration, writes, reads and the bulk clean-up.
 * The tests share the one connection that `OpenDb` keeps, so rows written by one would be seen by
 * the next without the clearing in between. The migration test instead opens a second file, fills
 * it with older tables and calls `migrate` on it directly.
 */
import { beforeEach, expect, it } from 'vitest';
import { sqlite } from '@/platform/sqlite';
import { query, readRows, runStatements } from './db';
import { AlterTable, countUnsentRows, emptyTables } from './maintenance';
import { migrate } from './migration';
import { deleteStatement, insertStatement, selectStatement, upsertStatement } from './statements';

// The first call also opens and migrates the database, before any test body runs. Rows in `Users`
// and `OtherDetails` outlive it.
beforeEach(emptyTables);

// `Comments` has nine columns in the schema; with `Id`, which the migration adds to every new
// table, that makes 10.
it('makes its tables when it is first used', async () => {
  expect(await readRows('OtherDetails', {}, ['item', 'value1'])).toEqual([{ item: 'version', value1: '7' }]);
  expect(await query({ sql: "SELECT name FROM pragma_table_info('Comments')" })).toHaveLength(10);
});

it('migrates an older file in one transaction, and keeps its reports and queued files', async () => {
  const old = await sqlite.open('older');
  const id = 'Id INTEGER PRIMARY KEY AUTOINCREMENT';
  // The tables have only some of their columns, so the migration must add the others. The view
  // takes the name `Users`, the schema's last table: it counts as present, and adding a column to
  // it fails after the other tables were handled.
  await old.alone((file) =>
    file.exec(`
      CREATE TABLE InspectionReportWriter (${id}, guid TEXT, isEdited INTEGER, data TEXT);
      CREATE TABLE uploadMedia (${id}, data TEXT);
      CREATE TABLE Templates (${id}, uuid TEXT);
      CREATE TABLE OtherDetails (${id}, item TEXT, value1 TEXT, date TEXT);
      CREATE TABLE SyncLog (${id}, apis_last_sync TEXT);
      INSERT INTO SyncLog (apis_last_sync)
        VALUES ('getTemplateListForOffline'), ('getPdfTemplateListOffline'), ('downloadCommentLibrary');
      INSERT INTO InspectionReportWriter VALUES (1, 'a', 1, '{}');
      INSERT INTO uploadMedia VALUES (1, 'photo');
      INSERT INTO Templates VALUES (1, 'old');
      INSERT INTO OtherDetails VALUES (1, 'version', '6', '');
      CREATE VIEW Users AS SELECT 1`),
  );
  const rows = async (sql: string) => (await old.run(sql)).rows;
  await expect(old.write(migrate)).rejects.toThrow();
  expect(await rows('SELECT value1 FROM OtherDetails')).toEqual([{ value1: '6' }]);

  // With the name free again, `Users` is created as a table and the same migration gets through.
  await old.run('DROP VIEW Users');
  await old.write(migrate);
  // The added column reads '[]' in a row that existed before, because SQLite gives old rows the
  // default of a new column. Without a default it would be null.
  expect(await rows('SELECT guid, isEdited, unsyncedCategories FROM InspectionReportWriter')).toEqual([
    { guid: 'a', isEdited: 1, unsyncedCategories: '[]' },
  ]);
  expect(await rows('SELECT data, retryCount FROM uploadMedia')).toEqual([{ data: 'photo', retryCount: 0 }]);
  expect(await rows('SELECT value1 FROM OtherDetails')).toEqual([{ value1: '7' }]);
  expect(await rows('SELECT uuid FROM Templates')).toEqual([]);
  // Templates and forms are downloaded whole again.
  expect(await rows('SELECT apis_last_sync AS step FROM SyncLog')).toEqual([
    { step: 'downloadCommentLibrary' },
  ]);

  // The version is now '7', so a second run returns before its DELETE statements and the new
  // template stays.
  await old.run("INSERT INTO Templates (uuid) VALUES ('new')");
  await old.write(migrate);
  expect(await rows('SELECT uuid FROM Templates')).toEqual([{ uuid: 'new' }]);
});

// The quote in the guid would break the SQL if it were pasted into the text. The data mixes
// two-byte and four-byte characters, a great length and a trailing space.
it('writes all statements or none, and a long text unchanged', async () => {
  const data = `é😀${'x'.repeat(1_000_000)} `;
  const save = (isEdited: number) =>
    upsertStatement(
      'InspectionReportWriter',
      { guid: "a' OR 1" },
      { data, isEdited },
      { createdDate: 'then' },
    );
  await runStatements([save(0), save(1)]);
  // The first statement alone would set `isEdited` back to 0. That the row still has 1 shows that
  // it was undone with the failed one.
  await expect(runStatements([save(0), { sql: 'INSERT INTO nowhere VALUES (1)' }])).rejects.toThrow();
  expect(await readRows('InspectionReportWriter')).toMatchObject([
    { data, isEdited: 1, createdDate: 'then' },
  ]);
});

// The casts get past the compiler, so that the check at run time is what refuses. It throws while
// the statement is built, hence the wrapping functions and no `await`.
it('rejects a failed read, and names that the schema lacks', async () => {
  await expect(query({ sql: 'SELECT * FROM nowhere' })).rejects.toThrow();
  expect(() => deleteStatement('Users; --' as 'Users', {})).toThrow('no table');
  expect(() => deleteStatement('Users', { '1 OR Id': 1 } as object)).toThrow('no column');
  expect(() => selectStatement('Users', {}, ['constructor' as 'Id'])).toThrow('no column');
});

it('counts what is unsent, and keeps only the users and the version when it is emptied', async () => {
  await runStatements([
    ...[0, 1].map((isEdited) => insertStatement('InspectionReportWriter', { isEdited })),
    ...[0, 1].map((isSync) => insertStatement('Comments', { isSync })),
    ...(['TemplateSync', 'InspectionStatus', 'InspectionReport', 'uploadMedia', 'Users'] as const).map(
      (table) => insertStatement(table, { Id: 1 }),
    ),
  ]);
  // One edited report, one waiting comment and one row in each of four tables: 1 + 1 + 4 = 6. The
  // rows with 0 and the user don't count.
  expect(await countUnsentRows()).toBe(6);
  await emptyTables();
  expect(await countUnsentRows()).toBe(0);
  // One user and the version row are left.
  expect([...(await readRows('Users')), ...(await readRows('OtherDetails'))]).toHaveLength(2);
});

it("AlterTable fills the narrative flag past a broken template, and drops the templates' step time", async () => {
  await runStatements([
    ...['{', '{"is_narrative_template":1}', '{}'].map((data) => insertStatement('Templates', { data })),
    ...['getTemplateListForOffline', 'other'].map((step) =>
      insertStatement('SyncLog', { apis_last_sync: step }),
    ),
  ]);
  // The inserts leave the flag null, so all three rows are updated. '{' is no valid JSON and gets
  // 0 without being parsed; '{}' lacks the field and gets 0 too.
  await AlterTable();
  expect((await readRows('Templates')).map((row) => row.is_narrative_template)).toEqual([0, 1, 0]);
  expect(await readRows('SyncLog')).toMatchObject([{ apis_last_sync: 'other' }]);
});
