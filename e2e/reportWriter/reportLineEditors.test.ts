/*
 * Edits the lines of one report by voice and by hand: a comment's rating, location and text, a
 * line's options, its rich text and its nameplate. Speech is played in by helpers, so words and
 * failures come when the test wants them. All tests share one page and one order, and each goes on
 * from the screen and data of the one before. Edits are checked on the screen first and then in
 * the report held by the service, for the last test after a reload too.
 */
import type { Locator, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { controlIn, live } from '../../report_writer/document/find';
import type { Report, ReportLine } from '../../report_writer/document/types';
import { pressChecked } from '../support/accessibility';
import type { App } from '../support/app';
import { tablet, withCamera } from '../support/browser';
import {
  atService,
  buttonOn,
  dragToTop,
  headingOn,
  openCategories,
  openReport,
  openSignedIn,
  reload,
  switchWorkMode,
  textOn,
} from '../support/report';
import { failToHear, hear, isListening, spoken, withSpeech } from '../support/speech';

/** Two standard templates and a form, all blank. */
const ORDER = 1010;
const COMMENT = 'Relief valve has no pipe';

let app: App;
let page: Page;

beforeAll(async () => {
  app = await openSignedIn();
  page = app.page;
  await withCamera(app.context);
  await openReport(app, ORDER);
});
afterAll(() => app?.close());

type Role = Parameters<Page['getByRole']>[0];
const find = (role: Role, name: string | RegExp, within: Page | Locator = page) =>
  within.getByRole(role, { name, exact: true }).locator('visible=true').first();
const press = (name: string | RegExp, within?: Locator) => pressChecked(find('button', name, within));
const tick = (name: string | RegExp) => pressChecked(find('checkbox', name));
const field = (name: string) => find('textbox', name);
const shows = (text: string | RegExp) => textOn(page, text).waitFor();
const isOn = (title: string) => headingOn(page, title).waitFor();
const sheetGone = () => page.getByRole('dialog').waitFor({ state: 'detached' });
/**
 * The text is edited inside a frame that has the same name as its textbox; `:visible` skips frames
 * of screens that aren't shown.
 */
const editor = (name: string) =>
  page.frameLocator(`iframe[title="${name}"]:visible`).getByRole('textbox', { name });
/**
 * Waiting for the line's heading makes sure the editor has been left before the next press.
 */
const saveLine = () => press('SAVE').then(() => isOn('Water Heater'));
/**
 * The button comes first, since words are only heard while the page listens.
 */
const say = (words: string) => press('Voice command').then(() => hear(page, words));

/**
 * Searches the categories of the first template. The cast hides a missing line, and reading from
 * the result would then throw.
 */
const heaterIn = (report: Report) =>
  report.inspectiontemplates[0]?.categories
    ?.flatMap(({ lines = [] }) => lines)
    .find(({ prompt }) => prompt === 'Water Heater') as ReportLine;
const answerAtService = (type: string) =>
  atService(app.services, ORDER, (report) => controlIn(heaterIn(report).line_input_controls, { type })?.data);

test('voice on the overview: silence, a refused microphone, no match, a match', async () => {
  await withSpeech(page);
  await press('Voice command');
  await failToHear(page, 'no-speech');
  await shows("Sorry, I can't hear you");
  await press('Try again');
  await failToHear(page, 'not-allowed');
  await shows('Allow the microphone to use voice commands.');
  await press('Try again');
  // With `false` the words appear while listening goes on; the verdict comes only after "Stop
  // listening".
  await hear(page, 'good morning', false);
  await shows('"good morning"');
  await press('Stop listening');
  await isOn('Match Not Found');
  // The refused microphone is shown but not spoken, so two phrases are expected for three
  // failures.
  expect(await spoken(page)).toEqual(["sorry i can't hear you", 'Match not Found']);

  await press('Try again');
  await hear(page, 'summary', false);
  await press('Close');
  // Closing in the middle of a phrase must also switch the listening off.
  await expect.poll(() => isListening(page)).toBe(false);
  await say('go to the inspection');
  await isOn('Inspection');
  // A command with one match says nothing. The list is empty although phrases were spoken before,
  // so reading it also clears it.
  expect(await spoken(page)).toEqual([]);
});

test('voice in the report: several matches, commands, and the way back through the rebuilt stack', async () => {
  // A handle stays bound to this very element, unlike a locator, which would search again. The
  // check at the end therefore shows that the first screen was kept and not drawn anew.
  const list = await buttonOn(page, 'Plumbing').elementHandle();
  await say('furnace video');
  await isOn('Multiple Matches Found');
  expect(await spoken(page)).toEqual(['Multiple matches found select right one']);
  await press('Heating and Cooling, Furnace, Camera');
  await buttonOn(page, 'Pick from the device').waitFor();
  // The camera was reached directly from the overview, yet Back leads to the line it belongs to,
  // and further back to its category.
  await press('Back');
  await isOn('Furnace');

  await say('add comment');
  await field('Title').waitFor();
  await press('Close');
  await sheetGone();
  await buttonOn(page, '+ NEW COMMENT').waitFor();
  await press('Back');
  await isOn('Heating and Cooling');
  await say('introductory text');
  await isOn('Introductory text');
  await press('Back');
  // One match opens at once and the sheet goes away; "weather photo" has several, so one must be
  // picked.
  await say('weather');
  await sheetGone();
  await say('weather photo');
  await press('Inspection Details, Weather, Camera');
  await buttonOn(page, 'Pick from the device').waitFor();
  await press('Back');
  await isOn('Weather');
  await press('Back');
  await isOn('Inspection Details');
  await say('heater');
  await isOn('Water Heater');
  await press('Back');
  await isOn('Plumbing');
  await press('Back');
  await isOn('Inspection');
  expect(await list?.isVisible()).toBe(true);
});

test('a comment is rated, located and edited', async () => {
  await say('heater');
  await find('tab', 'Comments').click();
  await tick(COMMENT);
  const row = find('group', COMMENT);
  await press(/^Rating/, row);
  await press('CLEAR RATING');
  await press('Back');
  await press(/^Rating/, row);
  // The first rating of an unrated comment returns to the line by itself. With a rating already
  // set, the screen stays open until DONE, so a second can be ticked and the first unticked.
  await tick('Maintain');
  await isOn('Water Heater');
  await press(/^Rating/, row);
  await tick(/^Repair or Replace/);
  await tick('Maintain');
  await press('DONE');

  await press(/^Location/, row);
  // The second tick on Garage takes it out again, which leaves only Rear.
  for (const word of ['Garage', 'Rear', 'Garage']) await tick(word);
  expect(await field('Location').inputValue()).toBe('Rear');
  await field('Location').fill('Rear wall');
  // Held for 900 milliseconds, the word opens a dialog and isn't ticked: the location still reads
  // "Rear wall" further down.
  await find('checkbox', 'Primary Bathroom').click({ delay: 900 });
  await find('dialog', 'Primary Bathroom').waitFor();
  await press('Close');
  await press('Edit global location list');
  await dragToTop(page, 'Left Side', 'Front');
  await press('Remove North');
  await press('Add new location', find('group', 'Column 1'));
  // A new location without a name is refused with a message, and the dialog stays open for another
  // try.
  await press('DONE', page.getByRole('dialog'));
  await shows('Please fill the field');
  await field('Location name').fill('Shed');
  await press('DONE', page.getByRole('dialog'));
  await sheetGone();
  await press('DONE');
  await find('checkbox', 'Shed').waitFor();
  // Moving, removing and adding words in the list must not touch the location already written.
  expect(await field('Location').inputValue()).toBe('Rear wall');
  await saveLine();

  await press(`Edit ${COMMENT}`);
  await editor('Text').waitFor();
  // Nothing has been changed yet, so Back leaves without a question.
  await press('Back');
  await press(`Edit ${COMMENT}`);
  await editor('Text').fill('Fit a pipe.');
  // With a change pending, the button, the browser's own back and the swipe must all ask first,
  // and "No" must keep the editor open with its text for the next round.
  for (const leave of [() => press('Back'), () => page.goBack(), swipeRight]) {
    await leave();
    await press('No');
  }
  await field('Title').fill('No pipe');
  await saveLine();
  await press('Edit No pipe');
  await field('Title').fill('Dropped');
  await press('Back');
  // "Yes" drops the new title, while the text saved before is still there.
  await press('Yes');
  await shows('Fit a pipe.');

  await atService(app.services, ORDER, (report) => {
    const comment = heaterIn(report).comments?.find(({ prompt }) => prompt === 'No pipe');
    const [rating, location] = ['Rating', 'Location'].map(
      (type) => controlIn(comment?.comment_input_controls, { type })?.data,
    );
    const words = report.inspectiontemplates[0]?.location_data?.filter(({ col }) => col === '1');
    // Column 1 should have Left Side first, North gone and Shed at the end. The plain text comes
    // back as a paragraph of HTML.
    return { text: comment?.recommendation, rating, location, words: words?.map(({ value }) => value) };
  }).toMatchObject({
    text: '<p>Fit a pipe.</p>',
    rating: [{ Name: 'Repair or Replace' }],
    location: ['Rear wall'],
    words: ['Left Side', 'Front', 'Rear', 'Right Side', 'South', 'East', 'West', 'Shed'],
  });
});

/**
 * Drags 180 pixels to the right from near the left edge, a gesture that counts as going back.
 */
async function swipeRight() {
  await page.mouse.move(20, 650);
  await page.mouse.down();
  await page.mouse.move(200, 650);
  await page.mouse.up();
}

test('options, Information and the nameplate are edited offline, outlive a reload, and reach the service', async () => {
  await find('tab', 'Details').click();
  await switchWorkMode(page);
  await press('Capacity');
  await press('Add new');
  // Differs from "40 Gallons" only in its capital letter, and is still refused as a duplicate.
  await field('Description').fill('40 gallons');
  await press('DONE');
  await shows('This item is already there.');
  await field('Description').fill('80 Gallons');
  await press('DONE');
  await press('Edit 80 Gallons');
  await field('Description').fill('85 Gallons');
  await press('DONE');
  // One option has now been added, one renamed and one removed; the drag then puts 85 before 40.
  // "No" on the way back keeps these edits for saving.
  await press('Remove 50 Gallons');
  await press('Delete');
  await dragToTop(page, '85 Gallons', '40 Gallons');
  await press('Back');
  await press('No');
  await saveLine();

  await press(/^Information/);
  // Started before the text is filled in and awaited after it, so the editor's message can't be
  // missed. Two animation frames give the page time to draw the change.
  const isHeard = page.evaluate(
    () =>
      new Promise<void>((resolve) => {
        const drawn = () => requestAnimationFrame(() => requestAnimationFrame(() => resolve()));
        addEventListener('message', ({ data }) => String(data).includes('"change"') && drawn());
      }),
  );
  await editor('Information').fill('Behind the stairs');
  // The text comes from the editor's own frame; no user goes back within these milliseconds.
  await isHeard;
  await page.goBack();
  await press('No');
  await saveLine();

  await page.setViewportSize(tablet.viewport!);
  await press(/^Nameplate/);
  await field('Model number').fill('XG40');
  await press('Add photo');
  await press('Take photo');
  await buttonOn(page, 'Delete photo').waitFor();
  // The deleted picture isn't dropped from the data: the service must still get it, marked
  // `is_deleted: 1`, beside the two numbers.
  await press('Delete photo');
  await press('Delete');
  await shows('Nameplate image deleted.');
  await field('Serial number').fill('Q1');
  await saveLine();
  await shows('Model number: XG40');

  await reload(page);
  await openCategories(app, ORDER);
  await press('Plumbing');
  // The answer and the rating must show on the line's row before the line itself is opened.
  for (const text of ['85 Gallons', 'Repair or Replace'])
    await find('group', 'Water Heater').getByText(text).waitFor();
  await press('Water Heater');
  await shows('Serial number: Q1');
  await answerAtService('Information').toEqual(['<p>Behind the stairs</p>']);
  await answerAtService('Nameplate').toMatchObject({
    modelNumber: 'XG40',
    serialNumber: 'Q1',
    image: { is_deleted: 1 },
  });
  // The removed 50 Gallons is not among the live values, and 85 Gallons is the answer, although it
  // was added as 80 and renamed. The other control was never answered, so its data is empty.
  await atService(app.services, ORDER, (report) =>
    heaterIn(report)
      .line_input_controls?.filter(({ type }) => type === 'Additional Input')
      .map(({ values, data }) => [live(values).map(({ value }) => value), data]),
  ).toEqual([
    [['Natural Gas', 'Electric', 'Propane'], []],
    [['85 Gallons', '40 Gallons', '75 Gallons'], ['85 Gallons']],
  ]);
}, 240_000);
