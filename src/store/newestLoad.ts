import type { RootState } from './rootReducer';

/**
 * For loads that fill the same slice. Each load first calls the returned function, which gives a check. The load may
 * write only while the check is true: it turns false when a newer load begins and at a log-out.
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
