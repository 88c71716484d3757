import { beforeEach, describe, expect, test, vi } from 'vitest';
import { AGENT_TABLE_STRUCTURE, getAgents, getAgentUpdateQuery } from './agentTable';
import { bulkInsert, bulkUpdate } from './bulkWrites';
import { compareRecords } from './compareRecords';
import { db } from './db';
import { EVENT_TABLE_STRUCTURE, type EventRow, getEventRows, getEventUpdateQuery } from './eventTable';
import { freshDatabase } from './freshDatabase';
import { deleteOrderByIds, getOrderUpdateQuery, TORDER_TABLE_STRUCTURE, toOrders } from './orderTable';

beforeEach(async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  await freshDatabase();
});

const rows = async (sql: string) => (await db.run(sql)).rows;
const agents = (count: number) =>
  Array.from({ length: count }, (_, i) => ({ id: `agent ${i + 1}`, first: 'Ann', last: `${i + 1}` }));

describe('a bulk insert', () => {
  test('stores flags, dates, lists and defaults in the form of their columns', async () => {
    await bulkInsert(
      [
        {
          orderId: 5,
          id: 'uuid',
          rwSync: false,
          isCancelled: '0',
          date: '2024-05-01T09:30:00',
          paidDate: null,
          scheduledDate: '2024-04-30 08:00:00',
          signedDate: 'never',
          orderTaxes: [{ id: 1 }],
          orderTaxesDetails: [],
          zip: '02134',
          client: undefined,
        },
      ],
      'TOrder',
      TORDER_TABLE_STRUCTURE,
    );
    await bulkInsert([{ id: 'a', recurringDate: '05/01/2024' }], 'Event', EVENT_TABLE_STRUCTURE);
    expect((await rows('SELECT * FROM TOrder'))[0]).toMatchObject({
      rwSync: 1,
      isCancelled: 1,
      hasTax: 0,
      date: '2024-05-01 09:30:00',
      paidDate: '',
      scheduledDate: '2024-04-30 08:00:00',
      signedDate: '',
      orderTaxes: '[{"id":1}]',
      orderTaxesDetails: null,
      zip: '02134',
      client: null,
    });
    expect(await rows('SELECT recurringDate, radonOrderId, startDate FROM Event')).toEqual([
      { recurringDate: '2024-05-01 00:00:00', radonOrderId: null, startDate: '' },
    ]);
  });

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

describe('a comparison with the office', () => {
  const compareAgents = (office: object[], keys: string[], withDeletes: boolean) => {
    const records = getAgents(office);
    return compareRecords(
      'Agent',
      getAgentUpdateQuery,
      getAgents,
      new Map(records.map((record) => [record.id, record])),
      new Set([...records.map((record) => record.id), ...keys]),
      'id',
      withDeletes,
      50,
    );
  };

  test.each([true, false])('finds what is new, changed and gone (with deletes: %s)', async (withDeletes) => {
    const stored = agents(100);
    await bulkInsert(stored, 'Agent', AGENT_TABLE_STRUCTURE);
    const office = [...stored.slice(2), { id: 'new', first: 'Nora' }].map((agent) =>
      agent.id === 'agent 70' ? { ...agent, first: "O'Hara" } : agent,
    );
    const { inserts, updates, deletes } = await compareAgents(office, ['agent 2'], withDeletes);
    expect(inserts).toMatchObject([{ id: 'new', first: 'Nora' }]);
    expect(deletes).toEqual(withDeletes ? ['agent 1'] : []);
    expect(updates).toHaveLength(1);

    await bulkUpdate(updates, 'Agent');
    await deleteOrderByIds(deletes, 'Agent', 'id');
    expect(await rows("SELECT first FROM Agent WHERE id = 'agent 70'")).toEqual([{ first: "O'Hara" }]);
    expect(await rows('SELECT count(*) AS count FROM Agent')).toEqual([{ count: withDeletes ? 99 : 100 }]);
    expect((await compareAgents(office, ['agent 2'], withDeletes)).updates).toEqual([]);
  });

  test('overlooks what the phone keeps for itself and what has no column', async () => {
    const order = { orderId: 5, id: 'uuid', hasTax: true, orderTaxes: [{ id: 1 }], grandTotal: 450 };
    const event = { id: 'e', intId: 1, title: 'Lunch', startDate: '2024-05-01 12:00:00', location: 'Joe’s' };
    await bulkInsert([order], 'TOrder', TORDER_TABLE_STRUCTURE);
    await bulkInsert([event], 'Event', EVENT_TABLE_STRUCTURE);
    const ordersDiff = await compareRecords(
      'TOrder',
      getOrderUpdateQuery,
      toOrders,
      new Map(toOrders([order]).map((record) => [record.orderId, record])),
      new Set([5]),
      'orderId',
      true,
    );
    const eventsDiff = await compareRecords<EventRow>(
      'Event',
      getEventUpdateQuery,
      getEventRows,
      new Map(getEventRows([event]).map((record) => [record.intId, record])),
      new Set([1]),
      'intId',
      true,
    );
    const nothing = { inserts: [], updates: [], deletes: [] };
    expect([ordersDiff, eventsDiff]).toEqual([nothing, nothing]);
  });
});
