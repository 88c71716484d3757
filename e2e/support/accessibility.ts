import axe from 'axe-core';
import type { Frame, Page } from 'playwright-core';
import { expect } from 'vitest';

/** WCAG 2.1 A and AA. The colours are the company's own, so their contrast is not judged. */
const options: axe.RunOptions = {
  runOnly: ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa'],
  rules: { 'color-contrast': { enabled: false } },
  resultTypes: ['violations'],
  // A frame is checked by a call of its own: some run no scripts, and axe would wait for their answer.
  iframes: false,
  preload: false,
};

/** Runs in the page: a text for each element that breaks a rule. */
async function violations(given: axe.RunOptions) {
  const results = await (window as unknown as { axe: typeof axe }).axe.run(document, given);
  return results.violations.flatMap(({ id, help, nodes }) =>
    nodes.map(({ html, failureSummary }) =>
      [`${id}: ${help}`, html.replace(/ (class|style)="[^"]*"/g, ''), failureSummary].join('\n'),
    ),
  );
}

/**
 * Checks what the page shows against the rules of axe-core. Call it once the journey has waited for the
 * screen's content. A fault counts when it stays: a sheet may still be sliding while the rules run.
 */
export async function expectAccessible(page: Page | Frame) {
  if (!(await page.evaluate(() => 'axe' in window))) await page.evaluate(axe.source);
  await expect
    .poll(async () => (await page.evaluate(violations, options)).join('\n\n'), {
      message: 'The screen breaks rules of accessibility',
      timeout: 30_000,
    })
    .toBe('');
}
