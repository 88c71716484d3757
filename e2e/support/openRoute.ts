import type { Page } from 'playwright-core';

interface Fiber {
  return: Fiber | null;
  memoizedProps?: { navigation?: { navigate?: (route: string, params?: object, options?: object) => void } };
}

/** Opens a route that no button leads to, in a stack that is open or from it outwards. */
export async function openRoute(page: Page, route: string, params?: object): Promise<void> {
  const screen = await page.getByRole('heading').locator('visible=true').last().elementHandle();
  await page.evaluate(
    ([element, name, given]) => {
      const key = Object.keys(element as object).find((one) => one.startsWith('__reactFiber$'));
      let fiber = key ? (element as unknown as Record<string, Fiber | null>)[key] : null;
      while (fiber && !fiber.memoizedProps?.navigation?.navigate) fiber = fiber.return;
      fiber?.memoizedProps?.navigation?.navigate?.(name as string, given as object, { pop: true });
    },
    [screen, route, params] as const,
  );
}
