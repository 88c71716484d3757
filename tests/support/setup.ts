import { setTimeout as pause } from 'node:timers/promises';
import { cleanup, configure } from '@testing-library/react';
import { afterAll, afterEach } from 'vitest';

// jsdom has no layout: it lacks these three, which the native-module shims ask for.
window.matchMedia ??= ((query: string) => ({
  matches: false,
  media: query,
  addEventListener() {},
  removeEventListener() {},
  addListener() {},
  removeListener() {},
})) as unknown as typeof window.matchMedia;
globalThis.ResizeObserver ??= class {
  observe() {}
  unobserve() {}
  disconnect() {}
};

configure({ asyncUtilTimeout: 15_000 });
afterEach(cleanup);

// An animation that still runs would ask for its next frame after jsdom has gone, and fail there.
afterAll(async () => {
  globalThis.requestAnimationFrame = () => 0;
  await pause(1);
});
