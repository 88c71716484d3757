import { expect, test } from 'vitest';
import { company, type Office, openOffice } from './testOffice.ts';

type Row = { id: number; type: string; date: string; eventId: number | null };

/** Thirty orders, ten of them at one moment, each with a radon appointment at that same moment. */
function fill({ store, user }: Office) {
  const state = store.find('state', company, { abbreviation: 'TX' })?.intId ?? null;
  for (let number = 1; number <= 30; number += 1) {
    const date =
      number <= 10
        ? '2026-05-10 09:00:00'
        : `2026-05-${number % 2 ? '11' : '20'} ${number - 10 < 10 ? '0' : ''}${number - 10}:00:00`;
    const { orderId = null } = store.insert('order', company, {
      date,
      state,
      scheduledDate: '2026-05-01 00:00:00',
      inspector1: 12,
      inspector3: number === 4 ? (user.intId ?? null) : null,
      office: user.office ?? null,
      addressLine1: `${number} Elm Street`,
    });
    store.insert('event', company, {
      radonOrderId: orderId,
      startDate: date,
      endDate: date,
      title: 'Radon',
      ownerId: 13,
    });
  }
}

test('pages of the appointment search neither repeat nor lose rows with equal times', async () => {
  const office = openOffice();
  fill(office);
  const search = (terms: string) =>
    office.send(
      'GET',
      `/inspection-search-v2?searchText=&status=all&date_filter=all&currentDateTime=2026-05-14 10:00:00&${terms}`,
    );
  const readAll = async (terms: string, start: string) => {
    const rows: Row[] = [];
    for (let mark = start, pages = 0; pages < 40; pages += 1) {
      const { data, paginationDate } = await search(
        `${terms}&limit=7&skip=${rows.length}&pageStartDate=${mark}`,
      );
      if (!data.length) return rows;
      rows.push(...data);
      mark = paginationDate;
    }
    throw new Error('The search never ends');
  };
  const all = await readAll('record_type=search&order_status=', '2026-08-14');
  expect(new Set(all.map(({ id, type }) => `${type} ${id}`)).size).toBe(60);
  expect(all).toHaveLength(60);
  expect(all.map(({ date }) => date)).toEqual(
    all
      .map(({ date }) => date)
      .sort()
      .reverse(),
  );

  expect(await readAll('record_type=past&order_status=scheduled', '2026-05-14')).toHaveLength(40);
  const { data: future } = await search(
    'record_type=future&order_status=scheduled&limit=200&pageStartDate=2026-05-14',
  );
  expect(future).toHaveLength(20);
  expect(future[0].date < future[19].date).toBe(true);

  const mine = await search(`record_type=search&limit=50&user_ids=${String(office.user.intId)}`);
  expect(mine.data.map(({ type }: Row) => type).sort()).toEqual(['inspection', 'radon']);
  expect(
    (await search('record_type=search&limit=50&user_ids=13')).data.every(({ type }: Row) => type === 'radon'),
  ).toBe(true);
});

test('people are found by name, phone digits and label, page by page to the end', async () => {
  const { send, store } = openOffice();
  const agents = ['Zoe', 'Abe', 'Max'].map((first, index) =>
    store.insert('agent', company, {
      first,
      display: `${first} Hill`,
      mobilePhone: `(512) 555-010${index}`,
      isActive: first !== 'Max',
    }),
  );
  const label = store.find('agent-category', company, { name: 'Luxury' });
  store.insert('agent-category-lookup', company, {
    agentId: agents[0]?.id ?? null,
    agentCategoryId: label?.intId ?? null,
  });
  const names = async (terms: string) => {
    const { data } = await send('GET', `/people-search?searchType=agents&sort=a-z&limit=50&${terms}`);
    return data.map(({ name }: { name: string }) => name);
  };
  expect(await names('search=&skip=0')).toEqual(['Abe Hill', 'Zoe Hill']);
  expect(await names('search=hill&skip=1')).toEqual(['Zoe Hill']);
  expect(await names('search=hill&skip=50')).toEqual([]);
  expect(await names('search=512555-0101')).toEqual(['Abe Hill']);
  expect(await names('search=&types[]=Luxury')).toEqual(['Zoe Hill']);
});
