/*
 * Tests the rich text of a report, which is shown and edited inside iframes, while toolbar, option
 * lists and dialogs belong to the page around them. Each test opens an app of its own, because the
 * first two change a report at the service before signing in downloads it. Most steps therefore
 * switch between a frame and the page, and wait for the caret in the frame before they type. The
 * stored text is then compared with exact strings or patterns, to show what editing may change and
 * what it must leave alone.
 */
import type { FrameLocator, Locator, Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import type { Report } from '../../report_writer/document/types';
import { expectAccessible, pressChecked } from '../support/accessibility';
import { type App, openApp } from '../support/app';
import { tablet } from '../support/browser';
import {
  atService,
  buttonOn,
  guidOf,
  headingOn,
  openCategories,
  reportAt,
  switchWorkMode,
  textOn,
} from '../support/report';
import { signInOn } from '../support/signIn';

const UPDATE = '/V3/update_inspection_templates_data';

let app: App;
let page: Page;

beforeEach(async () => {
  app = await openApp();
  ({ page } = app);
});
afterEach(async () => {
  await app.close();
});

const frame = (name: string) => page.frameLocator(`iframe[title="${name}"]`);
const fieldIn = (where: FrameLocator | Locator | Page, name: string) =>
  where.getByRole('textbox', { name, exact: true });
const press = (name: string | RegExp) => pressChecked(buttonOn(page, name));
const categoryOf = (report: Report, name: string) =>
  report.inspectiontemplates[0]!.categories!.find(({ prompt }) => prompt === name)!;

/** The editor takes the focus by a message, after it has loaded and after each press in the toolbar. */
const caretIn = (editor: FrameLocator) => editor.locator('.ProseMirror-focused:focus').waitFor();

/**
 * The accessibility check needs a real Frame, which a FrameLocator is not; the way there leads
 * through the iframe element that owns it.
 */
async function expectAccessibleIn(editor: FrameLocator) {
  const element = await editor.owner().elementHandle();
  await expectAccessible((await element!.contentFrame())!);
}

/**
 * Acts under Ben's account past the app's screen. It serves both for changes to a report and for
 * using up the quota of generated comments.
 */
const byColleague = (path: string, body: object) =>
  app.services.control('POST', '/act', { as: 'ben@example.com', service: 'rw', method: 'POST', path, body });

/** Another program writes the category's text. Do it before signing in, which downloads the reports. */
async function writeElsewhere(orderId: number, name: string, text: (old: string) => string) {
  const report = (await reportAt(app.services, orderId))!;
  // The callback gets the present text, or an empty one if there is none, and can so put something
  // before it or replace it altogether.
  const { uuid, introductory_text } = categoryOf(report, name);
  await byColleague(UPDATE, {
    guid: guidOf(orderId),
    inspectiontemplates: [
      {
        template_guid: report.inspectiontemplates[0]!.template_guid,
        categories: [{ uuid, introductory_text: text(introductory_text ?? '') }],
      },
    ],
  });
}

test('fills an introductory text in the view, and goes on in the editor', async () => {
  const roof = <T>(read: (category: ReturnType<typeof categoryOf>) => T) =>
    atService(app.services, 1002, (report) => read(categoryOf(report, 'Roof')));
  const text = () => roof((category) => category.introductory_text);
  // Markup from another program, set before the category's own text. After the text has been
  // edited behind it, it must still be there character for character.
  const foreign =
    '<div id="n"><font face="Verdana">See</font>&nbsp;<a href="https://example.com/">the guide</a></div>';
  await writeElsewhere(1002, 'Roof', (old) => foreign + old);
  await signInOn(page);
  await openCategories(app, 1002);
  await press(/^Roof/);
  await press(/Introductory text/);

  const view = frame('Introductory text');
  // A press on the link must not lead the frame away: the fields of the same view are used right
  // after it.
  await view.getByText('the guide').click();
  await fieldIn(view, 'Text input').pressSequentially('12" <b>;');
  await view.getByRole('button', { name: 'Select option' }).click();
  // The list of options opens on the page and not in the frame, so it is looked up there, while
  // the button that shows the choice is in the view.
  await pressChecked(page.getByRole('radio', { name: 'from the ground' }));
  await view.getByRole('button', { name: 'Select option: from the ground' }).waitFor();
  // The semicolon ends a value in the stored text, so the field drops a typed one: 12" <b>;
  // becomes 12" <b>.
  expect(await fieldIn(view, 'Text input').inputValue()).toBe('12" <b>');
  // A space is stored after the < so that the value can't be read as a tag; the field itself shows
  // the text without that space.
  await text().toContain('value:12" < b>;');
  await roof((category) => category.introductory_text_dropdowns![0]!.selected_value).toBe('from the ground');

  await expectAccessibleIn(view);
  // Edit is pressed straight after this, so the editor must start with 15 even if the view has
  // only just been told of it.
  await fieldIn(view, 'Text input').fill('15');
  await press('Edit');
  const editor = frame('Introductory text editor');
  await caretIn(editor);
  expect(await fieldIn(editor, 'Text input').inputValue()).toBe('15');
  await page.keyboard.press('Enter');
  for (const name of ['Bulleted list', 'Bold', 'Red']) await press(name);
  // A press in the toolbar takes the focus away from the text. Typing before the caret is back
  // would lose the first letters.
  await caretIn(editor);
  await page.keyboard.type('Moss: ');
  await press('Add dropdown');
  // Counted from 0, so this is the second dropdown; the category's own text already has one.
  await fieldIn(editor, 'Dropdown').nth(1).waitFor();
  await page.keyboard.press('Backspace');
  await fieldIn(editor, 'Dropdown').nth(1).waitFor({ state: 'detached' });
  await press('Undo');
  await fieldIn(editor, 'Dropdown').nth(1).waitFor();
  await expectAccessibleIn(editor);

  await editor.getByRole('button', { name: 'Select option' }).nth(1).click();
  await press('Edit options');
  for (const [index, option] of ['heavy', 'wrong', 'light'].entries()) {
    await press('Add option');
    await fieldIn(page, `Text of option ${index + 1}`).fill(option);
  }
  await press('Delete option 2');
  await textOn(page, 'Are you sure you want to delete (wrong)?').waitFor();
  await press('Delete');
  // With 'wrong' gone, 'light' has moved up to be option 2. The arrow key then puts it before
  // 'heavy', which gives the saved order light, heavy.
  await buttonOn(page, 'Move option 2').press('ArrowUp');
  await press('SAVE');
  await roof((category) => category.introductory_text_dropdowns![1]?.dropdowns_values).toEqual([
    'light',
    'heavy',
  ]);
  await pressChecked(page.getByRole('radio', { name: 'heavy' }));
  await expect.poll(() => fieldIn(editor, 'Dropdown').nth(1).inputValue()).toBe('heavy');
  await press('Back');
  await view.getByRole('button', { name: 'Select option: heavy' }).waitFor();
  // The pattern is tied to the end of the text: the new list follows the old content, and the
  // dropdown is stored as a placeholder with an identifier of 36 characters.
  await text().toMatch(
    /<ul><li><font color="#FF0000"><strong>Moss: \[dropdown [\w-]{36}\]<\/strong><\/font><\/li><\/ul>$/,
  );
  await text().toContain(foreign);

  // The other ways out: the back key in the editor, and the arrow in the view.
  await page.setViewportSize(tablet.viewport!);
  await press('Edit');
  await caretIn(editor);
  await page.keyboard.type(' behind');
  await page.keyboard.press('Escape');
  await view.getByText('behind').waitFor();
  // The arrow is pressed at once after this, so leaving the view must not drop the last value.
  await fieldIn(view, 'Text input').fill('16');
  await press('Next: Roof Covering');
  await text().toMatch(/value:16;.*\] behind</);
});

