import { activity } from './activity';
import { report, setAccount } from './report';
import type { Recorder } from './types';

let running = false;

export const recordActivity = () => {
  if (!running) activity.add((step) => report('recording', step));
  running = true;
};

export const recorder: Recorder = {
  start(appId) {
    setAccount('recording', { key: appId });
    recordActivity();
  },
  identify(user, traits) {
    report('recording', { kind: 'user', user, traits });
  },
};
