/*
 * Plays one long scenario of report sync on a workbench page, with a phone-like browser context
 * and services started for this file. Edits are made offline, survive a reload and a failed sync,
 * and are then looked for in the stored record and in the published report. After that the
 * direction changes: an edit made online goes out by itself, and a colleague's edit comes in. Each
 * stage builds on the names left by the one before.
 */
import type { Browser } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { launchBrowser, phone } from '../support/browser';
import { type Services, startServices } from '../support/servers';

const GUID = '00001001-874e-4001-8000-5eed00000000';
const UPDATE = '/V3/update_inspection_templates_data';

let services: Services;
let browser: Browser;

beforeAll(async () => {
  services = await startServices({ app: process.env.WORKBENCH_FOLDER ?? 'dist-workbench' });
  browser = await launchBrowser();
});
afterAll(async () => {
  await browser?.close();
  await services?.stop();
});

/**
 * Describes just the fields that this test reads, not the whole stored record.
 */
interface Stored {
  document: {
    inspectiontemplates: {
      template_guid: string;
      categories: { uuid: string; lines: { uuid: string; prompt: string }[] }[];
    }[];
  };
}

/**
 * Reads once and does not wait, so a caller expecting a later state has to poll it. The first line
 * of the second category is the one that the workbench page shows and renames.
 */
async function atService() {
  const [stored] = await services.control<Stored[]>('GET', `/records/report?guid=${GUID}`);
  const template = stored!.document.inspectiontemplates[0]!;
  const category = template.categories[1]!;
  return { template, category, line: category.lines[0]! };
}

test("offline work outlives a reload and a failed sync, and a colleague's change comes back", async () => {
  const context = await browser.newContext(phone);
  const page = await context.newPage();
  const press = (name: string) => page.getByRole('button', { name, exact: true }).tap();
  const shows = (text: string) => page.getByText(text, { exact: true }).waitFor();
  const { template, category, line } = await atService();

  await page.goto(`${services.url}/#ReportSync`);
  await press('Rename');
  await press('Add photo');
  // Both edits must be counted as saved before the reload, or it could cut off a write.
  await shows('Saves: 2');
  await page.reload();
  await shows(`Line: ${line.prompt} again`);
  // The device shows the new name while the service still has the old one, so nothing was sent
  // offline.
  expect((await atService()).line.prompt).toBe(line.prompt);

  await services.control('POST', '/faults', {
    match: { service: 'rw', path: UPDATE },
    fault: 'status',
    times: 100,
  });
  await page.getByRole('switch', { name: 'Online mode' }).tap();
  await press('Yes');
  await shows('Sync Failed');
  await services.control('DELETE', '/faults');
  await press('Retry');
  await shows('Synced Successfully');

  const published = await context.newPage();
  // Loads the published page afresh on each try and decodes a copy of the picture. A missing or
  // broken picture makes decode reject and gives 0, so the poll goes on; the added photo is one
  // pixel wide.
  const photoWidth = async () => {
    await published.goto(`${services.url}/report/?guid=${GUID}`);
    const pictures = published.getByRole('img', { name: 'A new photo' });
    return pictures.evaluateAll(async ([picture]) => {
      const copy = Object.assign(new Image(), { src: picture?.getAttribute('src') ?? '' });
      return copy.decode().then(
        () => copy.naturalWidth,
        () => 0,
      );
    });
  };
  await expect.poll(photoWidth, { timeout: 30_000 }).toBe(1);
  await published.getByText(`${line.prompt} again`).first().waitFor();
  await published.close();

  // In online mode an edit goes by itself.
  await press('Rename');
  // Each Rename appends one more 'again' to the prompt, so the second edit gives the original name
  // with the word twice.
  await expect
    .poll(async () => (await atService()).line.prompt, { timeout: 30_000 })
    .toBe(`${line.prompt} again again`);

  const categories = [{ uuid: category.uuid, lines: [{ uuid: line.uuid, prompt: 'By Ben' }] }];
  const body = { guid: GUID, inspectiontemplates: [{ template_guid: template.template_guid, categories }] };
  await services.control('POST', '/act', {
    as: 'ben@example.com',
    service: 'rw',
    method: 'POST',
    path: UPDATE,
    body,
  });
  // No button is pressed for this: the page must fetch the colleague's change on its own and
  // replace its own name for the line.
  await shows('Line: By Ben');
});
