// Starts the app's bundle in a scope of its own. React Native's JavaScript is real; below it stands the native half.
import { createRequire } from 'node:module';
import { join } from 'node:path';
import { createContext, runInContext } from 'node:vm';
import { buildSync } from 'esbuild';
import { project } from '../../support/servers';
import { readBuild, readBundle } from './bundle';
import type { Device, Display, NativeHalf, Outside } from './types';

const compileNativeHalf = () =>
  buildSync({
    entryPoints: [join(project, 'e2e/phone/native/main.ts')],
    bundle: true,
    format: 'cjs',
    platform: 'node',
    target: 'node24',
    write: false,
  }).outputFiles[0]!.text;
let nativeCode: string | undefined;

interface Given {
  device: Device;
  display: Display;
  /** The address of the local services. */
  services: string;
  fault(text: string): void;
}

export function startApp({ device, display, services, fault }: Given): NativeHalf {
  const scope = createContext({}, { name: 'app' });
  const evaluate = (code: string, name: string) => runInContext(code, scope, { filename: name });
  const outside: Outside = {
    device,
    build: readBuild(device.system),
    display,
    fault,
    evaluate,
    node: { fetch, FormData, AbortController },
  };
  nativeCode ??= compileNativeHalf();
  const module = { exports: {} as { nativeHalf: NativeHalf } };
  const load = evaluate(`(OUTSIDE, module, require) => {${nativeCode}\n}`, 'native') as (
    ...given: unknown[]
  ) => void;
  load(outside, module, createRequire(import.meta.url));

  // The last line would give the whole script another name in stack traces.
  const bundle = readBundle(device.system, services).replace(/\/\/# sourceURL=.*/g, '');
  evaluate(bundle, 'bundle');
  scope.RN$AppRegistry.runApplication('main', { rootTag: 1, initialProps: {} });
  return module.exports.nativeHalf;
}
