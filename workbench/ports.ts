import { credentials } from '@/platform/credentials';
import { files } from '@/platform/files';
import { keyValue } from '@/platform/keyValue';
import { pickers } from '@/platform/pickers';
import * as sqlite from '@/platform/sqlite';
import { transfer } from '@/platform/transfer';
import { vault } from '@/platform/vault';

/** What the device gives, for browser tests and measurements: `ports.files.exists(…)` in the page. */
const ports = { ...sqlite, credentials, files, keyValue, pickers, transfer, vault };

export type Ports = typeof ports;

Object.assign(globalThis, { ports });
