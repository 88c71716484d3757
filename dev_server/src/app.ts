/** Serves a built web app beside the services, so that both share one address. */
import { readFile, stat } from 'node:fs/promises';
import { extname, join, resolve, sep } from 'node:path';
import { promisify } from 'node:util';
import { gzip } from 'node:zlib';
import { decode } from './query/parse.ts';

const types: Record<string, string> = {
  '.css': 'text/css; charset=utf-8',
  '.gif': 'image/gif',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json',
  '.map': 'application/json',
  '.mp3': 'audio/mpeg',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.ttf': 'font/ttf',
  '.txt': 'text/plain; charset=utf-8',
  '.wasm': 'application/wasm',
  '.webmanifest': 'application/manifest+json',
  '.woff': 'font/woff',
  '.woff2': 'font/woff2',
};
const compressible = /^text|javascript|json|svg|wasm|ttf/;

const compress = promisify(gzip);

interface Ready {
  changed: number;
  plain: Uint8Array<ArrayBuffer>;
  small: Uint8Array<ArrayBuffer> | null;
}

export function createApp(folder: string): (request: Request) => Promise<Response> {
  const root = resolve(folder);
  const ready = new Map<string, Ready>();

  const load = async (file: string): Promise<Ready | undefined> => {
    const found = await stat(file).catch(() => undefined);
    if (!found?.isFile()) return undefined;
    const before = ready.get(file);
    if (before?.changed === found.mtimeMs) return before;
    const plain = new Uint8Array(await readFile(file));
    const small = compressible.test(types[extname(file)] ?? '')
      ? new Uint8Array(await compress(plain))
      : null;
    const loaded = { changed: found.mtimeMs, plain, small };
    ready.set(file, loaded);
    return loaded;
  };

  return async (request) => {
    const path = decode(new URL(request.url).pathname);
    const wanted = join(root, path);
    const inside = wanted.startsWith(root + sep) && !path.includes('\0');
    let file = wanted;
    let found = inside ? await load(file) : undefined;
    // As common hosting does, also for scripts of an earlier version that are gone.
    if (!found) {
      file = join(root, 'index.html');
      found = await load(file);
    }
    if (!found) return new Response('Not found', { status: 404 });
    const packed =
      found.small && /\bgzip\b/.test(request.headers.get('accept-encoding') ?? '') ? found.small : null;
    return new Response(packed ?? found.plain, {
      headers: {
        'content-type': types[extname(file)] ?? 'application/octet-stream',
        // Common, too, also for files with a hash in their names.
        'cache-control': 'public, max-age=0, must-revalidate',
        vary: 'accept-encoding',
        ...(packed && { 'content-encoding': 'gzip' }),
      },
    });
  };
}
