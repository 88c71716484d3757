interface RemoteSetting {
  key: string;
  source: 'default' | 'remote';
  value: string;
}

export interface RemoteSettings {
  /** Reads the stored values of the last fetch. Call it before the first render. */
  load(): Promise<void>;
  setDefaults(defaults: Record<string, string | number | boolean>): Promise<void>;
  /** Rejects when the fetch fails. */
  fetchAndActivate(): Promise<void>;
  /** "" when unknown. */
  text(key: string): string;
  /** 0 when unknown. */
  number(key: string): number;
  all(): RemoteSetting[];
}
