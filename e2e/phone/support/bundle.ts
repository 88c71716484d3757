import { globSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { project } from '../../support/servers.ts';
import type { Build, System } from './types.ts';

/** Stands in the bundle for the services' address, which a phone puts in its place when the app starts. */
export const PLACEHOLDER = 'http://services.invalid';

export const folderOf = (system: System) => join(project, 'dist-phone', system);

export const readBuild = (system: System): Build =>
  JSON.parse(readFileSync(join(folderOf(system), 'build.json'), 'utf8'));

export function readBundle(system: System, services: string): string {
  const folder = folderOf(system);
  const [file] = globSync('_expo/static/js/*/index-*.js', { cwd: folder });
  if (!file) throw new Error(`no ${system} bundle: run "npm run build:phones"`);
  return readFileSync(join(folder, file), 'utf8').replaceAll(PLACEHOLDER, services);
}
