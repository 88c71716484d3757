import type { Speech } from './types';

export const speech: Speech = {
  listen: () => ({ heard: Promise.resolve({ failure: 'unavailable' }), stop() {}, cancel() {} }),
  say() {},
  silence() {},
};
