import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import type { Report } from '../../report_writer/document/types';
import { type App, openApp } from './app';
import type { Services } from './servers';
import { signInOn } from './signIn';
import { buttonOn, guidOf, seen } from './waysToReport';

export * from './waysToReport';

/** The app, signed in as the owner. */
export async function openSignedIn(): Promise<App> {
  const app = await openApp();
  await signInOn(app.page);
  return app;
}

/** The report as the service holds it now. */
export async function reportAt(services: Services, orderId: number): Promise<Report | undefined> {
  const rows = await services.control<{ document: Report }[]>(
    'GET',
    `/records/report?guid=${guidOf(orderId)}`,
  );
  return rows[0]?.document;
}

/** Waits for the service: `await atService(services, 1001, (report) => report.status).toBe(6)`. */
export const atService = <T>(services: Services, orderId: number, read: (report: Report) => T) =>
  expect.poll(
    async () => {
      const report = await reportAt(services, orderId);
      return report && read(report);
    },
    { timeout: 30_000 },
  );

/** Answers the question that a lost connection brings up. */
export async function goOffline({ page, context }: Pick<App, 'page' | 'context'>) {
  await context.setOffline(true);
  await buttonOn(page, 'Continue').click();
}

/** The header's switch, and the answer to its question. */
export async function switchWorkMode(page: Page) {
  await page.getByRole('switch', { name: 'Online mode' }).locator(seen).click();
  await buttonOn(page, /^(Yes|Continue)$/).click();
}

/** After `goOffline`: the connection is back, and the inspector switches to it. */
export async function goOnline({ page, context }: Pick<App, 'page' | 'context'>) {
  await context.setOffline(false);
  // The browser tells its page a moment later; until then the switch says that there is no internet.
  await page.waitForFunction(() => navigator.onLine);
  await switchWorkMode(page);
}

/** Runs in the page: how the row of a handle is placed in the list that it shares with `other`. */
function placingOfRow(handle: Element, other: Element | null) {
  let row = handle;
  while (row.parentElement && !row.parentElement.contains(other)) row = row.parentElement;
  return getComputedStyle(row).position;
}

/** Drags a row of a drag list with the mouse to the place of the `first`. */
export async function dragToTop(page: Page, name: string, first: string) {
  const handle = buttonOn(page, `Move ${name}`);
  const top = await buttonOn(page, `Move ${first}`).elementHandle();
  // A list takes no drag until 100 ms after it has measured its rows. From then on it places them itself.
  await expect.poll(() => handle.evaluate(placingOfRow, top), { timeout: 30_000 }).toBe('absolute');
  await handle.hover();
  const [{ x, y }, start] = [(await top!.boundingBox())!, (await handle.boundingBox())!];
  await page.mouse.down();
  // The rows make way frame by frame, so on a busy machine the hand must linger.
  const hasMadeWay = async () => {
    await page.mouse.move(x + 22, y + 30, { steps: 5 });
    await page.mouse.move(x + 22, y + 10, { steps: 5 });
    const now = (await top!.boundingBox())!;
    return Math.abs(now.x - x) + Math.abs(now.y - y) > start.height / 2;
  };
  await expect.poll(hasMadeWay, { timeout: 30_000 }).toBe(true);
  await page.mouse.up();
  await page.getByText(`${name} moved to position 1 `).waitFor();
}
