import { report } from './report';
import type { Analytics } from './types';

let enabled = false;

export const analytics: Analytics = {
  setEnabled(on) {
    enabled = on;
  },
  event(name, parameters = {}) {
    if (enabled) report('analytics', { kind: 'event', name, parameters });
  },
  screen(parameters) {
    if (enabled) report('analytics', { kind: 'screen', ...parameters });
  },
};
