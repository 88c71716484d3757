import type { ComponentType, ReactNode } from 'react';

export interface Analytics {
  setEnabled(on: boolean): void;
  event(name: string, parameters?: object): void;
  screen(parameters: { screen_name: string; screen_class: string }): void;
}

export interface Crash {
  /** Rates from 0 to 1: the share of the app's runs whose screens and touches are recorded. */
  init(options: { endpoint: string; environment: string; replayRate: number }): void;
  /** Gives `root` with a boundary that records its rendering errors. */
  wrap<P extends object>(root: ComponentType<P>): ComponentType<P>;
  setUser(user: { id: string; username: string; company: string } | null): void;
  setAttributes(attributes: Record<string, string>): void;
  log(line: string): void;
  record(error: unknown): void;
}

export interface MonitoringConfig {
  clientToken: string;
  applicationId: string;
  environment: string;
  trackInteractions: boolean;
  trackResources: boolean;
  trackErrors: boolean;
  longTaskMs: number;
  /** Percent of the app's runs that are watched. */
  sampleRate: number;
}

export interface MonitoringProviderProps {
  config: MonitoringConfig;
  children?: ReactNode;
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
