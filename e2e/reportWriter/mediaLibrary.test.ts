/*
 * Exercises the two file stores of a whole report, its attachments and its media library, on order
 * 1006. `beforeAll` first extends the report at the service and only then signs in. Each test
 * makes changes without a connection, goes online again and polls the service until the result is
 * there. The second test starts on the report screen to which the first one returns with its last
 * press, so their order matters.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, onTestFinished, test } from 'vitest';
import type { MediaItem, Report } from '../../report_writer/document/types';
import { pressChecked } from '../support/accessibility';
import { type App, openApp } from '../support/app';
import { tablet } from '../support/browser';
import {
  atService,
  buttonOn,
  goOffline,
  goOnline,
  guidOf,
  headingOn,
  openReport,
  reload,
  reportAt,
  textOn,
} from '../support/report';
import { inspectPhoto, pickFiles, samplePhoto, sampleVideo } from '../support/sampleMedia';
import { signInOn } from '../support/signIn';

const ORDER = 1006;

let app: App;
let page: Page;

beforeAll(async () => {
  // Opened without signing in, so that the page first reads the report after the templates have
  // been added.
  app = await openApp();
  page = app.page;
  // With a narrative template and a form, the report has every kind of place.
  const [story] = ((await reportAt(app.services, 1002)) as Report).inspectiontemplates;
  const [, form] = ((await reportAt(app.services, 1001)) as Report).inspectiontemplates;
  // Only the Roof category is kept. It is sent under the name Story, which the second test presses
  // to reach it.
  const categories = story?.categories?.filter(({ prompt }) => prompt === 'Roof');
  await app.services.control('POST', '/act', {
    as: 'ben@example.com',
    service: 'rw',
    method: 'POST',
    path: '/V3/update_inspection_templates_data',
    body: {
      guid: guidOf(ORDER),
      inspectiontemplates: [
        { ...story, order: 2, categories: categories?.map((one) => ({ ...one, prompt: 'Story' })) },
        { ...form, order: 3 },
      ],
    },
  });
  await signInOn(page);
  await openReport(app, ORDER);
  // The first test reloads without a connection, which needs a controlling service worker.
  await page.waitForFunction(() => navigator.serviceWorker.controller);
}, 240_000);
afterAll(() => app?.close());

async function press(...names: (string | RegExp)[]) {
  for (const name of names) await pressChecked(buttonOn(page, name));
}

/**
 * The role query also matches elements that are not on display, so only visible ones are kept.
 * `exact` matters for strings and is ignored for patterns.
 */
const find = (role: Parameters<Page['getByRole']>[0], name: string | RegExp) =>
  page.getByRole(role, { name, exact: true }).locator('visible=true');

async function choose(menu: RegExp, option: string) {
  await find('combobox', menu).click();
  await pressChecked(find('option', option));
}

const served = (path?: string) => `${app.services.url}/rw/media/${path}`;

