/*
 * Checks that the database, the texts by key, the vault and the credentials keep their data
 * through reloads, a crash and a second tab. The order of the tests counts: the 3000 rows written
 * in the second are counted again after the tabs were swapped. `page` is replaced when a page
 * crashes or gives way to another, and the tests after that go on with the new one on the same
 * device.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { Ports } from '../../workbench/ports';
import { openPorts } from '../support/ports';

declare const ports: Ports;

let device: Awaited<ReturnType<typeof openPorts>>;
let page: Page;

beforeAll(async () => {
  device = await openPorts();
  page = await device.openPage();
});

afterAll(() => device?.close());

/**
 * The integrity check answers with a single 'ok' when the file is sound, so a good result reads
 * [3000, 'ok'].
 */
const count = (on: Page) =>
  on.evaluate(async () => {
    const db = await ports.sqlite.open('office.db');
    const { rows } = await db.run('SELECT count(*) AS n FROM item');
    const check = await db.run('PRAGMA integrity_check');
    return [rows[0]?.n, check.rows[0]?.integrity_check];
  });

test('the database opens after a page was closed while it made the files of its first start', async () => {
  await page.evaluate(async () => {
    const root = await navigator.storage.getDirectory();
    // Sets up a start that was broken off: the folder is there with one file in it. This has to
    // come before another test opens a database, which would complete the folder.
    const folder = await root.getDirectoryHandle('expo-sqlite', { create: true });
    await folder.getFileHandle('first', { create: true });
    const db = await ports.sqlite.open('early.db');
    await db.run('CREATE TABLE early (id)');
  });
});

test('the database survives a reload, and a page killed within a transaction', async () => {
  await page.evaluate(async () => {
    const db = await ports.sqlite.open('office.db');
    await db.run('CREATE TABLE item (id INTEGER PRIMARY KEY, text)');
    const rows = Array.from({ length: 3000 }, (_, id) => [id, 'kept '.repeat(20)]);
    await db.write((tx) => ports.insertRows(tx, 'item', ['id', 'text'], rows));
  });
  await page.reload();
  expect(await count(page)).toEqual([3000, 'ok']);

  await page.evaluate(async () => {
    const db = await ports.sqlite.open('office.db');
    await new Promise<void>((reached) => {
      // Not awaited, because this transaction never ends; `reached` lets the test go on once both
      // statements ran. The insert pairs 3000 rows with 5, giving 15,000 rows of 4000 characters,
      // about 60 megabytes.
      void db.write(async (tx) => {
        // more than the cache holds, so that half of the change already stands in the file
        await tx.run(
          'INSERT INTO item (text) SELECT hex(zeroblob(2000)) FROM item a, (SELECT 1 FROM item LIMIT 5) b',
        );
        await tx.run("UPDATE item SET text = 'lost'");
        reached();
        await new Promise(() => {});
      });
    });
  });
  // Registered before the navigation, which itself fails because the page dies; that error is
  // expected and dropped.
  const crashed = page.waitForEvent('crash');
  await page.goto('chrome://crash').catch(() => undefined);
  await crashed;
  await page.close();
  page = await device.openPage();
  // The rows added by the open transaction must be gone, or the count would be 18,000.
  expect(await count(page)).toEqual([3000, 'ok']);
});

test('a statement that is asked again meets the table as it is now', async () => {
  const seen = await page.evaluate(async () => {
    const db = await ports.sqlite.open('shape.db');
    // The same text is asked before and after the table changes, so a statement or column list
    // kept from an earlier call would show up as missing names or old rows.
    const all = async () => (await db.run('SELECT * FROM shape')).rows;
    const add = (id: number) => db.run('INSERT INTO shape (id) VALUES (?)', [id]);
    await db.run('CREATE TABLE shape (id INTEGER PRIMARY KEY)');
    await add(1);
    const before = await all();
    // Turns the error into text that can leave the page; an empty string would mean that the
    // duplicate was accepted.
    const refused = await add(1).then(() => '', String);
    await db.run("ALTER TABLE shape ADD COLUMN name TEXT DEFAULT 'new'");
    const { insertId } = await add(2);
    const after = await all();
    await db.run('DROP TABLE shape');
    await db.run('VACUUM');
    await db.run('CREATE TABLE shape (other)');
    return [before, refused, insertId, after, await all()];
  });
  expect(seen).toEqual([
    [{ id: 1 }],
    expect.stringContaining('UNIQUE constraint failed'),
    2,
    [
      { id: 1, name: 'new' },
      { id: 2, name: 'new' },
    ],
    [],
  ]);
});

test('a second tab says that the app is open already, and works once the first is closed', async () => {
  // Makes the first tab open the database, which the second is then refused.
  await count(page);
  const second = await device.openPage();
  await expect(count(second)).rejects.toThrow('The app is already open in another tab');
  // texts by key have no such limit, and neither tab loses what it writes
  const write = (on: Page, tab: string) =>
    on.evaluate(async (name) => {
      // The keys a0 to a49 and b0 to b49 don't overlap, so 100 must remain when both tabs write at
      // the same time.
      await Promise.all(Array.from({ length: 50 }, (_, i) => ports.keyValue.set(`${name}${i}`, name)));
    }, tab);
  await Promise.all([write(page, 'a'), write(second, 'b')]);
  expect(await page.evaluate(async () => (await ports.keyValue.keys()).length)).toBe(100);
  await page.close();
  page = second;
  expect(await count(page)).toEqual([3000, 'ok']);
});

test('sealed texts and credentials survive a reload and the removal of all texts', async () => {
  const sealed = await page.evaluate(async () => {
    await ports.credentials.set('login', 'ann', 'secret');
    return ports.vault.seal('tökén');
  });
  await page.reload();
  const kept = await page.evaluate(async (text) => {
    // Anything that the vault or the credentials kept among these texts would be lost here, and
    // the calls below would not find it.
    await ports.keyValue.clear();
    const keys = await ports.keyValue.keys();
    return [keys, await ports.vault.open(text), await ports.credentials.get('login')];
  }, sealed);
  expect(kept).toEqual([[], 'tökén', { account: 'ann', secret: 'secret' }]);
});

test('a text survives when the page is left while it is written, and the store goes on', async () => {
  const text = 'kept '.repeat(200_000);
  // As the app has done long before, this opens the store.
  await page.evaluate(() => ports.keyValue.get('left'));
  const leaving = page.evaluate((value) => {
    // Not awaited: the reload follows at once, with a million characters still on their way.
    void ports.keyValue.set('left', value);
    location.reload();
  }, text);
  // The page may be gone before it can answer.
  await Promise.all([page.waitForEvent('load'), leaving.catch(() => {})]);
  // The load event does not promise that the page has already set its `ports`.
  await page.waitForFunction(() => 'ports' in globalThis);
  expect(await page.evaluate(() => ports.keyValue.get('left'))).toBe(text);
});
