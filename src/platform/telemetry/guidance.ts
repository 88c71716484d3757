import { activity } from './activity';
import { report, setAccount } from './report';
import type { Guidance } from './types';

export const guidance: Guidance = {
  setUp(key) {
    setAccount('guidance', { key });
  },
  startSession(visitor, account, visitorData, accountData) {
    report('guidance', { kind: 'session', visitor, account, visitorData, accountData });
  },
};

interface Routes {
  index?: number;
  routes: { name: string; state?: Routes }[];
}

const screenInView = (state: Routes): string => {
  const route = state.routes[state.index ?? state.routes.length - 1];
  return route?.state ? screenInView(route.state) : (route?.name ?? '');
};

let last = '';

/**
 * Reports the open screen to the guidance and the recordings. Call it with every new state of a navigation container.
 */
export function followNavigation(state?: Routes) {
  const screen = state ? screenInView(state) : '';
  if (!screen || screen === last) return;
  last = screen;
  activity.tell({ kind: 'screen', screen });
  report('guidance', { kind: 'screen', screen });
}
