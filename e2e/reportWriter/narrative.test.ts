/*
 * Covers the comments on the lines of a report's Roof category: taking them from the template or
 * the library, writing and editing them, and working without a connection. Every test gets its own
 * app and page from `beforeEach`, and the helpers look up the current `page` whenever they are
 * called. Actions go through the visible page, with the comment text in an iframe of its own.
 * `atLine` and `stored` then poll the service, so a test can go on acting as soon as the stored
 * comment looks right.
 */
import type { Locator, Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { live } from '../../report_writer/document/find';
import type { LineComment, Report } from '../../report_writer/document/types';
import { pressChecked } from '../support/accessibility';
import type { App } from '../support/app';
import { tablet } from '../support/browser';
import {
  atService,
  buttonOn,
  goOffline,
  goOnline,
  guidOf,
  openCategories,
  openSignedIn,
  reload,
  textOn,
} from '../support/report';
import { samplePhoto } from '../support/sampleMedia';

vi.setConfig({ testTimeout: 240_000 });

const ORDER = 1002;

let app: App;
let page: Page;

beforeEach(async () => {
  app = await openSignedIn();
  ({ page } = app);
});
afterEach(async () => {
  await app.close();
});

const press = (name: string | RegExp) => pressChecked(buttonOn(page, name));
/**
 * The default for `where` is evaluated at each call, so it follows the page of the running test.
 * Of several visible matches the first is taken.
 */
const find = (role: Parameters<Page['getByRole']>[0], name: string | RegExp, where: Page | Locator = page) =>
  where.getByRole(role, { name, exact: true }).locator('visible=true').first();
const card = (title: string) => find('group', title);
/**
 * Matches the dialog for a new comment as well as the one for an existing comment.
 */
const form = () => page.getByRole('dialog', { name: /^(Add|Edit) comment$/ });
const library = () => page.getByRole('dialog', { name: 'Comment library' });
/**
 * Locators of the page don't reach into an iframe, so everything inside the editor has to start
 * here.
 */
const editor = (name: string) => page.frameLocator(`iframe[title="${name}"]`);
/**
 * Keys go to whatever has the focus. After a click on the toolbar the focus must be back in the
 * text, or the first letters would be lost.
 */
const caret = () => editor('Comment').locator('.ProseMirror-focused:focus').waitFor();

/**
 * Deleted comments are included, since some checks look at their flags. A line name that doesn't
 * exist throws.
 */
const commentsOf = (report: Report, line: string) =>
  report.inspectiontemplates[0]!.categories!.flatMap(({ lines = [] }) => lines).find(
    ({ prompt }) => prompt === line,
  )!.comments!;
const atLine = <T>(line: string, read: (comments: LineComment[]) => T) =>
  atService(app.services, ORDER, (report) => read(commentsOf(report, line)));
/**
 * Undefined until a comment with this title reaches the service; the caller's expectation is
 * retried meanwhile.
 */
const stored = (line: string, title: string) =>
  atLine(line, (comments) => comments.find((comment) => comment.title === title));
/**
 * Searches the raw text of all entries, so words from the body of a comment are found as well as a
 * title.
 */
const inLibrary = (title: string) =>
  expect
    .poll(
      async () => JSON.stringify(await app.services.control('GET', '/records/library-entry?list=comment')),
      {
        timeout: 30_000,
      },
    )
    .toContain(title);

async function openLine(name: string) {
  await openCategories(app, ORDER);
  await press(/^Roof/);
  await press(name);
}

async function choose(field: Locator, option: string) {
  await field.click();
  await pressChecked(find('option', option));
}

async function chooseTag(name: string) {
  await choose(find('combobox', /^Tags/), name);
  // Puts the list of tags away before the form is used further.
  await page.keyboard.press('Escape');
}

/**
 * Only for a save that succeeds, because it waits for the form to close. The refused save below
 * presses the button directly.
 */
async function save() {
  await find('button', 'SAVE', form()).click();
  await form().waitFor({ state: 'detached' });
}

/** For a comment that came with the template. */
async function addToReport(title: string) {
  await pressChecked(find('button', 'Add to report', card(title)));
  // The card changes a moment after the press, and callers go on to use its new state.
  await card(title).getByText('Not in the report').waitFor({ state: 'detached' });
}

async function remove(title: string) {
  await find('button', 'Edit comment', card(title)).click();
  await press('REMOVE FROM REPORT');
  await press('Delete');
  await form().waitFor({ state: 'detached' });
}

test('an empty line opens the library: pages, search, a picked value, two comments', async () => {
  const preset = 'Gutters hold water';
  // Reads the published report as its readers get it. A comment that merely stands in the template
  // must not be in there; it appears once added.
  const isRead = () =>
    expect.poll(async () => {
      const report = await fetch(`${app.services.url}/report/?guid=${guidOf(ORDER)}`);
      return (await report.text()).includes(preset);
    });
  await openLine('Gutters');
  await isRead().toBe(false);
  await addToReport(preset);
  await isRead().toBe(true);
  // Leaves the line without comments, which is what makes the library open by itself on the next
  // visit.
  await remove(preset);
  await textOn(page, 'No comments added.').waitFor();
  await press('Back');
  await press('Gutters');
  await find('combobox', 'Filter by tags: Roof').waitFor();
  const rows = library().getByRole('checkbox');
  // The wheel scrolls what is under the pointer, so the pointer has to be over the list. Waiting
  // for the tenth row also makes sure that the first rows have loaded.
  await rows.nth(9).hover();
  // Scrolls anew at each try of the poll, as one turn of the wheel may come before the list can
  // grow.
  const scrollOn = async () => {
    await page.mouse.wheel(0, 1000);
    return rows.count();
  };
  await expect.poll(scrollOn).toBeGreaterThan(10);

  const search = async (text: string) => {
    await find('searchbox', 'Search').fill(text);
    await page.keyboard.press('Enter');
  };
  const [plain, located] = ['Split vent boot', 'Split vent boot, with location'];
  await search('vent boot');
  await expect.poll(() => rows.count()).toBe(2);
  // not searched for: the rows stay under the finger
  await find('searchbox', 'Search').fill('no such finding');
  // The plain title is ticked, unticked and ticked again, and the located one is ticked once. Both
  // end up selected, with the located one now the earlier pick.
  for (const title of [plain, located, plain, plain]) await find('checkbox', title).click();
  // A search without results must not lose the ticks: the button below still offers to add two.
  await search('no such finding');
  await textOn(page, 'No comments in library.').waitFor();
  await search('split');
  await find('combobox', /^Dropdown/, card(located)).click();
  const option = page.getByRole('option').nth(1);
  // Read before the click, since the list of options closes with it.
  const picked = await option.innerText();
  await option.click();
  await press('ADD ( 2 )');
  await library().waitFor({ state: 'detached' });
  // `live` leaves out the comment removed earlier. The order is not at issue here, so the titles
  // are sorted.
  await atLine('Gutters', (comments) =>
    live(comments)
      .map(({ title }) => title)
      .sort(),
  ).toEqual([plain, located]);
  await atLine('Gutters', (comments) =>
    comments.find(({ title }) => title === located)?.comment_dropdowns?.map((each) => each.selected_value),
  ).toContain(picked);
  // The first card is the located one, in keeping with the order of the ticks that remained.
  expect(
    await page
      .getByRole('group', { name: /^Split/ })
      .locator('visible=true')
      .first()
      .getAttribute('aria-label'),
  ).toBe(located);

  await press('COMMENT LIBRARY');
  await search('vent boot');
  // A comment that the line already has can't be picked a second time.
  expect(await find('checkbox', plain).isDisabled()).toBe(true);
});

test('writes a comment with fields, fills it on the card, moves, edits and removes it', async () => {
  const moss = () => stored('Roof Covering', 'Moss');
  await openLine('Roof Covering');
  await page.setViewportSize(tablet.viewport!);
  await press('+ NEW COMMENT');
  await find('textbox', 'Title').fill('Moss');
  // A title alone is not enough, because the tags are still missing.
  await press('SAVE');
  await textOn(page, 'Tags and either a title or a comment are required.').waitFor();

  const toolbar = find('group', 'Comment', form());
  await editor('Comment').getByRole('textbox', { name: 'Comment' }).click();
  // The formats are switched on before any text exists, so they apply to what is typed next.
  for (const name of ['Bulleted list', 'Bold', 'Red']) await find('button', name, toolbar).click();
  await caret();
  await page.keyboard.type('Growth is ');
  await find('button', 'Add dropdown', toolbar).click();
  // The dropdown must be in the text before the next field is added. The stored text is expected
  // to have them in this order.
  await editor('Comment').getByRole('textbox', { name: 'Dropdown' }).waitFor();
  await find('button', 'Text input', toolbar).click();
  await editor('Comment').getByRole('button', { name: 'Select option' }).click();
  await press('Edit options');
  for (const [index, option] of ['light', 'XXX dense', 'heavy'].entries()) {
    await press('Add option');
    await find('textbox', `Text of option ${index + 1}`).fill(option);
  }
  // The comment form behind this dialog has a SAVE button too, so the search is limited to the
  // dialog.
  await page
    .getByRole('dialog', { name: 'Edit dropdown options' })
    .getByRole('button', { name: 'SAVE' })
    .click();
  await pressChecked(page.getByRole('radio', { name: 'light' }));
  await chooseTag('Roof');
  for (const name of ['Save to library', 'Save to template']) await pressChecked(find('checkbox', name));
  await save();
  // The two lookaheads accept the bold and the colour markup in either nesting order. After them
  // come the typed words, the dropdown and the text field.
  await moss().toMatchObject({
    comment_text: expect.stringMatching(
      /^<ul><li>(?=.*<(b|strong)>)(?=.*color).*Growth is .*\[dropdown .*\[textbox /,
    ),
    comment_dropdowns: [{ selected_value: 'light' }],
    tags: [{ name: 'Roof' }],
    add_to_template: true,
  });
  // Looks for the body text, as evidence that the content was saved to the library and not only a
  // title.
  await inLibrary('Growth is');

  const dropdown = find('combobox', /^Dropdown/, card('Moss'));
  // The quotation marks must survive inside the bracketed field, where a semicolon ends the value.
  await find('textbox', 'Text input', card('Moss')).fill('12" x 8"');
  await choose(dropdown, 'heavy');
  await moss().toMatchObject({
    comment_text: expect.stringContaining('value:12" x 8";'),
    comment_dropdowns: [{ selected_value: 'heavy' }],
  });
  await dropdown.click();
  await press('Edit options');
  await press('Delete option 2');
  await press('Delete');
  await press('SAVE');
  // The selected option, heavy, is the one that is gone. The selection falls back to the row of
  // dashes, and the other two options stay.
  await moss().toMatchObject({
    comment_dropdowns: [{ selected_value: '-------------', dropdowns_values: ['light', 'XXX dense'] }],
  });

  // The wait starts before the click, or the event could pass unnoticed.
  const chooser = page.waitForEvent('filechooser');
  await find('button', 'Device', card('Moss')).click();
  await (await chooser).setFiles(await samplePhoto(page, 800, 600));
  await find('button', 'Photo 1', card('Moss')).waitFor();
  await find('button', 'Collapse', card('Moss')).click();
  // A collapsed card shows its photos only as a count.
  await textOn(page, '1 photo').waitFor();
  await find('button', 'Move down', card('Moss')).click();
  await moss().toMatchObject({ order: 2, is_expanded: 0 });

  await find('button', 'Edit comment', card('Moss')).click();
  await press('AI Comment Helper');
  await press('GENERATE');
  // One of twenty uses is gone after the first text.
  await textOn(page, '(19/20 left)').waitFor();
  await press('USE COMMENT');
  // The suggestion must have reached the editor before the form is saved.
  await editor('Comment')
    .getByText(/Roof Covering/)
    .waitFor();
  await save();
  // Editing the text must not undo the earlier move.
  await moss().toMatchObject({ order: 2, comment_text: expect.stringContaining('Roof Covering') });
  await remove('Moss');
  // Removing a comment flags it and its photo; both stay in the stored report.
  await moss().toMatchObject({ is_deleted: 1, comment_input_controls: [{ data: [{ is_deleted: 1 }] }] });
});

test('offline all is kept over a reload, and arrives later', async () => {
  await openLine('Roof Covering');
  await goOffline(app);
  await find('textbox', 'Dropdown', card('Remaining life')).fill('hardly any');
  await find('button', 'Move up', card('Remaining life')).click();
  // Scrolls the list down, so that the new card would be above the visible part unless the list
  // moves to it after saving.
  await find('button', 'Camera', card('Damaged shingles')).scrollIntoViewIfNeeded();
  await press('+ NEW COMMENT');
  await find('textbox', 'Title').fill('Hail marks');
  await editor('Comment').getByRole('textbox', { name: 'Comment' }).click();
  await find('button', 'Bold', form()).click();
  await caret();
  await page.keyboard.type('Dents: ');
  await find('button', 'Text input', form()).click();
  await editor('Comment').getByRole('textbox', { name: 'Text input' }).fill('twelve');
  await chooseTag('Roof');
  await find('checkbox', 'Save to library').click();
  await save();
  // The list was scrolled down, and shows the new card.
  await expect.poll(async () => (await card('Hail marks').boundingBox())!.y).toBeGreaterThan(0);
  // Added and removed again while offline. The service must end up with the comment flagged as
  // deleted and not selected.
  await addToReport('Damaged shingles');
  await remove('Damaged shingles');

  // A list is emptied at the service only by sending an empty one.
  await find('button', 'Edit comment', card('Remaining life')).click();
  // Monitor was the section already chosen, so picking it again takes it off and leaves none.
  await choose(find('combobox', /^Summary Section/), 'Monitor');
  await page.keyboard.press('Escape');
  await save();

  // Still offline, so everything checked next comes from what the browser has stored.
  await reload(page);
  await openLine('Roof Covering');
  expect(await find('textbox', 'Text input', card('Hail marks')).inputValue()).toBe('twelve');
  // `count` doesn't wait. The check before it has already waited for a card, so the list is there
  // and a zero means something.
  expect(await card('Damaged shingles').count()).toBe(0);
  expect(await find('textbox', 'Dropdown', card('Remaining life')).inputValue()).toBe('hardly any');
  await goOnline(app);
  // Bold was on when the field was inserted, so the field sits inside the strong element with its
  // value.
  await stored('Roof Covering', 'Hail marks').toMatchObject({
    is_selected: 1,
    comment_text: expect.stringMatching(/^<p><strong>Dents: \[textbox .*value:twelve;/),
  });
  await stored('Roof Covering', 'Damaged shingles').toMatchObject({ is_deleted: 1, is_selected: 0 });
  await stored('Roof Covering', 'Remaining life').toMatchObject({
    order: 1,
    summaries: [],
    comment_dropdowns: [{ selected_value: 'hardly any' }],
  });
  await inLibrary('Hail marks');
});
