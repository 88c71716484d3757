/*
 * Checks how a report gets its templates: chosen from a list, created offline, managed in an open
 * report, or imported from an earlier order. The tests share one signed-in app, but each works on
 * an order of its own and, save the last, steps back out of the report so that the next can open
 * another. Results are read from the stored report as names, answers or counts for each template.
 * Where the app must also keep its state through a refresh, the test waits for further pulls of
 * the report before it looks again.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { live } from '../../report_writer/document/find';
import type { Report } from '../../report_writer/document/types';
import { pressChecked } from '../support/accessibility';
import type { App } from '../support/app';
import {
  atService,
  buttonOn,
  dragToTop,
  headingOn,
  openCategories,
  openOrder,
  openSignedIn,
  reload,
  reportAt,
  textOn,
  writeReport,
} from '../support/report';

let app: App;
let page: Page;

beforeAll(async () => {
  app = await openSignedIn();
  page = app.page;
});
afterAll(() => app?.close());

const press = (name: string | RegExp) => pressChecked(buttonOn(page, name));
const shows = (text: string | RegExp) => textOn(page, text).waitFor();
const box = (name: string) => page.getByRole('checkbox', { name });
/**
 * Looks for Close inside the dialog of that name, which checks the alert's title too and leaves
 * other Close buttons alone.
 */
const closeAlert = (name: string) =>
  pressChecked(page.getByRole('dialog', { name }).getByRole('button', { name: 'Close' }));
const overview = () => headingOn(page, 'Inspection overview').waitFor();
const names = (report: Report) => live(report.inspectiontemplates).map(({ name }) => name);
/**
 * No count is given, and the tests repeat the refused request without clearing anything: they rely
 * on the refusal being used up by one request.
 */
const refuse = (path: string, status: number, message: string) =>
  app.services.control('POST', '/faults', {
    match: { service: 'rw', path },
    ...{ fault: 'status', status, body: { success: false, message } },
  });

/**
 * Goes back two screens. The wait for the overview in between keeps the second press from hitting
 * the screen that is just being left.
 */
async function leaveFromCategories() {
  await press('Back');
  await overview();
  await press('Back');
}

/**
 * Waits for the app's own repeated pulls; nothing has to be pressed. The log is emptied first so
 * that earlier pulls don't count, and by the second one a round of refreshing has passed since the
 * call.
 */
async function twoPulls() {
  const pulls = '/requests?service=rw&path=/V3/get_inspection_templates_data';
  await app.services.control('DELETE', '/requests');
  await expect
    .poll(async () => (await app.services.control<unknown[]>('GET', pulls)).length, { timeout: 50_000 })
    .toBeGreaterThanOrEqual(2);
}

test('a report starts from two templates; a refused set-up keeps the ticks', async () => {
  await openOrder(app, 1003);
  await writeReport(page);
  await shows('No templates added yet. Add a template to get started.');
  await press('ADD NEW TEMPLATE');
  await press('ADD TO REPORT');
  await shows('Select one or more templates to begin editing the report.');
  await closeAlert('Select a template');

  await box('Residential').click();
  await box('Termite Form').click();
  expect(await box('Attic Check').count()).toBe(0);
  await refuse('/V3/setup_inspection_template', 422, 'Not today.');
  await press('ADD TO REPORT');
  await shows('Not today.');
  // A refused set-up must not be followed by the message of success.
  expect(await page.getByText('Template Selected.').count()).toBe(0);
  await closeAlert('Create Template Failed');

  // Nothing is ticked again before this press, so the two names found at the service prove that
  // the refusal left the choice as it was.
  await press('ADD TO REPORT');
  await overview();
  await atService(app.services, 1003, names).toEqual(['Residential', 'Termite Form']);
  await press('Edit Inspection');
  await shows('Grounds');
  await leaveFromCategories();
});

test('offline it starts on the phone and outlives a reload; the service then has each template once', async () => {
  await openOrder(app, 1007);
  await app.context.setOffline(true);
  await shows(/OFFLINE|Data failed to sync/);
  await writeReport(page);
  await press('Import from previous order');
  await shows('This option is not available in offline mode.');
  await press('ADD NEW TEMPLATE');
  await box('Roof and Attic').click();
  await box('Termite Form').click();
  await press('ADD TO REPORT');
  await overview();

  // The connection is still off, so the report that opens next can only come from the device.
  await reload(page);
  await openCategories(app, 1007);
  await shows('Roof Surface');
  await leaveFromCategories();
  await app.context.setOffline(false);
  await page.getByText('OFFLINE').waitFor({ state: 'hidden' });
  await writeReport(page);
  // The comparison is exact: a set-up sent twice would show up as a repeated name.
  await atService(app.services, 1007, names).toEqual(['Roof and Attic', 'Termite Form']);
  await press('Back');
});

