import type { RootState } from './rootReducer';

/**
 * For loads that fill the same place. Each begins by calling what this gives, and may write as long as the
 * answer is true: not once a newer load has begun, nor after a log-out.
 */
export function newestLoad() {
  let newest = {};
  return (getState: () => Pick<RootState, 'loggedInUser'>): (() => boolean) => {
    const own = {};
    newest = own;
    const user = getState().loggedInUser.id;
    return () => newest === own && getState().loggedInUser.id === user;
  };
}
