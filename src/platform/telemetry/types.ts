import type { ComponentType } from 'react';

export interface Analytics {
  setEnabled(on: boolean): void;
  event(name: string, parameters?: object): void;
  screen(parameters: { screen_name: string; screen_class: string }): void;
}

export interface Crash {
  init(options: {
    endpoint: string;
    environment: string;
    traceRate: number;
    profileRate: number;
    replayRate: number;
  }): void;
  wrap<P extends object>(root: ComponentType<P>): ComponentType<P>;
  setUser(user: { id: string; username: string; company: string } | null): void;
  setAttributes(attributes: Record<string, string>): void;
  log(line: string): void;
  record(error: unknown): void;
}

export interface Monitoring {
  setUser(user: { id: string; name: string; ck: string }): void;
  stop(): void;
}

export interface Guidance {
  setUp(key: string): void;
  startSession(visitor: string, account: string, visitorData: object, accountData: object): void;
}

export interface Recorder {
  start(appId: string): void;
  identify(user: string, traits: object): void;
}
