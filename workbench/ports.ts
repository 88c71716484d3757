/*
 * Gathers the platform modules into one object and makes it global, so that scripts in the page
 * can call them without importing anything. The work happens on import, and nothing here is called
 * later. The functions of two modules are spread to the top level, while the others keep their own
 * names.
 */
import { biometrics } from '@/platform/biometrics';
import { clipboard } from '@/platform/clipboard';
import { credentials } from '@/platform/credentials';
import { device } from '@/platform/device';
import { files } from '@/platform/files';
import { gravity } from '@/platform/gravity';
import { images } from '@/platform/images';
import { keyValue } from '@/platform/keyValue';
import { links } from '@/platform/links';
import { openLogSink } from '@/platform/logSink';
import { network } from '@/platform/network';
import { pickers } from '@/platform/pickers';
import { push } from '@/platform/push';
import { remoteSettings } from '@/platform/remoteSettings';
import { settings } from '@/platform/settings';
import { signIn } from '@/platform/signIn';
import * as sqlite from '@/platform/sqlite';
import { storeReview } from '@/platform/storeReview';
import * as telemetry from '@/platform/telemetry';
import { transfer } from '@/platform/transfer';
import { vault } from '@/platform/vault';
import { showWebPage } from './showWebPage';
import './figures';

/** What the device gives, for browser tests and measurements: `ports.files.exists(…)` in the page. */
const ports = {
  ...sqlite,
  ...telemetry,
  biometrics,
  clipboard,
  credentials,
  device,
  files,
  gravity,
  images,
  keyValue,
  links,
  network,
  openLogSink,
  pickers,
  push,
  remoteSettings,
  settings,
  showWebPage,
  signIn,
  storeReview,
  transfer,
  vault,
};

/**
 * Derived from the object, so a port added there is typed for callers without a second list to
 * maintain.
 */
export type Ports = typeof ports;

// Runs after the imports above have been evaluated, so page scripts must wait for this module to
// load before they use the global.
Object.assign(globalThis, { ports });
