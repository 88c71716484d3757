import type { Locator } from 'playwright-core';

/**
 * A mouse over the place of a control: each call clicks there once, `at` so many ms after the first, whatever time the
 * journey takes in between. The browser counts the clicks as one row.
 */
export async function mouseOver(control: Locator): Promise<(at: number) => Promise<void>> {
  const page = control.page();
  const session = await page.context().newCDPSession(page);
  await control.scrollIntoViewIfNeeded();
  const { x, y, width, height } = (await control.boundingBox())!;
  const start = Date.now();
  let clickCount = 0;
  return async (at) => {
    clickCount += 1;
    const click = { x: x + width / 2, y: y + height / 2, button: 'left', clickCount } as const;
    for (const type of ['mousePressed', 'mouseReleased'] as const)
      await session.send('Input.dispatchMouseEvent', { ...click, type, timestamp: (start + at) / 1000 });
  };
}
