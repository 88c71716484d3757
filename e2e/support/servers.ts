/*
 * Starts the two kinds of server that the browser tests talk to: a static one inside the test
 * process, and the local services in a child process. Both give back a url and a stop function, so
 * the caller keeps that object and awaits stop() at the end. Control calls go over HTTP to the
 * same url, under /dev.
 */
import { type ChildProcess, spawn } from 'node:child_process';
import { createReadStream, existsSync, statSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { extname, join, normalize } from 'node:path';
import { fileURLToPath } from 'node:url';

export const project = fileURLToPath(new URL('../..', import.meta.url));

export interface Running {
  /** Without a slash at its end. */
  url: string;
  stop(): Promise<void>;
}

export interface Services extends Running {
  /** A control address: `control('POST', '/faults', {match, fault})`. */
  control<Answer>(method: string, path: string, body?: object): Promise<Answer>;
  /** What the owner of the sample company does at the office. */
  act<Answer>(method: string, path: string, body?: object): Promise<Answer>;
}

const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json',
  '.png': 'image/png',
  '.ttf': 'font/ttf',
  '.wasm': 'application/wasm',
};

/** A folder of the project as a web site on a free port; unknown paths answer its page. */
export const serveFolder = async (folder: string): Promise<Running> => {
  const root = join(project, folder);
  const server = createServer((request, response) => {
    const wanted = join(
      root,
      normalize(decodeURIComponent(new URL(request.url ?? '/', 'http://x').pathname)),
    );
    // A folder is not a file, so "/" falls through to index.html, as does a path that does not
    // exist. The status is 200 in these cases too.
    const found = wanted.startsWith(root) && existsSync(wanted) && statSync(wanted).isFile();
    const file = found ? wanted : join(root, 'index.html');
    response.setHeader('content-type', types[extname(file)] ?? 'application/octet-stream');
    createReadStream(file).pipe(response);
  });
  // The port is known only once the server listens, so address() must not be read before this.
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    stop: () =>
      new Promise((resolve) => {
        // close() alone waits for connections that a browser still holds open, and its callback
        // would come late.
        server.closeAllConnections();
        server.close(() => resolve());
      }),
  };
};

/** The local services, and the built app at "/", in a process of their own on a free port. */
export const startServices = async (
  options: { scenario?: 'standard' | 'empty' | 'large'; app?: string | null } = {},
): Promise<Services> => {
  // Only a missing app means "dist". A null is kept, and then no --app is passed at all.
  const app = options.app === undefined ? 'dist' : options.app;
  const child: ChildProcess = spawn(
    process.execPath,
    [
      join(project, 'dev_server/src/main.ts'),
      '--port',
      '0',
      '--scenario',
      options.scenario ?? 'standard',
      ...(app ? ['--app', join(project, app)] : []),
    ],
    { stdio: ['ignore', 'pipe', 'pipe'] },
  );
  const url = await new Promise<string>((resolve, reject) => {
    let printed = '';
    const read = (chunk: Buffer) => {
      printed += chunk;
      const ready = /ready (http:\S+)/.exec(printed);
      if (ready) resolve(ready[1]!.replace(/\/$/, ''));
    };
    child.stdout?.on('data', read);
    child.stderr?.on('data', read);
    child.on('exit', () => reject(new Error(`the local services ended:\n${printed}`)));
  });
  const control = async <Answer>(method: string, path: string, body?: object) => {
    const answer = await fetch(`${url}/dev${path}`, { method, body: body && JSON.stringify(body) });
    return (await answer.json()) as Answer;
  };
  return {
    url,
    control,
    // The wanted request travels inside the body of a POST to /dev/act, whatever its own method
    // is.
    act: (method, path, body) => control('POST', '/act', { as: 'owner@example.com', method, path, body }),
    stop: () =>
      new Promise((resolve) => {
        child.once('exit', () => resolve());
        child.kill();
      }),
  };
};