test('writes the additional information, in a text that tries to run', async () => {
  const NAME = 'About This Report';
  // Would send the page a change with the text 'ran', so the checks of the stored text would show
  // it if it took effect. The backticks avoid double quotes, which would end the onerror attribute
  // around it.
  const run = 'parent.postMessage(JSON.stringify({type:`change`,text:`ran`}),`*`)';
  const hostile =
    `<script>${run}</script><meta http-equiv="refresh" content="0;url=https://example.com/">` +
    `<P>Kept [dropdown a]<img src="x" onerror="${run}"></P><p>End</p>`;
  await writeElsewhere(1001, NAME, () => hostile);
  await signInOn(page);
  await openCategories(app, 1001);
  const editor = frame('Additional information');
  const open = async () => {
    await press(new RegExp(`^${NAME}`));
    await caretIn(editor);
  };
  const closed = () => headingOn(page, 'Additional information').waitFor({ state: 'detached' });

  await open();
  await editor.getByText('Kept [dropdown a]').waitFor();
  await press('SAVE');
  await closed();
  await open();
  await page.keyboard.type(' discarded');
  await press('Back');
  await press('Yes');
  await closed();

  const text = () => atService(app.services, 1001, (report) => categoryOf(report, NAME).introductory_text);
  // Covers both visits so far: saving without an edit must not rewrite the text, not even its
  // capital P, and the discarded words must not arrive.
  await text().toBe(hostile);

  await open();
  await page.keyboard.type('!');
  await editor.getByText('End!').waitFor();
  await press('SAVE');
  // A real edit does rewrite the text: the script and the onerror handler are gone and the tags
  // are in lower case, while '[dropdown a]' stays as plain words.
  await text().toMatch(/^<meta [^>]+><p>Kept \[dropdown a\]<img src="x"><\/p><p>End!<\/p>$/);

  await open();
  await page.keyboard.press('ControlOrMeta+a');
  await page.keyboard.press('Backspace');
  await editor.getByText('End!').waitFor({ state: 'detached' });
  await press('SAVE');
  await text().toBe('');
});

