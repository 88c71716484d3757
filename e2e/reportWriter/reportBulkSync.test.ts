/*
 * Tests the sync of the whole app: what happens when the service refuses a file, and how little a
 * later sync asks for. Both tests use the same app, so the first one deletes its photo, syncs and
 * lifts the fault before the second begins. The requests logged by the service are the evidence
 * wherever the page alone can't show what was sent.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { pressChecked } from '../support/accessibility';
import type { App } from '../support/app';
import { buttonOn, guidOf, openCategories, openSignedIn, reload, reportAt, textOn } from '../support/report';
import { samplePhoto } from '../support/sampleMedia';

let app: App;

beforeAll(async () => {
  app = await openSignedIn();
});
afterAll(() => app?.close());

test('a photo that the service refuses is told of, and fails the sync until it is deleted', async () => {
  const { page, services } = app;
  const press = (name: string | RegExp) => pressChecked(buttonOn(page, name));
  // Every upload is refused, up to 999 times, so no retry can slip through during the test.
  await services.control('POST', '/faults', {
    match: { service: 'rw', path: '/V1/upload_media_for_inspection_template' },
    ...{ fault: 'status', status: 422, times: 999, body: { success: false, message: 'Refused' } },
  });
  await openCategories(app, 1002);
  await press(/^Roof/);
  await press('Gutters');
  const chooser = page.waitForEvent('filechooser');
  await buttonOn(page, 'Device').click();
  await (await chooser).setFiles(await samplePhoto(page, 800, 600));
  await buttonOn(page, 'Photo 1').waitFor();
  // Three steps back lead from the line to the screen of the report.
  for (let step = 0; step < 3; step++) await press('Back');
  await press('Mark Complete');
  await textOn(page, 'Mark as compeleted successfully. 1 file is still on its way.').waitFor();

  const tries = () =>
    services.control<unknown[]>('GET', '/requests?service=rw&path=/V1/upload_media_for_inspection_template');
  // Each round presses the button again and then counts the uploads. A refusal must not keep the
  // file from being tried again.
  await expect
    .poll(
      async () => {
        await buttonOn(page, 'resend report').click();
        return (await tries()).length;
      },
      { timeout: 60_000, interval: 1000 },
    )
    .toBeGreaterThanOrEqual(4);
  await press('Back');
  await page.getByRole('tab', { name: 'Home', exact: true }).locator('visible=true').click();
  await press('Sync now');
  await textOn(page, 'Data failed to sync').waitFor();
  await textOn(page, /^Order 1002: a file of the report can’t be sent/).waitFor();

  await openCategories(app, 1002);
  await press(/^Roof/);
  await press('Gutters');
  for (const name of ['Open Media', 'More options', 'Delete', 'Delete Photo 1', 'DONE', 'Ok'])
    await press(name);
  await buttonOn(page, 'More options').waitFor();
  // The fault is still in force here, so the sync succeeds only because the deleted photo is no
  // longer sent.
  await press('SYNC');
  await textOn(page, 'SYNCED').waitFor();
  await services.control('DELETE', '/faults');
}, 180_000);

test("a later sync asks only for changes, and a colleague's change is then there without a connection", async () => {
  const { page, context, services } = app;
  // The logged paths are decoded, so that the spaces and colons of a time can be matched as they
  // are.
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
  // Cleared after the colleague's change, whose own update request would otherwise spoil the last
  // check of the log.
  await services.control('DELETE', '/requests');

  // From the database on disk, not from what the first sync has left in memory.
  await reload(page);
  await buttonOn(page, 'Sync now').click();
  // The checks that follow read the log just once, so the sync must have got this far before they
  // run.
  await expect.poll(() => asked('/check-inspections-exist'), { timeout: 60_000 }).not.toEqual([]);
  // A path that ends in a date and time asks only for what has changed since then.
  const since = /\/\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/;
  expect((await asked('/get-comment-library-list'))[0]).toMatch(since);
  expect(await asked('/V3/get_inspection_templates_data')).toContainEqual(expect.stringMatching(since));
  // Nothing was changed on this device, so nothing may be sent back.
  expect(await asked('/V3/update_inspection_templates_data')).toEqual([]);

  // Without a connection, the new name can only come from what the sync has stored, before the
  // report was opened.
  await context.setOffline(true);
  await openCategories(app, 1001);
  await textOn(page, 'Named by Ben').waitFor();
});
