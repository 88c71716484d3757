import axe from 'axe-core';
import type { Frame, Locator, Page } from 'playwright-core';
import { vi } from 'vitest';

/** WCAG 2.1 A and AA. The colours are the company's own, so their contrast is not judged. */
const options: axe.RunOptions = {
  runOnly: ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa'],
  rules: { 'color-contrast': { enabled: false } },
  resultTypes: ['violations'],
  elementRef: true,
  // A frame is checked by a call of its own: some run no scripts, and axe would wait for their answer.
  iframes: false,
  preload: false,
};

/** Runs in the page: a text for each element that breaks a rule. */
async function violations(given: axe.RunOptions) {
  const results = await (window as unknown as { axe: typeof axe }).axe.run(document, given);
  return results.violations.flatMap(({ id, help, nodes }) =>
    nodes.map(({ html, element, failureSummary }) =>
      [
        `${id}: ${help}`,
        html.replace(/ (class|style)="[^"]*"/g, ''),
        `Shows: ${element?.textContent?.slice(0, 80)}`,
        failureSummary,
      ].join('\n'),
    ),
  );
}

/**
 * Checks what the page shows against the rules of axe-core. Call it once the journey has waited for the
 * screen's content. A fault counts when it stays: a sheet may still be sliding while the rules run.
 */
export async function expectAccessible(page: Page | Frame) {
  if (!(await page.evaluate(() => 'axe' in window))) await page.evaluate(axe.source);
  // Not `expect.poll`, which refuses to run in a `beforeAll`.
  await vi.waitFor(
    async () => {
      const found = await page.evaluate(violations, options);
      if (found.length > 0)
        throw new Error(['The screen breaks rules of accessibility', ...found].join('\n\n'));
    },
    { timeout: 30_000 },
  );
}

/** Runs in the page: tells screens apart by the title, the open tabs and the kinds of their controls. */
function screenAround(control: Element) {
  const dialog = control.closest('[role=dialog]');
  const shown = (selector: string) =>
    [...(dialog ?? document).querySelectorAll(selector)].filter(
      (element) => element.checkVisibility() && !element.closest('[aria-hidden=true]'),
    );
  const titles = [shown('[role=heading]')[0], ...shown('[role=tab][aria-selected=true]')];
  const kinds = shown('[role], input, textarea').map((element) => element.role ?? element.tagName);
  return [dialog?.ariaLabel, ...titles.map((title) => title?.textContent), ...[...new Set(kinds)].sort()]
    .join('|')
    .replace(/\d+/g, '#');
}

const checkedScreens = new Set<string>();

/** A click that first checks the control's screen, unless this test file has checked that one already. */
export async function pressChecked(control: Locator) {
  const screen = await control.evaluate(screenAround);
  if (!checkedScreens.has(screen)) {
    checkedScreens.add(screen);
    // Waits as the click does: until the control has come to rest and nothing covers it.
    await control.hover();
    await expectAccessible(control.page());
  }
  await control.click();
}
