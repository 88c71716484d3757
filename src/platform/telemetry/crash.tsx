import type { ComponentType } from 'react';
import { activity } from './activity';
import { CrashBoundary } from './CrashBoundary';
import { recordActivity } from './recorder';
import { report, setAccount } from './report';
import type { Crash } from './types';
import { onUnhandledError } from './unhandledErrors';

const mostLines = 50;

let environment = '';
let user: { id: string; username: string; company: string } | null = null;
let attributes: Record<string, string> = {};
let lines: string[] = [];

const log = (line: string) => {
  lines = [...lines, line].slice(-mostLines);
};

export const crash: Crash = {
  init(options) {
    environment = options.environment;
    setAccount('crash', { address: options.endpoint });
    if (Math.random() < options.replayRate) recordActivity();
    activity.add((step) => {
      if (step.kind === 'screen') log(`screen: ${step.screen}`);
    });
    onUnhandledError(crash.record);
  },
  wrap<P extends object>(Root: ComponentType<P>) {
    return function CrashReporter(props: P) {
      return (
        <CrashBoundary onError={crash.record}>
          <Root {...props} />
        </CrashBoundary>
      );
    };
  },
  setUser(next) {
    user = next;
  },
  setAttributes(next) {
    attributes = { ...attributes, ...next };
  },
  log,
  record(error) {
    const { name, message, stack = '' } = error instanceof Error ? error : new Error(String(error));
    report('crash', { kind: 'error', name, message, stack, environment, user, attributes, lines });
  },
};
