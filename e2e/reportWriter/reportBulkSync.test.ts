import { afterAll, beforeAll, expect, test } from 'vitest';
import type { App } from '../support/app';
import { buttonOn, guidOf, openCategories, openSignedIn, reload, reportAt, textOn } from '../support/report';

let app: App;

beforeAll(async () => {
  app = await openSignedIn();
});
afterAll(() => app?.close());

test("a later sync asks only for changes, and a colleague's change is then there without a connection", async () => {
  const { page, context, services } = app;
  const asked = async (path: string) =>
    (await services.control<{ path: string }[]>('GET', `/requests?service=rw&path=${path}`)).map((one) =>
      decodeURIComponent(one.path),
    );
  const [{ template_guid, categories = [] } = {}] = (await reportAt(services, 1001))!.inspectiontemplates;
  const renamed = { template_guid, categories: [{ uuid: categories[1]?.uuid, prompt: 'Named by Ben' }] };
  await services.control('POST', '/act', {
    as: 'ben@example.com',
    service: 'rw',
    method: 'POST',
    path: '/V3/update_inspection_templates_data',
    body: { guid: guidOf(1001), inspectiontemplates: [renamed] },
  });
  await services.control('DELETE', '/requests');

  // From the database on disk, not from what the first sync has left in memory.
  await reload(page);
  await buttonOn(page, 'Sync now').click();
  await expect.poll(() => asked('/check-inspections-exist'), { timeout: 60_000 }).not.toEqual([]);
  const since = /\/\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/;
  expect((await asked('/get-comment-library-list'))[0]).toMatch(since);
  expect(await asked('/V3/get_inspection_templates_data')).toContainEqual(expect.stringMatching(since));
  expect(await asked('/V3/update_inspection_templates_data')).toEqual([]);

  await context.setOffline(true);
  await openCategories(app, 1001);
  await textOn(page, 'Named by Ben').waitFor();
});
