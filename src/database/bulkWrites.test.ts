import { beforeEach, describe, expect, test, vi } from 'vitest';
import { AGENT_TABLE_STRUCTURE } from '@/database/tables/agentTable';
import { freshDatabase } from '../../tests/support/freshDatabase';
import { bulkInsert } from './bulkWrites';
import { db } from './db';

beforeEach(async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await freshDatabase();
});

const rows = async (sql: string) => (await db.run(sql)).rows;
const agents = (count: number) =>
  Array.from({ length: count }, (_, i) => ({ id: `agent ${i + 1}`, first: 'Ann', last: `${i + 1}` }));

describe('a bulk insert', () => {
  test('leaves out only the chunk of 50 that holds a record which can not be written', async () => {
    await db.run(
      "CREATE TRIGGER picky BEFORE INSERT ON Agent WHEN new.id = 'agent 60' BEGIN SELECT RAISE(ABORT, 'refused'); END",
    );
    await bulkInsert(agents(120), 'Agent', AGENT_TABLE_STRUCTURE);
    expect(await rows('SELECT count(*) AS count FROM Agent')).toEqual([{ count: 70 }]);
    await vi.waitFor(() =>
      expect(console.error).toHaveBeenCalledWith(expect.stringContaining('batch insert Agent error')),
    );
    // inside the caller's transaction the caller decides
    await expect(
      db.writeTransaction((tx) => bulkInsert(agents(120), 'Agent', AGENT_TABLE_STRUCTURE, 50, tx)),
    ).rejects.toThrow('refused');
    expect(await rows('SELECT count(*) AS count FROM Agent')).toEqual([{ count: 70 }]);
  });

  test('is done before any work that is requested after it', async () => {
    const inserting = bulkInsert(agents(1200), 'Agent', AGENT_TABLE_STRUCTURE);
    expect(await rows('SELECT count(*) AS count FROM Agent')).toEqual([{ count: 1200 }]);
    await inserting;
  });
});
