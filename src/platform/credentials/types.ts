/** The device's keychain: one account with its secret an entry. */
export interface Credentials {
  set(entry: string, account: string, secret: string): Promise<void>;
  get(entry: string): Promise<{ account: string; secret: string } | null>;
  remove(entry: string): Promise<void>;
}
