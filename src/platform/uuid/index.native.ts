import { randomUUID } from 'expo-crypto';

/** A new identity, version 4. */
export const newUuid = (): string => randomUUID();
