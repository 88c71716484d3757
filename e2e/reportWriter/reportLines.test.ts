/*
 * Drives the report editor for one order in a browser and compares what the screen shows with what
 * the report service holds. One signed-in app and page are opened before the first test and kept
 * to the end, so each later test starts from the screen and the data that the earlier ones left,
 * and the order of the tests matters. The helpers press buttons and boxes by their accessible
 * names, while reads at the service go through matchers that must be awaited. A colleague's work
 * is played by posting a change under another account.
 */
import type { Locator, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { Report } from '../../report_writer/document/types';
import { pressChecked } from '../support/accessibility';
import type { App } from '../support/app';
import { tablet, withCamera } from '../support/browser';
import {
  atService,
  buttonOn,
  goOnline,
  guidOf,
  headingOn,
  openCategories,
  openSignedIn,
  reload,
  reportAt,
  textOn,
} from '../support/report';

/** Two standard templates and a form, all blank. */
const ORDER = 1010;
const UPDATE = '/V3/update_inspection_templates_data';

let app: App;
let page: Page;

beforeAll(async () => {
  app = await openSignedIn();
  page = app.page;
  await openCategories(app, ORDER);
});
// The question mark covers a failed beforeAll: app is then undefined, and an error thrown here
// would only add noise to the real one.
afterAll(() => app?.close());

type Role = Parameters<Page['getByRole']>[0];
/**
 * Hidden matches are skipped and the first visible one is taken, so a name that is in the DOM more
 * than once still leads to a single element. Playwright ignores exact when the name is a regular
 * expression.
 */
const find = (role: Role, name: string | RegExp, within: Page | Locator = page) =>
  within.getByRole(role, { name, exact: true }).locator('visible=true').first();
const press = (name: string | RegExp, within?: Locator) => pressChecked(find('button', name, within));
const tick = (name: string) => pressChecked(find('checkbox', name));
const card = (name: string) => find('group', name);
const shows = (text: string | RegExp) => textOn(page, text).waitFor();
/**
 * Waits until the dialog has left the DOM, so that the next press does not land on a sheet that is
 * still closing.
 */
const sheetGone = () => page.getByRole('dialog').waitFor({ state: 'detached' });
const done = () => press('DONE').then(sheetGone);

async function openCategory(name: string) {
  // isVisible answers at once and does not wait, so the screen must have settled before this is
  // called; during a change of screens the wrong branch could be taken.
  if (!(await headingOn(page, 'Inspection').isVisible())) await press('Categories');
  await press(name);
  await headingOn(page, name).waitFor();
}

/**
 * Looks in the first template only. A missing template or category gives undefined, which the
 * callers pass on with optional chaining.
 */
const categoryIn = (report: Report, name: string) =>
  report.inspectiontemplates[0]?.categories?.find(({ prompt }) => prompt === name);
const lineIn = (report: Report, category: string, name: string) =>
  categoryIn(report, category)?.lines?.find(({ prompt }) => prompt === name);
/**
 * Picks and unpacks in one pass: controls of another type give an empty array and vanish, the
 * others give their data. A line with one Description control holding two answers therefore yields
 * [['Metal', 'Slate']], with one inner array for each control.
 */
const answersAtService = (category: string, name: string, type: string) =>
  atService(app.services, ORDER, (report) =>
    lineIn(report, category, name)?.line_input_controls?.flatMap((it) => (it.type === type ? [it.data] : [])),
  );

/**
 * Reads the identifiers from the service's present report, then sends just the given fields,
 * addressed from the template through the category to the line. Category and line must already be
 * at the service, or their uuid is undefined.
 */
async function colleagueChanges(category: string, line: string, fields: object) {
  const report = (await reportAt(app.services, ORDER)) as Report;
  const lines = [{ uuid: lineIn(report, category, line)?.uuid, ...fields }];
  const categories = [{ uuid: categoryIn(report, category)?.uuid, lines }];
  const { template_guid } = report.inspectiontemplates[0] ?? {};
  await app.services.control('POST', '/act', {
    ...{ as: 'anna@example.com', service: 'rw', method: 'POST', path: UPDATE },
    body: { guid: guidOf(ORDER), inspectiontemplates: [{ template_guid, categories }] },
  });
}

test('"Inspection Details" in its three formats, then by the arrow through both templates into the form', async () => {
  await openCategory('Inspection Details');
  await press('Weather');
  await tick('Rain');
  await sheetGone();
  await press('Weather');
  await press('Add new');
  // Differs from the ticked option Rain only in its capital and is still refused as a duplicate.
  // The box stays open after the refusal, so Fog can go into the same field.
  await find('textbox', 'Description').fill('rain');
  await press('DONE');
  await shows('This item is already there.');
  await find('textbox', 'Description').fill('Fog');
  await press('DONE');
  await tick('Clear');
  await done();

  await press('Outdoor Temperature');
  // A minus sign without digits does not count as a value: DONE answers with the message for an
  // empty field. With digits, as in -5, the same sign is accepted.
  await find('textbox', 'Outdoor Temperature').pressSequentially('-');
  await press('DONE');
  await shows('Please fill the field');
  await find('textbox', 'Outdoor Temperature').fill('-5');
  await pressChecked(find('radio', 'Celsius'));
  await done();
  await press('Front Door Faces');
  await find('textbox', 'Front Door Faces').fill('North');
  await done();
  // The weather answers are expected in the order in which they were chosen: Rain by tick, Fog by
  // typing, Clear by tick.
  for (const answer of ['Rain, Fog, Clear', '-5 °C', 'North']) await shows(answer);
  // The service keeps the number as a string and the chosen unit beside it, not the joined text
  // that the card shows.
  await answersAtService('Inspection Details', 'Outdoor Temperature', 'Temperature').toEqual([
    { value: '-5', type: '°C' },
  ]);

  await press('+ Line');
  await press('Create new line');
  await find('textbox', 'Line name').fill('Attic Temperature');
  await press('DONE');
  await shows('Please select anaswer format');
  await find('combobox', /^Answer Format/).click();
  await pressChecked(find('option', 'Temperature'));
  await done();
  await card('Attic Temperature').waitFor();

  const walked: string[] = [];
  // The list is empty at first, so at(-1) is undefined and the body runs at least once. Each round
  // reads the next name from the arrow's label, clicks, and waits for that heading; without the
  // wait, the old arrow could be read twice.
  while (walked.at(-1) !== 'Attic Space') {
    const arrow = buttonOn(page, /^Next: /);
    walked.push(String(await arrow.getAttribute('aria-label')).replace('Next: ', ''));
    await arrow.click();
    await headingOn(page, String(walked.at(-1))).waitFor();
  }
  // Only the last three stops are compared, so the number of categories before them may change
  // without breaking the test.
  expect(walked.slice(-3)).toEqual(['About This Report', 'Roof Surface', 'Attic Space']);
  await press('Next: Property');
  await headingOn(page, 'Property').waitFor();
  // The walk has not made the stack grow.
  await press('Back');
  await headingOn(page, 'Inspection').waitFor();
});

test('a line is described, commented and photographed; the card shows it and the service holds it', async () => {
  await withCamera(app.context);
  await openCategory('Roof');
  const covering = card('Roof Covering');
  await press('Description', covering);
  await tick('Metal');
  // The mark on the card shows that the tick has been taken in before the camera is opened for the
  // same line.
  await find('img', 'Answered', covering).waitFor();
  await press('Camera for Roof Covering');
  await press('Take photo');
  await press('Done');
  await shows('1 photos');

  // The service fails for a while: the edits stay, and go later.
  const match = { service: 'rw', path: UPDATE };
  // The fault wears off after two failed requests, so nothing has to clear it. The edits below are
  // made without waiting for a successful send.
  await app.services.control('POST', '/faults', { match, fault: 'status', status: 500, times: 2 });
  await press('Roof Covering');
  await tick('Drone');
  // On the line's own screen the group named Description is one control of the line, not a card in
  // the list of lines.
  await press('Add new', card('Description'));
  await find('textbox', 'Description').fill('Slate');
  await done();
  await find('tab', 'Comments').click();
  await tick('Missing shingles');
  await shows('Add a comment rating');

  // From inside a line, the button with the category's name leads back to the list of cards.
  await press('Roof');
  await find('button', 'Description: Metal, Slate', covering).waitFor();
  await find('button', 'Viewed From: Drone', covering).waitFor();
  // Metal was ticked before the failures and Slate typed during them; both must end up in the data
  // of one control, so neither edit may replace the other.
  await answersAtService('Roof', 'Roof Covering', 'Description').toEqual([['Metal', 'Slate']]);
});

test('the connection goes while a comment is written; all outlives a reload and joins a colleague’s tick', async () => {
  await openCategory('Plumbing');
  await press('Comments of Water Heater');
  await press('+ NEW COMMENT');
  // The spaces at both ends are deliberate input: the copy checked at the end of this test has the
  // prompt 'Loose strap' without them.
  await find('textbox', 'Title').fill(' Loose strap ');
  // The Close button and the Escape key must both ask before a begun comment is dropped. Answering
  // No leaves the editor open with its title, which the rest of the test goes on using.
  for (const close of [() => press('Close'), () => page.keyboard.press('Escape')]) {
    await close();
    await press('No');
  }
  await app.context.setOffline(true);
  // The rich text sits in an iframe of its own, which locators on the page do not enter, so the
  // field has to be reached through the frame.
  const editor = page.frameLocator('iframe[title="Text"]').getByRole('textbox', { name: 'Text' });
  await editor.pressSequentially('Tank & strap');
  await tick('Save to template');
  // Shows that no such button is there before SAVE. The Continue pressed below is therefore the
  // answer to what saving without a connection brings up.
  expect(await buttonOn(page, 'Continue').count()).toBe(0);
  await press('SAVE');
  await press('Continue');
  await shows('Tank & strap');

  await press('Plumbing');
  await press('Capacity', card('Water Heater'));
  await tick('50 Gallons');
  // This sheet closes once the report is on disk.
  await press('Water Heater');
  await press('Add new', card('Fuel'));
  await find('textbox', 'Description').fill('Oil');
  await done();
  // The sheet has closed by now, which means that the report is on disk. A reload before that
  // could lose the answer Oil.
  await reload(page);
  await openCategories(app, ORDER);
  await openCategory('Plumbing');
  await shows('50 Gallons');

  // Taken from the service while the new comment is still on the device alone, so the first
  // comment here is an older one and not 'Loose strap'.
  const theirs = lineIn((await reportAt(app.services, ORDER)) as Report, 'Plumbing', 'Water Heater')
    ?.comments?.[0];
  await colleagueChanges('Plumbing', 'Water Heater', { comments: [{ uuid: theirs?.uuid, is_selected: 1 }] });
  const information = lineIn(
    (await reportAt(app.services, ORDER)) as Report,
    'Plumbing',
    'Water Heater',
  )?.line_input_controls?.find(({ type }) => type === 'Information');
  // If the script or the onerror handler ran, it would replace the whole text of its document with
  // 1. The wait for 'In the garage' further down would then fail.
  const attack = 'document.body.textContent = 1';
  const data = [`<p>In the garage</p><script>${attack}</script><img src="x" onerror="${attack}">`];
  await colleagueChanges('Plumbing', 'Water Heater', {
    line_input_controls: [{ ...information, updated_at: undefined, data }],
  });
  await goOnline(app);
  // The answers come in the order of the line's controls, not of typing: Capacity was filled in
  // first, yet Fuel with Oil stands before it.
  await answersAtService('Plumbing', 'Water Heater', 'Additional Input').toEqual([['Oil'], ['50 Gallons']]);
  await press('Comments of Water Heater');
  // Both ticks must be there together: the one made offline here and the one the colleague made
  // meanwhile. The long timeout leaves room for the sync in both directions.
  for (const name of ['Loose strap', theirs?.prompt])
    await page.getByRole('checkbox', { name, checked: true }).waitFor({ timeout: 60_000 });

  await find('tab', 'Details').click();
  await page.frameLocator('iframe[title="Information"]').getByText('In the garage').waitFor();

  // The master's line has the comment too, and gives it to a copy.
  await press('Plumbing');
  await press('+ Line');
  await find('tab', 'Standard').click();
  await tick('Water Heater');
  await press('ADD');
  // The added copy is the last line of the category. It has the comment saved to the template in
  // first place but not selected, although the original line has it ticked.
  await atService(
    app.services,
    ORDER,
    (report) => categoryIn(report, 'Plumbing')?.lines?.at(-1)?.comments?.[0],
  ).toMatchObject({ prompt: 'Loose strap', is_selected: 0 });
});

test('on a tablet, lines are added, copied, renamed, coloured and deleted', async () => {
  await page.setViewportSize(tablet.viewport ?? { width: 0, height: 0 });
  await openCategory('Roof');
  await press('+ Line');
  await tick('Skylights');
  await press('ADD');
  await shows('Line added successfully');
  await press('+ Line');
  await press('Create new line');
  // A name made of spaces alone counts as blank and gets the same message as an empty field.
  await find('textbox', 'Line name').fill('  ');
  await press('DONE');
  await shows('Please fill the field');
  await find('textbox', 'Line name').fill('Cupola');
  await done();

  const menu = (line: string, entry: string) => press(`Options for ${line}`).then(() => press(entry));
  await menu('Cupola', 'Duplicate line');
  // A duplicate takes the original's name with a number, Cupola to Cupola 2, and its card carries
  // the blink mark.
  await card('Cupola 2').getByTestId('blink').waitFor();
  await menu('Cupola 2', 'Edit line name');
  await find('textbox', 'Line name').fill('Turret');
  await press('SAVE');
  await menu('Turret', 'Assign color');
  await find('checkbox', /Show the client/).click();
  await done();
  await shows('ASSIGNED ROLES');
  await menu('Cupola', 'Delete');
  await press('Delete');
  await card('Cupola').waitFor({ state: 'detached' });
  // A deleted line stays in the stored report with is_deleted set to 1, so it still takes one of
  // the last three places. The order also shows that the duplicate, now Turret, was put after its
  // original.
  await atService(app.services, ORDER, (report) =>
    categoryIn(report, 'Roof')
      ?.lines?.slice(-3)
      .map(({ prompt, is_deleted }) => `${prompt} ${is_deleted}`),
  ).toEqual(['Skylights 0', 'Cupola 1', 'Turret 0']);
});
