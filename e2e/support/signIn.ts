/*
 * Logs a user in through the app's own screens and returns when the sync that follows has ended.
 * The company is picked only when a choice is offered.
 */
import type { Page } from 'playwright-core';

/** From the first page to the home screens, with the company's data on the device. */
export async function signInOn(
  page: Page,
  email = 'owner@example.com',
  company = 'harborview',
  timeout = 60_000,
) {
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  await page.getByLabel('Email').fill(email);
  await press('Find my qav');
  const choice = page.getByText('Select Company key');
  await choice.or(page.getByText(company)).first().waitFor();
  if (await choice.isVisible()) {
    await choice.click();
    await page.getByText(company, { exact: true }).click();
  }
  await page.getByLabel('Username').fill(email);
  await page.getByRole('textbox', { name: 'Password' }).fill('password');
  await press('Log in');
  const blocker = page.getByText('Syncing your QAV information');
  // It has to be seen first: waiting for "hidden" at once would succeed before the notice has even
  // appeared.
  await blocker.waitFor();
  await blocker.waitFor({ state: 'hidden', timeout });
}
