import type { StoreReview } from './types';

/** A web page is in no store. */
export const storeReview: StoreReview = {
  hasAction: async () => false,
  isAvailable: async () => false,
  request: async () => {},
};
