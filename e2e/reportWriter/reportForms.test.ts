/*
 * Fills in the order's form on one page, first offline and at phone size, then adds photos and
 * signs by touch, mouse, typed name and camera. Results are read back from the service, and for
 * signatures from the pixels or size of the stored picture. The tests share the page, the order
 * and the id of the last signature, and each starts on the screen where the one before stopped, so
 * they depend on their order.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { MediaItem, PDFDataEntry, Report } from '../../report_writer/document/types';
import { GetUTCTime } from '../../report_writer/foundation/timeStamps';
import { pressChecked } from '../support/accessibility';
import type { App } from '../support/app';
import { phone, tablet, withCamera } from '../support/browser';
import {
  atService,
  buttonOn,
  goOffline,
  goOnline,
  guidOf,
  headingOn,
  openCategories,
  openSignedIn,
  reload,
  reportAt,
  textOn,
} from '../support/report';
import { inspectPhoto, type Spot, samplePhoto } from '../support/sampleMedia';

/** Its form is blank. */
const ORDER = 1010;

let app: App;
let page: Page;

beforeAll(async () => {
  app = await openSignedIn();
  page = app.page;
  await withCamera(app.context);
  await openCategories(app, ORDER);
});
afterAll(() => app?.close());

/**
 * Presses the names one after another, so a single call can walk through several screens; each
 * button is looked up only when its turn comes.
 */
async function press(...names: (string | RegExp)[]) {
  for (const name of names) await pressChecked(buttonOn(page, name));
}
/**
 * `first()` keeps the locator to one element where several visible ones share a name. `exact` has
 * no effect on a regular expression, so patterns need their own anchors.
 */
const control = (role: 'textbox' | 'checkbox' | 'radio' | 'tab' | 'img', name: string | RegExp) =>
  page.getByRole(role, { name, exact: true }).locator('visible=true').first();

/**
 * Puts the form fields of all templates into one object by `merge_id`. Templates without
 * `pdf_data` add nothing, and if an id occurs twice the later entry wins.
 */
const entriesOf = (report: Report): Record<string, PDFDataEntry> =>
  Object.fromEntries(
    report.inspectiontemplates
      .flatMap(({ pdf_data }) => pdf_data ?? [])
      .map((entry) => [entry.merge_id, entry]),
  );
const valuesOf = (report: Report) =>
  Object.fromEntries(Object.entries(entriesOf(report)).map(([id, { value }]) => [id, value]));
/**
 * Before the first photo there is no such value, and the list is empty.
 */
const photosOf = (report: Report) => (valuesOf(report).evidence_photos ?? []) as MediaItem[];

/**
 * Set by `uploaded` and carried across the tests. It tells a new signature from the one still
 * stored at the service.
 */
let lastSignature: string | undefined;

/** Waits until the service holds a new signature of the client with its file, and gives that file's address. */
async function uploaded(typeOfSign: string) {
  await buttonOn(page, 'Client: signed').waitFor();
  const signatureOf = (report: Report) => valuesOf(report).client_signature as MediaItem | undefined;
  // As long as the service has the old signature, or none, this gives undefined, which fails the
  // match and keeps the wait going. At first both ids are undefined, so a missing signature isn't
  // taken for a new one.
  await atService(app.services, ORDER, (report) =>
    signatureOf(report)?.id === lastSignature ? undefined : signatureOf(report),
  ).toMatchObject({ typeOfSign, online: 'online' });
  // The match above hands back no value, so the report is read once more for the id and the
  // address.
  const { id, onlineUrl } = signatureOf((await reportAt(app.services, ORDER)) as Report) as MediaItem;
  lastSignature = id;
  return `${app.services.url}/rw/media/${onlineUrl}`;
}

/**
 * Opens the signed field, clears it and confirms, which leaves the client's empty pad on the
 * screen.
 */
const signAgain = () => press('Client: signed', 'CLEAR', 'Clear');

/** The pad's size, and the points of the window at shares of it. */
async function padBox() {
  const box = (await control('img', 'Signature pad').boundingBox())!;
  // Shares run from 0 to 1 from the top left corner: with x 10 and width 200, a share of 0.25
  // gives 10 + 50 = 60.
  return { ...box, at: (x: number, y: number) => ({ x: box.x + x * box.width, y: box.y + y * box.height }) };
}

