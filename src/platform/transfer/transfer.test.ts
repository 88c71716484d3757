import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { files } from '../files';
import { transfer } from '.';

let server: Server;
let address: string;

beforeAll(async () => {
  server = createServer((request, response) => {
    if (request.url === '/cut') {
      response.writeHead(200, { 'content-length': 100 });
      response.write('half', () => response.destroy());
    } else if (request.url === '/missing') response.writeHead(404).end('no such file');
    else request.pipe(response.writeHead(request.method === 'POST' ? 422 : 200));
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  address = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
});

afterAll(() => server.close());

test('a form keeps the order of its parts, and a refusal is an answer', async () => {
  const path = `${files.documents}/7/a b.txt`;
  await files.writeText(path, 'content');
  const { status, text } = await transfer.sendForm({
    url: address,
    headers: { 'Content-Type': 'multipart/form-data;' },
    parts: [
      ['id', '7'],
      ['file', { url: `file://${path.replace(' ', '%20')}`, name: 'plan.txt', type: 'text/plain' }],
      ['note', 'last'],
    ],
  });
  expect(status).toBe(422);
  expect(text).toMatch(/name="id".*7.*name="file"; filename="plan.txt".*text\/plain.*content.*last/s);
});

test.each(['/missing', '/cut'])(
  'a download that fails (%s) leaves the older file as it was',
  async (path) => {
    const target = `${files.documents}/old.txt`;
    await files.writeText(target, 'old');
    await expect(transfer.download(address + path, target)).rejects.toThrow();
    expect(atob(await files.readBase64(target))).toBe('old');
    await expect(transfer.download(address + path, `${files.documents}/new.txt`)).rejects.toThrow();
    expect(await files.exists(`${files.documents}/new.txt`)).toBe(false);
  },
);
