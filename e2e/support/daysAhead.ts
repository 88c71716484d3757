import type { Page } from 'playwright-core';

/** Weeks from today, beyond what the sample company has planned. */
const WEEKS = 12;

/** A time of the free day ahead, or of a day after it. */
export const at = (time: string, later = 0) => {
  const date = new Date();
  date.setDate(date.getDate() + WEEKS * 7 + later);
  const two = (value: number) => String(value).padStart(2, '0');
  return `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())} ${time}:00`;
};

/** Leads from the home page to that day of the calendar. */
export async function openDayAhead(page: Page) {
  await page.getByRole('tab', { name: 'Calendar' }).click();
  await page.getByRole('tab', { name: 'My Company' }).waitFor();
  const days = page.getByRole('radiogroup', { name: 'Day' }).getByRole('radio').locator('visible=true');
  await days.first().focus();
  for (let week = 0; week < WEEKS; week++) await page.keyboard.press('ArrowDown');
}
