import { useDenyFeeVisibility } from '@/store/session/useDenyFeeVisibility';

/** True for a user from whom fees are hidden, and until that flag has been read. */
export function useHidesAmounts(): boolean {
  const denied = useDenyFeeVisibility();
  return denied === 1 || denied === undefined;
}
