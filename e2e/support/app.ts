import type { BrowserContext, Page } from 'playwright-core';
import { launchBrowser, phone } from './browser';
import { type Services, startServices } from './servers';

export interface App {
  services: Services;
  context: BrowserContext;
  /** At the app's first page. */
  page: Page;
  close(): Promise<void>;
}

/** The built app on a phone, beside local services of its own. */
export async function openApp(): Promise<App> {
  const browser = await launchBrowser();
  const services = await startServices({ app: process.env.APP_FOLDER ?? 'dist' });
  const close = async () => {
    await browser.close();
    await services.stop();
  };
  try {
    const context = await browser.newContext(phone);
    const page = await context.newPage();
    await page.goto(services.url);
    return { services, context, page, close };
  } catch (error) {
    await close();
    throw error;
  }
}

/** The office's records for a query such as `order?orderId=1017`, without the deleted ones. */
// biome-ignore lint/suspicious/noExplicitAny: the records of every entity, as the office keeps them
export const recordsAt = async (services: Services, query: string): Promise<any[]> =>
  (await services.control<{ deleted?: boolean }[]>('GET', `/records/${query}`)).filter(
    ({ deleted }) => !deleted,
  );
