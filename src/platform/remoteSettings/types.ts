interface RemoteSetting {
  key: string;
  source: 'default' | 'remote';
  value: string;
}

export interface RemoteSettings {
  /** Reads the values of the last activation; before the first render. */
  load(): Promise<void>;
  setDefaults(defaults: Record<string, string | number | boolean>): Promise<void>;
  /** A failure passes to the caller. */
  fetchAndActivate(): Promise<void>;
  /** "" when unknown. */
  text(key: string): string;
  /** 0 when unknown. */
  number(key: string): number;
  all(): RemoteSetting[];
}