async function inkAt(url: string, ...spots: Spot[]) {
  const { pixels, ...picture } = await inspectPhoto(page, url, spots);
  // Only the alpha value, the fourth of a pixel, counts: the picture is transparent where nothing
  // was drawn, and above 128 is taken as ink whatever the colour.
  return { ...picture, ink: pixels.map(([, , , alpha]) => Number(alpha) > 128) };
}

test('a form is filled in and signed offline, outlasts a reload, and reaches the service', async () => {
  await press('Property');
  await goOffline(app);
  await press('Date of inspection: mm/dd/yyyy');
  await pressChecked(control('radio', /, \w+ 15$/));
  await press('Confirm');
  // An emptied field is an answer too: '' must outlast the reload and reach the service.
  await control('textbox', 'Inspection company').fill('');
  // Typed key by key so that the field filters the input as it comes: the year stops at four
  // digits, 19875 becoming 1987, and the area loses its comma, "-,.5" becoming "-.5".
  await control('textbox', 'Year built').pressSequentially('19875');
  await control('textbox', 'Floor area in square feet').pressSequentially('-,.5');
  // As when a keyboard opens.
  await page.setViewportSize({ width: 390, height: 400 });
  await expect
    .poll(
      async () => {
        const field = (await control('textbox', 'Floor area in square feet').boundingBox())!;
        // The gap between the field's lower edge and the button's upper edge. Above zero means the
        // button doesn't cover the field; it is polled because the layout settles some time after
        // the resize.
        return (await buttonOn(page, 'Next: Findings').boundingBox())!.y - field.y - field.height;
      },
      { timeout: 10_000 },
    )
    .toBeGreaterThan(0);
  await page.setViewportSize(phone.viewport!);
  // Slab is chosen, cleared and replaced, so only Basement may reach the service.
  await pressChecked(control('radio', 'Slab'));
  await press('Clear Slection');
  await pressChecked(control('radio', 'Basement'));
  await control('checkbox', 'The house is furnished and occupied').click();
  await control('textbox', 'Buildings inspected').fill('House and shed');

  await press('Next: Findings');
  await control('checkbox', 'Evidence of wood-destroying insects').click();
  await control('textbox', 'What was seen, and where').fill('Tubes\nin the garage');
  await control('checkbox', 'Signs of an earlier treatment').click();
  await control('textbox', 'Year of the treatment').fill('2011');
  // Unticking doesn't delete the year given under it: 2011 stays in the data, but its entry gets
  // `show_in_pdf: 0`.
  await control('checkbox', 'Signs of an earlier treatment').click();
  await press('Information on G');
  await textOn(page, 'Garage').waitFor();
  await press('Close');
  // The mouse drags the table sideways, and ticks nothing by that.
  const cell = control('checkbox', 'A, Mud tubes');
  // Puts the pointer on the middle of the cell, which is where the drag starts.
  await cell.hover();
  const before = (await cell.boundingBox())!;
  await page.mouse.down();
  // Ends 100 pixels left of the middle. The check below asks for a shift of more than 90, which
  // leaves some room for the start of the drag.
  await page.mouse.move(before.x + before.width / 2 - 100, before.y + 20, { steps: 4 });
  await page.mouse.up();
  expect((await cell.boundingBox())!.x).toBeLessThan(before.x - 90);
  await control('checkbox', 'G, Repair').click();
  const photo = await samplePhoto(page, 400, 300);
  // The wait starts together with the press; started afterwards, it could miss the event.
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), press('Device')]);
  // The same picture twice must give two photos, not one.
  await chooser.setFiles([photo, photo]);
  await textOn(page, 'Photos of the evidence (2)').waitFor();

  await press('Next: Limits of This Inspection');
  await textOn(page, 'not a warranty').waitFor();
  await press('Next: Signatures', 'Inspector: Tap here to sign');
  await control('img', 'Signature pad').tap();
  // The screen is left once the signature, and so all before it, is on disk.
  await press('ACCEPT');
  await buttonOn(page, 'Inspector: signed').waitFor();

  // Still offline, so the answers shown after the reload can't have come from the service.
  await reload(page);
  await openCategories(app, ORDER);
  await press('Signatures');
  await buttonOn(page, 'Inspector: signed').locator('img').waitFor({ state: 'attached' });
  await press('Back', 'Property');
  await buttonOn(page, /^Date of inspection: \d\d\/15\/\d{4}$/).waitFor();
  expect(await control('textbox', 'Inspection company').inputValue()).toBe('');
  expect(await control('textbox', 'Buildings inspected').inputValue()).toBe('House and shed');

  await goOnline(app);
  const today = new Date();
  // Compares the whole set of values, so an unexpected answer fails too, such as a tick left by
  // dragging the table. The date is stored as noon local time on the chosen day, written in UTC.
  await atService(app.services, ORDER, valuesOf).toEqual({
    inspection_date: new Date(today.getFullYear(), today.getMonth(), 15, 12).toISOString(),
    company_name: '',
    structures: 'House and shed',
    year_built: '1987',
    floor_area: '-.5',
    foundation: 'Basement',
    occupied: true,
    evidence_found: true,
    evidence_notes: 'Tubes\nin the garage',
    treated_before: false,
    treatment_year: '2011',
    garage_repair: true,
    evidence_photos: Array(2).fill(expect.objectContaining({ online: 'online' })),
    inspector_signature: expect.objectContaining({ online: 'online', typeOfSign: 'touchPad' }),
  });
  await atService(app.services, ORDER, entriesOf).toMatchObject({
    treatment_year: { show_in_pdf: 0 },
    evidence_photos: { order: 5, element_label: 'Photos of the evidence' },
  });
});

