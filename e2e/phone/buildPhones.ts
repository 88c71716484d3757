// Makes the bundles of the test phones, each only when something that it is made from has changed.
import { execFileSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, globSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { project } from '../support/servers.ts';
import { folderOf, PLACEHOLDER } from './support/bundle.ts';
import { readNativeModules } from './support/nativeModules.ts';
import type { Build, System } from './support/types.ts';

/**
 * A file that matches none of these patterns can change without a new bundle being made, so
 * whatever starts to influence the bundle has to be added here.
 */
const SOURCES = [
  '{src,report_writer,public}/**/*',
  'assets/*',
  'scripts/{buildPage,cutIcons}.js',
  '{index,app.config}.ts',
  '{babel,metro}.config.js',
  'package-lock.json',
  'e2e/phone/{buildPhones,support/nativeModules}.ts',
];
/**
 * Tests, `.node.ts` files and `pageScript.js` match the patterns above but are left out, so
 * editing them causes no rebuild.
 */
const isSource = (name: string) => !/\.(test|node)\.tsx?$|pageScript\.js/.test(name);

/**
 * Hashes path and content of each source, so a renamed, added or removed file counts as a change
 * too. Sorting makes the result independent of the order in which the files are found, and cutting
 * off the project's folder makes it independent of where the project lies.
 */
function fingerprint() {
  const hash = createHash('sha256');
  const files = globSync(SOURCES, { cwd: project, withFileTypes: true }).filter((entry) => entry.isFile());
  for (const path of files
    .map(({ parentPath, name }) => join(parentPath, name))
    .filter(isSource)
    .sort())
    hash.update(path.slice(project.length)).update(readFileSync(path));
  return hash.digest('hex');
}

const PACKAGES = [
  'expo',
  'react-native',
  'react-native-nitro-modules',
  'react-native-worklets',
  'react-native-reanimated',
];
const versionOf = (name: string): string =>
  JSON.parse(readFileSync(join(project, 'node_modules', name, 'package.json'), 'utf8')).version;

/**
 * With `pipe` the command's output is returned as text, with `inherit` it goes to the console. A
 * failing command throws, which ends the script before `make` writes its mark.
 */
function expo(given: string[], output: 'inherit' | 'pipe') {
  return execFileSync(process.execPath, [join(project, 'node_modules/.bin/expo'), ...given], {
    cwd: project,
    encoding: 'utf8',
    env: { ...process.env, CI: '1', EXPO_PUBLIC_SERVICES: PLACEHOLDER },
    stdio: ['ignore', output, 'inherit'],
  });
}

function make(system: System, sources: string) {
  const folder = folderOf(system);
  const mark = join(folder, 'sources');
  if (existsSync(mark) && readFileSync(mark, 'utf8') === sources) {
    console.log(`The ${system} bundle is up to date.`);
    return;
  }
  // This removes the old mark together with the old bundle. A build that breaks off therefore
  // leaves no mark, and the next run starts it afresh.
  rmSync(folder, { recursive: true, force: true });
  mkdirSync(folder, { recursive: true });
  expo(['export', '-p', system, '--dev', '--no-minify', '--no-bytecode', '--output-dir', folder], 'inherit');
  const build: Build = {
    manifest: JSON.parse(expo(['config', '--json', '--type', 'public'], 'pipe')),
    nativeModules: readNativeModules(project, system),
    versions: Object.fromEntries(PACKAGES.map((name) => [name, versionOf(name)])),
  };
  writeFileSync(join(folder, 'build.json'), JSON.stringify(build));
  // Last, since it says that the rest is whole.
  writeFileSync(mark, sources);
}

/**
 * Taken once, before either build: a source edited while they run gives another fingerprint next
 * time, and both bundles are made again.
 */
const sources = fingerprint();
// One after the other: each takes up to 4 GB of memory.
for (const system of ['android', 'ios'] as const) make(system, sources);
