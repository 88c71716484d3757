/** Encrypts texts with a key that never leaves the device. */
export interface Vault {
  seal(text: string): Promise<string>;
  /** Null for a text that was not sealed with this key. Rejects when the key can't be read: a later call may open it. */
  open(sealed: string): Promise<string | null>;
}