test('generates a comment, edits and uses it; then without an answer, a quota and a connection', async () => {
  await signInOn(page);
  await openCategories(app, 1001);
  await press(/^Plumbing/);
  await press(/^Water Heater/);
  await page
    .getByRole('tab', { name: /Comments/i })
    .locator('visible=true')
    .click();
  await press('+ NEW COMMENT');
  await press('AI Comment Helper');
  const helper = page.getByRole('dialog', { name: 'AI Comment Helper' });
  // Without a title there is only a message. The count of 19 after the next press shows that this
  // try took nothing from the quota.
  await press('GENERATE');
  await textOn(page, 'Please provide title to generate comment.').waitFor();
  await fieldIn(helper, 'Title').fill('Rusty tank');
  await helper.getByRole('checkbox', { name: 'Longer' }).click();
  await press('GENERATE');
  await textOn(page, '(19/20 left)').waitFor();
  const comment = fieldIn(helper, 'Comment');
  expect(await comment.inputValue()).toMatch(/\(Plumbing, Water Heater\): Rusty tank\. Such conditions/);
  // Typed over the generated text, with a bracketed tag and a line break, to follow both into the
  // editor and the stored comment.
  await comment.fill('Rust <b>\nCall');

  const match = { service: 'rw', path: '/generate-comment' };
  await app.services.control('POST', '/faults', { match, fault: 'no-answer' });
  await press('REGENERATE');
  await textOn(page, 'AI Service Unavailable.').waitFor({ timeout: 60_000 });
  await app.services.control('DELETE', '/faults');
  // The unanswered request must not cost anything, and the comment edited by hand must still be
  // there for USE COMMENT.
  await textOn(page, '(19/20 left)').waitFor();
  await press('USE COMMENT');
  await frame('Text').getByText('Rust <b>').waitFor();
  expect(await fieldIn(page, 'Title').inputValue()).toBe('Rusty tank');

  // Runs from 19 down to 2, which makes 18 calls and leaves one. The user's next GENERATE takes
  // that last one, hence 0 of 20: both accounts draw on the same quota.
  for (let left = 19; left > 1; left--) await byColleague('/generate-comment', { title: 'Other' });
  await press('AI Comment Helper');
  await press('GENERATE');
  await textOn(page, '(0/20 left)').waitFor();
  expect(await buttonOn(page, 'REGENERATE').isDisabled()).toBe(true);
  await helper.getByRole('button', { name: 'Close' }).click();
  await press('SAVE');
  // The tag is stored as escaped text and the line break as <br>. Searching the category as JSON
  // spares finding the comment's place; the snippet holds no quotes that JSON would change.
  await atService(app.services, 1001, (report) => JSON.stringify(categoryOf(report, 'Plumbing'))).toContain(
    '<p>Rust &lt;b&gt;<br>Call</p>',
  );
  // After saving, the focus must land on the new comment, so that keyboard users go on from there.
  await page.waitForFunction(() => document.activeElement?.ariaLabel === 'Rusty tank');

  await switchWorkMode(page);
  await press('+ NEW COMMENT');
  await press('AI Comment Helper');
  await textOn(page, 'AI Service Unavailable.').waitFor();
  // In this work mode the helper must answer with the message alone and not open its dialog.
  expect(await helper.count()).toBe(0);
});
