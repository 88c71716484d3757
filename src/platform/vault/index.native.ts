import { AESEncryptionKey, AESKeySize, AESSealedData, aesDecryptAsync, aesEncryptAsync } from 'expo-crypto';
import { AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY, getItemAsync, setItemAsync } from 'expo-secure-store';
import type { Vault } from './types';

const ENTRY = 'vaultKey';

let loading: Promise<AESEncryptionKey> | undefined;

async function loadKey(): Promise<AESEncryptionKey> {
  const known = await getItemAsync(ENTRY);
  if (known) return AESEncryptionKey.import(known, 'base64');
  const created = await AESEncryptionKey.generate(AESKeySize.AES256);
  await setItemAsync(ENTRY, await created.encoded('base64'), {
    keychainAccessible: AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY,
  });
  return created;
}

function key(): Promise<AESEncryptionKey> {
  loading ??= loadKey();
  loading.catch(() => {
    loading = undefined;
  });
  return loading;
}

export const vault: Vault = {
  async seal(text) {
    const sealed = await aesEncryptAsync(new TextEncoder().encode(text), await key());
    return (await sealed.combined('base64')) as string;
  },
  async open(sealed) {
    const ownKey = await key();
    try {
      return new TextDecoder().decode(await aesDecryptAsync(AESSealedData.fromCombined(sealed), ownKey));
    } catch {
      return null;
    }
  },
};
