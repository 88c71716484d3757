/** Puts the services on a port. */
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { ConnectionCut } from './faults.ts';
import type { Services } from './server.ts';

/** Videos of 500 MB, and what a form adds to them. */
const longestBody = 520 * 1024 * 1024;

async function bodyOf(incoming: IncomingMessage): Promise<Buffer<ArrayBuffer> | undefined> {
  const parts: Buffer[] = [];
  let length = 0;
  for await (const part of incoming as AsyncIterable<Buffer>) {
    length += part.length;
    if (length <= longestBody) parts.push(part);
  }
  return length <= longestBody ? Buffer.concat(parts) : undefined;
}

async function requestOf(incoming: IncomingMessage, signal: AbortSignal): Promise<Request | undefined> {
  const headers = new Headers();
  for (const [name, value] of Object.entries(incoming.headers)) {
    if (value !== undefined) headers.set(name, String(value));
  }
  const method = incoming.method ?? 'GET';
  const body = await bodyOf(incoming);
  if (!body) return undefined;
  return new Request(new URL(incoming.url ?? '/', `http://${incoming.headers.host ?? 'localhost'}`), {
    method,
    headers,
    signal,
    body: /^(GET|HEAD)$/.test(method) || !body.length ? null : body,
  });
}

async function send(response: Response, outgoing: ServerResponse): Promise<void> {
  const headers = Object.fromEntries(response.headers);
  if (!response.headers.get('content-type')?.startsWith('text/event-stream')) {
    const body = Buffer.from(await response.arrayBuffer());
    outgoing.writeHead(
      response.status,
      response.status === 204 ? headers : { ...headers, 'content-length': body.length },
    );
    outgoing.end(body);
    return;
  }
  outgoing.writeHead(response.status, headers);
  outgoing.flushHeaders();
  const reader = response.body?.getReader();
  outgoing.on('close', () => void reader?.cancel());
  for (let part = await reader?.read(); part && !part.done; part = await reader?.read())
    outgoing.write(part.value);
  outgoing.end();
}

/**
 * Ends the connection in the middle of an answer. Cut before the first byte, Chromium would send the request
 * again without telling the page. The head names two lengths, so that no client takes its status for an answer.
 */
function cut(outgoing: ServerResponse): void {
  const { socket } = outgoing;
  if (outgoing.headersSent || !socket?.writable) outgoing.destroy();
  else socket.end('HTTP/1.1 200 OK\r\nContent-Length: 1000\r\nContent-Length: 2000\r\n\r\n{"');
}

/** The same computer: the loopback address, or its own address in the network. */
const isOwnComputer = ({ socket }: IncomingMessage): boolean => {
  const from = socket.remoteAddress?.replace(/^::ffff:/, '') ?? '';
  return from === '::1' || from.startsWith('127.') || socket.remoteAddress === socket.localAddress;
};

interface Listening {
  port: number;
  close(): Promise<void>;
}

export async function listen(services: Services, port: number, host: string): Promise<Listening> {
  const server = createServer((incoming, outgoing) => {
    const ended = new AbortController();
    outgoing.on('close', () => ended.abort());
    const answer = async () => {
      const request = await requestOf(incoming, ended.signal);
      if (!request) {
        outgoing.writeHead(413).end();
        return;
      }
      await send(await services.handle(request, { ownComputer: isOwnComputer(incoming) }), outgoing);
    };
    answer().catch((error: unknown) => {
      if (!(error instanceof ConnectionCut) && !ended.signal.aborted)
        console.error('An answer could not be sent', error);
      cut(outgoing);
    });
  });
  // Phones keep connections open between two syncs; one that closes under a request looks like a lost network.
  server.keepAliveTimeout = 65_000;
  server.requestTimeout = 0;
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject);
    server.listen(port, host, resolve);
  });
  return {
    port: (server.address() as AddressInfo).port,
    close: () =>
      new Promise((resolve) => {
        server.close(() => resolve());
        server.closeAllConnections();
      }),
  };
}