test('a PDF is attached online and a picture offline; both are renamed and deleted', async () => {
  // Returns a poll, not a list: the caller adds the expectation, which is retried. Each entry
  // reads like "Radon online", so title and upload state are checked together.
  const listed = () =>
    atService(app.services, ORDER, ({ attachments = [] }) =>
      attachments.filter((one) => !one.is_deleted).map((one) => `${one.description} ${one.online}`),
    );
  // Serves both the dialog after a pick and the one for renaming.
  const name = async (title: string) => {
    await find('textbox', 'File Name').fill(title);
    await press('DONE');
  };
  // From the disk: a buffer of this size takes half a minute to reach the page on a busy machine.
  const folder = mkdtempSync(join(tmpdir(), 'attachments-'));
  // Registered before the file is written, so the folder goes away even when the test fails.
  onTestFinished(() => rmSync(folder, { recursive: true }));
  const pdf = (size: number) => {
    // The name has a space and a percent sign, both of which need escaping in an address. Each
    // call overwrites the same file with the new size.
    const file = join(folder, 'Roof permit 100%.pdf');
    writeFileSync(file, Buffer.alloc(size));
    return file;
  };

  await press(/^Attachments/);
  await pickFiles(page, 'Add attachment', {
    name: 'notes.txt',
    mimeType: 'text/plain',
    buffer: Buffer.from('x'),
  });
  await textOn(page, 'The file format is invalid.').waitFor();
  // The limit is 20,000,000 bytes inclusive: one byte more is refused, and exactly that many are
  // accepted in the next step.
  await pickFiles(page, 'Add attachment', pdf(20_000_001));
  await textOn(page, 'Selected file is larger than 2MB!').waitFor();
  await pickFiles(page, 'Add attachment', pdf(20_000_000));
  // Blanks don't count as a title. The dialog stays open, so the next call fills the same field.
  await name('  ');
  await textOn(page, 'Please add attachment title').waitFor();
  await name(' Permit ');
  await press('Rename Permit');
  await name('Roof permit');
  await textOn(page, 'File updated').waitFor();

  // Four different changes pile up while offline: a new file, a new title for that unsent file, a
  // new title for a file the service has, and a deletion.
  await goOffline(app);
  await pickFiles(page, 'Add attachment', await samplePhoto(page, 640, 480));
  await name('Sketch');
  await press('Rename Sketch');
  await name('Site sketch');
  await press('Rename Radon test results');
  await name('Radon');
  await press('Delete Floor level readings', 'Delete');
  await textOn(page, 'Attachment removed').waitFor();
  // Reloading before the connection returns shows that the pending changes are kept on the device
  // and not just in memory.
  await reload(page);
  await openReport(app, ORDER);
  await press(/^Attachments/);
  await goOnline(app);
  await listed().toEqual(['Radon online', 'Roof permit online', 'Site sketch online']);
  // The sketch was added last, and the list keeps that order.
  const sketch = (await reportAt(app.services, ORDER))?.attachments?.at(-1);
  expect(await inspectPhoto(page, served(sketch?.onlineUrl), [])).toMatchObject({ width: 640 });

  await press('Delete Roof permit', 'Delete', 'Delete Site sketch', 'Delete');
  await listed().toEqual(['Radon online']);
  // Back to the report screen, where the next test begins.
  await press('Back');
}, 240_000);

/** Every placed copy of a library file, wherever the report holds it. */
function copiesIn({ inspectiontemplates }: Report, uuid: string): MediaItem[] {
  const copies: MediaItem[] = [];
  // Used as a tree walk: the replacer is called for every value at any depth, and the resulting
  // text is thrown away. Deleted copies are collected too, which the last check of the test below
  // relies on.
  JSON.stringify(inspectiontemplates, (_, value) => {
    if (value?.uuid === uuid) copies.push(value);
    // The walk goes down only into what is returned, so leaving this out would end it at the root.
    return value;
  });
  return copies;
}