test('templates are added, renamed, moved and deleted; the answers of "Inspection Details" stay', async () => {
  // Takes the first template that live leaves and, from its details category, the data of the
  // first control on each line. Because it goes by position and not by name, it can be compared
  // across a change of the first template.
  const answers = (report: Report) =>
    live(live(report.inspectiontemplates)[0]?.categories)
      .filter(({ is_inspection_details }) => is_inspection_details === 1)
      .map(({ lines }) => live(lines).map((line) => line.line_input_controls?.[0]?.data));
  const before = answers((await reportAt(app.services, 1001))!);

  await openCategories(app, 1001);
  await press('Edit template');
  await press('Manage templates');
  await press('Add template');
  await box('Roof and Attic').click();
  await press('ADD TO REPORT');
  await shows('Template Selected.');

  await press('Options for Roof and Attic');
  await press('Rename template');
  await page.getByRole('textbox', { name: 'Template Name' }).fill('  ');
  await press('SAVE');
  await shows('Template name cannot be blank.');
  await page.getByRole('textbox', { name: 'Template Name' }).fill('Main roof');
  await press('SAVE');
  await dragToTop(page, 'Main roof', 'Residential');
  // Deletes the template that was first until the move, and with it the place where the details
  // were kept. The answers must then be found in Main roof, the new first template.
  await press('Options for Residential');
  await press('Delete template');
  await press('DELETE TEMPLATE');
  await press('DONE');

  await atService(app.services, 1001, names).toEqual(['Main roof', 'Termite Form']);
  // The answers are compared only after fresh pulls, so that a later refresh that undid the move
  // would be noticed.
  await twoPulls();
  expect(answers((await reportAt(app.services, 1001))!)).toEqual(before);
  expect(await page.getByText('Inspection Details', { exact: true }).locator('visible=true').count()).toBe(1);
  await press('Edit template');
  await press('Manage templates');
  // The name on each drag handle contains its template's name, so the list of handles gives the
  // order on the screen.
  const handles = page.getByRole('button', { name: /^Move / }).locator('visible=true');
  await expect
    .poll(() => handles.evaluateAll((all) => all.map((handle) => handle.ariaLabel)))
    .toEqual(['Move Main roof', 'Move Termite Form']);
  await press('Options for Termite Form');
  await press('Delete template');
  await press('DELETE TEMPLATE');
  await press('Options for Main roof');
  await press('Delete template');
  await shows('You must have at least one template in your inspection.');
  await press('Close');
  // The deletion of Termite Form was not confirmed with DONE, so leaving asks first. After Yes the
  // categories are shown again.
  await press('Back');
  await press('Yes');
  await shows('Findings');
  await leaveFromCategories();
}, 120_000);

test('an earlier order is imported into an empty one, and again into the open report', async () => {
  const search = async (text: string) => {
    await page.getByRole('searchbox').fill(text);
    await page.keyboard.press('Enter');
  };
  // Gives one number for each template: how many of its comments are selected. With a second
  // template that has none, the result is for example [4, 0].
  const chosenComments = (report: Report) =>
    live(report.inspectiontemplates).map(
      ({ categories }) =>
        live(categories)
          .flatMap(({ lines }) => live(lines))
          .flatMap(({ comments }) => live(comments))
          .filter(({ is_selected }) => is_selected === 1).length,
    );
  const [chosen] = chosenComments((await reportAt(app.services, 1018))!);

  await openOrder(app, 1008);
  await writeReport(page);
  await press('Import from previous order');
  await shows('No suggested orders found.');
  // With its space this is three characters long and is still refused, so the blank at the end
  // does not count towards the minimum.
  await search('ab ');
  await shows('Enter 3 or more characters to initiate search.');
  // The service's own text, 'Down', is not what the user sees; the app shows its message about the
  // connection and offers Retry.
  await refuse('/company-order', 500, 'Down');
  await search('Austin');
  await shows('Please check your internet connection.');
  await press('Retry');
  await buttonOn(page, /Order #/).waitFor();
  await buttonOn(page, /Order #/).hover();
  const searches = () => app.services.control<unknown[]>('GET', '/requests?service=rw&path=/company-order');
  // Scrolls on until the log shows a request for page 3. The \W+ skips whatever stands between the
  // word and the number, such as an equals sign or a quote with a colon.
  await expect
    .poll(() => page.mouse.wheel(0, 600).then(searches).then(JSON.stringify), { timeout: 30_000 })
    .toMatch(/page\W+3/);
  // Neither order can be imported, and each has its own notice. The search must stay usable after
  // it, as the next round types into the same box.
  for (const [orderId, notice] of [
    [1004, 'Cannot import draft order.'],
    [1005, 'Report not found.'],
  ] as const) {
    await search(String(orderId));
    await press(new RegExp(`Order #${orderId}`));
    await shows(notice);
  }
  await search('1018');
  await press(/Order #1018/);
  await box('Residential').click();
  await press('Add');
  await overview();
  await buttonOn(page, `Comments: ${chosen} comments`).waitFor();
  await buttonOn(page, 'Media: 0 photos, 0 videos').waitFor();
  await atService(app.services, 1008, chosenComments).toEqual([chosen]);

  await press('Edit Inspection');
  await press('Edit template');
  await press('Import from previous order');
  // the open order itself is left out
  await shows('No suggested orders found.');
  await search('1018');
  await press(/Order #1018/);
  await box('Residential').click();
  await box('Keep data').click();
  await press('Add');
  // The first import left 'Keep data' alone and brought the selected comments along. Clicking the
  // box before the second import turned that off, so the added template counts 0.
  await atService(app.services, 1008, chosenComments).toEqual([chosen, 0]);
  await twoPulls();
  await press('Back');
  await buttonOn(page, `Comments: ${chosen} comments`).waitFor();
}, 120_000);