test("a form's photos are taken, reordered and deleted on a tablet", async () => {
  await page.setViewportSize(tablet.viewport!);
  await press('Next: Findings', 'Camera', 'Take photo');
  await buttonOn(page, 'Gallery, 1').waitFor();
  await press('Done');
  // The two files chosen earlier and the one just taken.
  await atService(app.services, ORDER, (report) => photosOf(report).length).toBe(3);
  // The ids are noted in their first order, before anything is moved or deleted.
  const [first, second, third] = photosOf((await reportAt(app.services, ORDER)) as Report).map(
    ({ id }) => id,
  );

  await press('Open Photos of the evidence (3)', 'More options', 'Reorder Media');
  // Photo 1 changes places with Photo 2, giving second, first, third. Photo 3 is then deleted, but
  // stays in the data with `is_deleted: 1`.
  await buttonOn(page, 'Move Photo 1').press('ArrowRight');
  await press('DONE', 'More options', 'Delete', 'Delete Photo 3', 'DONE', 'Ok');
  await headingOn(page, 'Photos of the evidence ( 2 )').waitFor();
  await atService(app.services, ORDER, photosOf).toMatchObject([
    { id: second, is_deleted: 0 },
    { id: first, is_deleted: 0 },
    { id: third, is_deleted: 1, online: 'online' },
  ]);
  // The next test expects to start on the signatures screen.
  await press('Back', 'Next: Limits of This Inspection', 'Next: Signatures');
});