test('files loaded offline are filtered, paged through, placed in four places and deleted from all', async () => {
  // The two photos differ in size, so the width of a placed copy later tells which of them it came
  // from.
  const [first, last] = [await samplePhoto(page, 400, 300), await samplePhoto(page, 800, 600)];
  const video = await sampleVideo(page, { colors: ['#ff0000', '#0000ff'] });
  await press(/^Report Media Library/);
  // The service's own files must be listed before the connection goes.
  await buttonOn(page, /^Photo 1\b/).waitFor();
  await goOffline(app);
  await pickFiles(
    page,
    'upload media files',
    first,
    { name: 'b.bmp', mimeType: 'image/bmp', buffer: Buffer.from('BM') },
    video,
    last,
  );
  await textOn(page, 'Some file formats are invalid.').waitFor();

  await choose(/^Filter/, 'Unused');
  // The newest files come first, so the video stands between the two photos, and the left arrow
  // leads to number 1. The seven are the three new files and the four from before.
  await press('Video 2');
  await buttonOn(page, 'Play video').waitFor();
  await page.keyboard.press('ArrowLeft');
  // Three of the service's files and the original of an annotated photo were unused before.
  await textOn(page, '1/7').waitFor();
  await press('Back');
  await choose(/^Sort/, 'Oldest');
  // Sorted the other way, four older files come before the three new ones, which leaves the video
  // one of the places 5 to 7.
  await buttonOn(page, /^Video [5-7]$/).waitFor();
  // `choose` takes its option as a plain string, but this one is matched by its beginning.
  await find('combobox', /^Filter/).click();
  await pressChecked(find('option', /^Anna/));
  await pressChecked(find('radio', 'Videos'));
  await buttonOn(page, /^Video 1: The trap drips/).waitFor();
  await press('Back', 'Edit Inspection');

  // Places the first photo of the library into a strip of the current screen. Once placed, it
  // counts as used, so the later calls filter by Used and find the same photo at number 1 again.
  const addPhoto = async (strip: string | RegExp, filter?: string) => {
    const group = find('group', strip).first();
    await group.getByRole('button', { name: 'Library' }).click();
    if (filter) await choose(/^Filter/, filter);
    await find('checkbox', 'Photo 1').click();
    await press('ADD ( 1 )');
    // The library must be gone before the next press, which is meant for the screen behind it.
    await page.getByRole('dialog').waitFor({ state: 'detached' });
  };
  await press('Plumbing', 'Water Heater');
  await addPhoto('Media');
  await press('Back', 'Comments of Water Heater');
  // Ticks the first comment that is not selected yet; its media strip is the second place.
  await find('checkbox', /./).and(page.locator('[aria-checked=false]')).first().click();
  await addPhoto(/^(Add )?Media$/, 'Used');
  await press('Back', 'Back', 'Story', /Introductory text/);
  await addPhoto('Media', 'Used');
  await press('Back', 'Back', 'Findings');
  await addPhoto('Photos of the evidence', 'Used');
  await press('Back');

  await goOnline(app);
  // Counts only files that have an address at the service, so it waits for the uploads and not
  // just for the entries.
  await atService(
    app.services,
    ORDER,
    (report) => report.report_media_library_files?.filter(({ online_url }) => online_url).length,
  ).toBe(7);
  const library = (await reportAt(app.services, ORDER))?.report_media_library_files;
  // The test doesn't know the photo's id. It is recognised as the one file used four times.
  const uuid = String(library?.find(({ times_used }) => times_used === 4)?.uuid);
  const copies = (read: (item: MediaItem) => unknown) =>
    atService(app.services, ORDER, (report) => copiesIn(report, uuid).map(read));
  await copies(({ online }) => online).toEqual(Array(4).fill('online'));
  // A width of 800 shows that all four places hold the later photo, each under an address that
  // really delivers it.
  for (const { onlineUrl } of copiesIn((await reportAt(app.services, ORDER)) as Report, uuid))
    expect(await inspectPhoto(page, served(onlineUrl), [])).toMatchObject({ width: 800 });

  // A separate context has nothing stored, so this device knows the placed copies only from the
  // service.
  const other = await app.context.browser()!.newPage(tablet);
  await other.goto(app.services.url);
  await signInOn(other);
  await openReport({ page: other, services: app.services }, ORDER);
  await buttonOn(other, /^Report Media Library/).click();
  await buttonOn(other, 'Photo 1').locator('img').waitFor({ state: 'attached' });
  for (const name of ['More options', 'Delete']) await pressChecked(buttonOn(other, name));
  for (const name of ['Delete Photo 1', 'Delete', 'DONE']) await pressChecked(buttonOn(other, name));
  await headingOn(other, 'Report media library').waitFor();
  // Deleting from the library flags the copies and leaves them in the report, so four are still
  // found.
  await copies(({ is_deleted }) => is_deleted).toEqual([1, 1, 1, 1]);
  await other.close();
}, 300_000);
