import { createServer, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { expect, it, vi } from 'vitest';
import { createPush } from './push';

it('reads the stream of the company that is set, and sorts messages by whether the app is in view', async () => {
  const streams: { company: string | null; token: string | null; answer: ServerResponse; open: boolean }[] =
    [];
  const server = createServer((request, answer) => {
    const { searchParams } = new URL(request.url ?? '', 'http://x');
    const stream = { company: searchParams.get('ck'), token: searchParams.get('token'), answer, open: true };
    streams.push(stream);
    answer.on('close', () => {
      stream.open = false;
    });
    answer.writeHead(200, { 'content-type': 'text/event-stream' }).write(': connected\n\n');
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));

  const kept = new Map<string, string>();
  let setActive = (_: boolean) => {};
  const push = createPush(
    () => `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    { get: async (key) => kept.get(key) ?? null, set: async (key, value) => void kept.set(key, value) },
    {
      onActive(listener) {
        setActive = listener;
        return () => {};
      },
    },
  );
  vi.spyOn(kept, 'get').mockImplementationOnce(() => {
    throw new Error('The store is busy');
  });
  await expect(push.token()).rejects.toThrow('busy');
  const seen: string[] = [];
  const unseen: string[] = [];
  push.onMessage(({ data }) => seen.push(data.title ?? ''));
  push.setBackgroundHandler(async ({ data }) => void unseen.push(data.title ?? ''));

  try {
    push.setCompany('harborview');
    push.setCompany('harborview');
    await vi.waitFor(() => expect(streams).toHaveLength(1));
    const first = streams[0]!;
    expect(first).toMatchObject({ company: 'harborview', token: await push.token() });

    const event = Buffer.from(`data: {"data":{"title":"Übergabe"}}\n\ndata: not a message\n\n`);
    first.answer.write(event.subarray(0, 25)); // within the first letter's two bytes
    await new Promise((resolve) => setTimeout(resolve, 20));
    first.answer.write(event.subarray(25));
    await vi.waitFor(() => expect(seen).toEqual(['Übergabe']));

    setActive(false);
    first.answer.write('data: {"data":{"title":"Event Updated"}}\n\n');
    await vi.waitFor(() => expect(unseen).toEqual(['Event Updated']));
    expect(seen).toHaveLength(1);

    push.setCompany('northgate');
    await vi.waitFor(() =>
      expect(streams.map(({ company, open }) => [company, open])).toEqual([
        ['harborview', false],
        ['northgate', true],
      ]),
    );
    push.setCompany(null);
    await vi.waitFor(() => expect(streams.some(({ open }) => open)).toBe(false));
  } finally {
    server.closeAllConnections();
    server.close();
  }
});