test('the client signs by touch on the turned pad, and by mouse in a window that changes its size', async () => {
  await page.setViewportSize(phone.viewport!);
  await press('Client: Tap here to sign');
  const pad = await padBox();
  // Playwright's own touchscreen can only tap, so strokes and a second finger are sent as raw
  // touch events.
  const session = await app.context.newCDPSession(page);
  // The index serves as the finger's id, so the points must keep their order from one event to the
  // next.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
    session.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: touchPoints.map((at, id) => ({ ...at, id })),
    });
  // Towards the top of the screen, while a palm comes to rest and slides. Then a dot.
  await touch('touchStart', pad.at(0.25, 0.5));
  // The first finger is listed again because it is still down; the palm joins as the second.
  await touch('touchStart', pad.at(0.25, 0.5), pad.at(0.75, 0.75));
  for (const y of [0.4, 0.3, 0.2]) await touch('touchMove', pad.at(0.25, y), pad.at(0.75, y + 0.25));
  await touch('touchEnd');
  await touch('touchStart', pad.at(0.5, 0.9));
  await touch('touchEnd');
  await press('ACCEPT');
  // The picture is turned against the screen: pad (x, y) lands at (1 - y, x). The stroke at x 0.25
  // from y 0.5 to 0.2 thus covers (0.7, 0.25), and the dot at (0.5, 0.9) lands at (0.1, 0.5). Of
  // the blank spots, (0.3, 0.25) lies below the start of the stroke, (0.35, 0.75) on the palm's
  // path and (0.5, 0.5) on untouched ground.
  const turned = await inkAt(
    await uploaded('touchPad'),
    [0.7, 0.25],
    [0.1, 0.5],
    [0.3, 0.25],
    [0.35, 0.75],
    [0.5, 0.5],
  );
  expect(turned.ink).toEqual([true, true, false, false, false]);
  // One side reaches its full length, 1280 wide or 800 high, and the other follows from the pad's
  // shape. The next check compares height to width because of the turn.
  expect(turned.width === 1280 || turned.height === 800).toBe(true);
  expect(turned.width / turned.height).toBeCloseTo(pad.height / pad.width, 1);

  await page.setViewportSize({ width: 1280, height: 800 });
  await signAgain();
  // The cleared signature must reach the service as null before a new one is drawn, so the
  // clearing itself is seen to be saved.
  await atService(app.services, ORDER, (report) => valuesOf(report).client_signature).toBeNull();
  const wide = await padBox();
  await page.mouse.move(wide.at(0.3, 0.5).x, wide.at(0.3, 0.5).y);
  await page.mouse.down();
  await page.mouse.move(wide.at(0.6, 0.5).x, wide.at(0.6, 0.5).y, { steps: 5 });
  await page.mouse.up();
  // The window shrinks while the stroke is still unsaved; the ink has to keep its place as shares
  // of the pad.
  await page.setViewportSize(phone.viewport!);
  await press('ACCEPT');
  // The stroke ran from 0.3 to 0.6 at half height: the first two spots lie on it, the third is
  // past its end and the fourth above it.
  const resized = await inkAt(await uploaded('touchPad'), [0.35, 0.5], [0.55, 0.5], [0.7, 0.5], [0.5, 0.4]);
  expect(resized.ink).toEqual([true, true, false, false]);
});

test('the client signs with her name in each font, and by a photo over a signature that has just arrived', async () => {
  // Collects the size of each picture. The same name in five fonts should give five sizes; two
  // styles drawn in the same font would give the same size and leave fewer than five.
  const shapes = new Set<string>();
  for (const style of [1, 2, 3, 4, 5]) {
    await signAgain();
    await control('tab', 'Keyboard').click();
    await control('textbox', 'Full name').fill('Wilhelmina Montgomery-Whitmore');
    await press('GENERATE SIGNATURE');
    await pressChecked(control('radio', `Style ${style}`));
    await press('ACCEPT');
    const { width, height } = await inspectPhoto(page, await uploaded('keyboard'), []);
    shapes.add(`${width} × ${height}`);
  }
  expect(shapes.size).toBe(5);

  const { inspectiontemplates } = (await reportAt(app.services, ORDER)) as Report;
  const form = inspectiontemplates.find(({ is_pdf_template }) => is_pdf_template);
  // Taken before the clearing, so it still holds the last typed signature, to be sent back later
  // as if from elsewhere.
  const theirs = form!.pdf_data!.find(({ merge_id }) => merge_id === 'client_signature');
  await signAgain();
  await atService(app.services, ORDER, (report) => valuesOf(report).client_signature).toBeNull();
  await control('tab', 'Keyboard').click();
  // Dated a minute ahead, so that it counts as newer than the clearing just made on this page.
  const pdf_data = [{ ...theirs, updated_at: GetUTCTime(new Date(Date.now() + 60_000)) }];
  await app.services.control('POST', '/act', {
    ...{
      as: 'owner@example.com',
      service: 'rw',
      method: 'POST',
      path: '/V3/update_inspection_templates_data',
    },
    body: { guid: guidOf(ORDER), inspectiontemplates: [{ template_guid: form!.template_guid, pdf_data }] },
  });
  // Waits for the page to notice the signature that came in from outside while its own Keyboard
  // tab was open.
  await buttonOn(page, 'UPDATE SIGNATURE').waitFor({ timeout: 60_000 });
  await control('tab', 'Photo').click();
  await press('Add media', 'Take photo', 'Replace');
  // The signature sent back has the id already in `lastSignature`, so this wait passes it over and
  // ends only with the photo.
  await uploaded('photo');
});
