/*
 * Checks the overview of a report and what leads out of it: the lists, the media viewer, the
 * preview, completion and sending again. One app and page serve the whole run, and some tests
 * begin on the screen where the one before stopped, so they can't be reordered freely. Failures
 * are switched on at the service for one path and stay until they are cleared, which lets a test
 * watch the app before and after a recovery. The later tests also read the service's log of
 * requests and its stored report to see what was sent and in which order.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { pressChecked } from '../support/accessibility';
import type { App } from '../support/app';
import {
  atService,
  buttonOn,
  goOffline,
  guidOf,
  headingOn,
  openOrder,
  openReport,
  openSignedIn,
  reload,
  reportAt,
  switchWorkMode,
  textOn,
  writeReport,
} from '../support/report';

const PULL = '/V3/get_inspection_templates_data';
const UPDATE = '/V3/update_inspection_templates_data';
/**
 * Completion is a request of its own, apart from UPDATE, so a test can fail one of them while the
 * other still works.
 */
const COMPLETE = '/mark-qav-complete';

let app: App;
let page: Page;

beforeAll(async () => {
  app = await openSignedIn();
  page = app.page;
});
afterAll(() => app?.close());

const press = (name: string | RegExp) => pressChecked(buttonOn(page, name));
const shows = (text: string | RegExp) => textOn(page, text).waitFor();
const overview = () => headingOn(page, 'Inspection overview').waitFor();
/**
 * The count is high enough for the path to keep failing through repeated requests, until recover
 * is called. A test that forgets recover leaves the fault to the tests after it.
 */
const fail = (path: string) =>
  app.services.control('POST', '/faults', {
    match: { service: 'rw', path },
    fault: 'status',
    status: 500,
    times: 99,
  });
const recover = () => app.services.control('DELETE', '/faults');

test('a report that can’t be loaded is not taken for none', async () => {
  // older than the reports that the sync brings
  await openOrder(app, 1018);
  // Set before the report is opened, because this report has to be fetched at that moment. The app
  // must then show an error with Retry, and not treat the order as one without a report.
  await fail(PULL);
  await writeReport(page);
  await shows('The report could not be loaded.');
  await recover();
  await press('Retry');
  await overview();
  await press('Back');
});

test('the four lists of a finished report, a video, and the preview', async () => {
  await openReport(app, 1006);
  await press(/^Incomplete items: /);
  await shows(/^\d+ incomplete items$/);
  await press('Back');
  await press(/^Summary Items: \d+ Repair or Replace$/);
  await headingOn(page, /^\d+ Repair or Replace$/).waitFor();
  await press('Back');
  await press(/^Comments: /);
  await buttonOn(page, /Comment: /).waitFor();
  // Pressing an entry in the list of comments opens its line with the Comments tab already
  // selected. That is why two steps back follow: one to the list, one to the overview.
  await press(/^Structure: Foundation/);
  await page.getByRole('tab', { name: /Comments/, selected: true }).waitFor();
  await press('Back');
  await press('Back');

  await press(/^Media: \d+ photos, 1 videos$/);
  // Opens the viewer at the second picture, not the first. The arrow key and the Next button are
  // then tried in turn, from 2 to 1 and back to 2.
  await press('Grounds photo 2');
  await shows(/^2\/\d$/);
  await page.keyboard.press('ArrowLeft');
  await shows(/^1\/\d$/);
  await press('Next');
  await shows(/^2\/\d$/);
  await press('Back');
  const video = buttonOn(page, /^Plumbing video/);
  // Puts the mouse over the list, since wheel events go to whatever lies under the pointer.
  await buttonOn(page, 'Grounds photo 2').hover();
  // The video's button is not taken to be in the DOM yet. Each try scrolls 200 pixels further and
  // counts again, until the button is found.
  await expect.poll(() => page.mouse.wheel(0, 200).then(() => video.count()), { timeout: 20_000 }).toBe(1);
  await video.click();
  await press('Play video');
  // A time above zero proves that the video really plays, which a visible player alone would not.
  await expect
    .poll(() => page.locator('video').evaluate((it: HTMLVideoElement) => it.currentTime), { timeout: 20_000 })
    .toBeGreaterThan(0);
  await press('Back');
  await press('Back');

  // The wait for the new tab starts before the press and is awaited after it; started later, it
  // could miss the event.
  const opened = app.context.waitForEvent('page');
  await press('Report Preview');
  const preview = await opened;
  await preview.waitForURL(`**/report/?guid=${guidOf(1006)}`);
  await preview.close();
});

test('the browser’s Forward leads back into a report that was left, and not into an empty one', async () => {
  // Begins on the overview of order 1006, where the test before ended. Going forward again must
  // bring back a filled overview, hence the wait for its list of incomplete items.
  await page.goBack();
  await headingOn(page, 'Order 1006').waitFor();
  await page.goForward();
  await buttonOn(page, /^Incomplete items: /).waitFor();
});

