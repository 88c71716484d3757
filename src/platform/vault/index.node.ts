import { randomBytes } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { deviceFolder } from '../deviceFolder.node';
import type { Vault } from './types';
import { webCryptoVault } from './webCryptoVault';

function keyBytes(): Uint8Array<ArrayBuffer> {
  if (!deviceFolder) return new Uint8Array(randomBytes(32));
  const file = join(deviceFolder, 'vault.key');
  if (!existsSync(file)) writeFileSync(file, randomBytes(32), { mode: 0o600 });
  return new Uint8Array(readFileSync(file));
}

export const vault: Vault = webCryptoVault(() =>
  crypto.subtle.importKey('raw', keyBytes(), 'AES-GCM', false, ['encrypt', 'decrypt']),
);
