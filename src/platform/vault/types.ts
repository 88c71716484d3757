/** Encrypts texts with a key that never leaves the device. */
export interface Vault {
  seal(text: string): Promise<string>;
  open(sealed: string): Promise<string>;
}