test('sending again says so only when the service has confirmed it', async () => {
  // Only the completion request fails here. The message must then speak of the next sync, and the
  // success text may come only after the second press.
  await fail(COMPLETE);
  await press('resend report');
  await shows('The report is saved on this device and will be sent with the next sync.');
  await recover();
  await press('resend report');
  await shows('Report send successfully.');
  await press('Back');
});

test('a colleague’s change shows in the open report; her photo that is not uploaded yet blocks no other', async () => {
  await openReport(app, 1001);
  await press('Edit Inspection');
  await shows('Grounds');
  const { template_guid, categories } = (await reportAt(app.services, 1001))!.inspectiontemplates[0]!;
  const uuid = categories?.find(({ prompt }) => prompt === 'Grounds')?.uuid;
  // The service lists this photo, but its file has not been uploaded.
  const waiting = { id: 'on-her-phone', name: 'yard.jpg', filetype: 'image', online: 'offline' };
  // One change both renames the category and attaches the photo, so the new name Yard on the
  // screen is the sign that the photo entry has arrived too.
  await app.services.control('POST', '/act', {
    ...{ as: 'anna@example.com', service: 'rw', method: 'POST', path: UPDATE },
    body: {
      guid: guidOf(1001),
      inspectiontemplates: [
        { template_guid, categories: [{ uuid, prompt: 'Yard', introductory_text_media: [waiting] }] },
      ],
    },
  });
  // Nothing is pressed in between: the open report has to take in the change by itself, which
  // explains the long timeout.
  await textOn(page, 'Yard').waitFor({ timeout: 40_000 });
  await press('Back');

  await press(/^Media: /);
  await press('Yard photo 1');
  await shows('File Not found');
  await press('Next');
  await shows(/^2\/\d$/);
  await press('Back');
  await press('Back');
});

test('marked complete offline, it outlives a reload; the service gets the report and then the completion', async () => {
  await goOffline(app);
  await press('Mark Complete');
  await shows(/^Published \d\d\//);
  // enabled once the change is on disk
  await buttonOn(page, 'resend report').click({ trial: true });

  await reload(page);
  // Still offline after the reload. Order 1019 has no report on the device and is refused, while
  // 1001 opens from disk with its completion kept.
  await openOrder(app, 1019);
  await writeReport(page);
  await shows("You must be online to open an inspection that isn't already synced.");
  await press('OK');
  await openReport(app, 1001);
  await shows('publish status: Complete');

  // The fault is set and the log emptied before the connection returns, so the log holds nothing
  // older than this sync and the first attempt is sure to fail.
  await fail(UPDATE);
  await app.services.control('DELETE', '/requests');
  await app.context.setOffline(false);
  await press(/^(Yes|Continue)$/);
  await shows('Sync Failed');
  // The report itself has not got through, so the stored status must still be 3; it becomes 6
  // after the retry.
  expect((await reportAt(app.services, 1001))?.status).toBe(3);
  await recover();
  await press('Retry');
  await shows(/Synced\sSuccessfully/);
  await atService(app.services, 1001, (report) => report.status).toBe(6);
  const paths = (await app.services.control<{ path: string }[]>('GET', '/requests?service=rw'))
    .map(({ path }) => path)
    .filter((path) => path === UPDATE || path === COMPLETE);
  // Failed attempts may leave several UPDATE entries, so only the part from the last one counts:
  // [UPDATE, UPDATE, COMPLETE] is cut to [UPDATE, COMPLETE]. The next check adds that no
  // completion went out during the failed attempt either.
  expect(paths.slice(paths.lastIndexOf(UPDATE))).toEqual([UPDATE, COMPLETE]);
  expect(paths.filter((path) => path === COMPLETE)).toHaveLength(1);
}, 120_000);

test('an unsent report is not lost to a change of company without a question', async () => {
  // With this path failing, the work caused by the press on 'resend report' stays unsent until the
  // other account logs in.
  await fail(UPDATE);
  await switchWorkMode(page);
  await press('resend report');
  await press('Back');
  await page.getByRole('tab', { name: 'Home', exact: true }).locator('visible=true').click();
  await press('Menu');
  await press('LOG OUT');
  await page.getByText('Use a different email').click();
  await page.getByLabel('Email').fill('solo@example.com');
  await press('Find my qav');
  await page.getByLabel('Username').fill('solo@example.com');
  await page.getByRole('textbox', { name: 'Password' }).fill('password');
  await press('Log in');
  // The question comes after the login with the other account; logging out went through without
  // one.
  await shows('Discard unsent changes?');
});
