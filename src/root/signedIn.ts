import type { RootState } from '@/store/rootReducer';

export const isSignedIn = ({ session, loggedInUser }: Pick<RootState, 'session' | 'loggedInUser'>): boolean =>
  Boolean(session.accessToken && session.refreshToken && loggedInUser.id);
