import type { Service } from '../contract.ts';
import { auth, sso } from './auth.ts';
import { dev } from './dev/index.ts';
import { geo } from './geo.ts';
import { photos, tiles } from './images.ts';
import { logs } from './logs.ts';
import { lookup } from './lookup.ts';
import { officePages, reports } from './officePages.ts';
import { oidc } from './oidc.ts';
import { pages } from './pages.ts';
import { push } from './push.ts';
import { remoteConfig } from './remoteConfig.ts';
import { reportWriter } from './reportWriter/index.ts';
import { ping, telemetry } from './signals.ts';
import { sounds } from './sounds.ts';

/** Every service beside the office service. */
export const services: Service[] = [
  remoteConfig,
  lookup,
  auth,
  sso,
  oidc,
  geo,
  photos,
  tiles,
  sounds,
  ping,
  logs,
  telemetry,
  push,
  pages,
  dev,
  officePages,
  reports,
  reportWriter,
];
