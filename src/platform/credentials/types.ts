/** Stores accounts with their secrets, encrypted. Each entry holds one. */
export interface Credentials {
  set(entry: string, account: string, secret: string): Promise<void>;
  get(entry: string): Promise<{ account: string; secret: string } | null>;
  remove(entry: string): Promise<void>;
}
