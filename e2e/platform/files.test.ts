/*
 * Checks the ports for files, transfers and pickers against real browser storage, a small local
 * server and real file choosers. The tests run in Node, while the functions given to
 * `page.evaluate` run in the page, so their arguments and results have to be serialisable and they
 * can't use variables from around them. The cases share one device and, for the most part, one
 * page, so whatever a case changes there has to be undone or lost in a reload before the next one
 * relies on it.
 */
import { createServer, type Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { Ports } from '../../workbench/ports';
import { openPorts } from '../support/ports';

/**
 * A global of the page, declared here for the types alone; it can be used only inside functions
 * that are evaluated there.
 */
declare const ports: Ports;

let device: Awaited<ReturnType<typeof openPorts>>;
let page: Page;

beforeAll(async () => {
  device = await openPorts();
  page = await device.openPage();
});

afterAll(() => device?.close());

/** A red square of one pixel. */
const picture =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8DwHwAFBQIAX8jx0gAAAABJRU5ErkJggg==';

test('files are kept, replaced, shown and removed', async () => {
  const found = await page.evaluate(async (content) => {
    const { files } = ports;
    const path = `${files.documents}/7/a b.png`;
    const width = async () => {
      const image = new Image();
      // The path has a space and the address has %20, so this also checks that a file URL leads to
      // the same file as the plain path.
      image.src = await files.displayUrl(`file://${path.replace(' ', '%20')}`);
      await image.decode();
      return image.width;
    };
    // Starts with content that is no picture, so the decoding in `width` succeeds only if the
    // replacement is what gets shown.
    await files.writeText(path, 'not a picture');
    const before = await files.displayUrl(path);
    await files.writeBase64(path, content);
    const after = await files.displayUrl(path);
    await files.copy(path, `${files.downloads}/copy.png`);
    // `renewed` asks for two things: replaced content gets a new address, so that no stale picture
    // is shown, and unchanged content keeps its address.
    const seen = {
      width: await width(),
      renewed: before !== after && after === (await files.displayUrl(path)),
      size: await files.size(path),
      copied: (await files.readBase64(`${files.downloads}/copy.png`)) === content,
    };
    await files.remove(`${files.documents}/7`);
    // The second removal finds nothing and must not fail.
    await files.remove(`${files.documents}/7`);
    return { ...seen, left: [await files.exists(path), await files.exists(files.downloads)] };
  }, picture);
  expect(found).toEqual({ width: 1, renewed: true, size: 70, copied: true, left: [false, true] });
});

test('only the temporary files of an earlier visit are gone', async () => {
  const path = '/temporary/x.txt';
  await page.evaluate(async (file) => {
    await ports.files.writeText(file, 'x');
    await ports.files.writeText('/documents/x.txt', 'x');
  }, path);
  // Opening another page while the first still lives must not clear the temporary files; the
  // reload of the first, after the second is closed, must.
  const second = await device.openPage();
  expect(await second.evaluate((file) => ports.files.exists(file), path)).toBe(true);
  await second.close();
  await page.reload();
  expect(
    await page.evaluate(
      async (file) => [await ports.files.exists(file), await ports.files.exists('/documents/x.txt')],
      path,
    ),
  ).toEqual([false, true]);
});

const echo = async (): Promise<{ server: Server; url: string }> => {
  const server = createServer((request, response) => {
    response.setHeader('access-control-allow-origin', '*');
    // The page has another origin than this server, and its `x-user` header makes the browser ask
    // first with an OPTIONS request. That request ends in the last branch below and gets an empty
    // answer with status 200.
    response.setHeader('access-control-allow-headers', '*');
    if (request.url === '/missing') response.writeHead(404).end('no such file');
    else if (request.method === 'GET') response.end(Buffer.alloc(3_000_000, 'd'));
    else request.pipe(response);
  });
  // Port 0 lets the system choose a free port, which is known only once the server listens.
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  return { server, url: `http://127.0.0.1:${(server.address() as AddressInfo).port}` };
};

test('a form is sent in order with progress, a file arrives with progress or not at all', async () => {
  const { server, url } = await echo();
  const sent = await page.evaluate(async (address) => {
    const { files, transfer } = ports;
    await files.writeText('/documents/video.mp4', 'v'.repeat(3_000_000));
    const progress: number[] = [];
    // The server sends the body back as it came, so the text shows the order of the parts and
    // their headers. The content type given here names no boundary.
    const { status, text } = await transfer.sendForm({
      url: address,
      headers: { 'Content-Type': 'multipart/form-data;', 'x-user': '7' },
      parts: [
        ['guid', 'g1'],
        ['file', { url: 'file:///documents/video.mp4', name: 'my video.mp4', type: 'video/mp4' }],
        ['last', 'end'],
      ],
      onProgress: (done, expected) => progress.push(done / expected),
    });
    // Shortens the three million letters before they leave the page. Nine in a row are needed for
    // a match, so the single "v" in "video" stays.
    return { status, text: text.replace(/v{9,}/, 'CONTENT'), progress };
  }, url);
  expect(sent.status).toBe(200);
  expect(sent.text).toMatch(
    /name="guid".*g1.*name="file"; filename="my video.mp4".*video\/mp4\s+CONTENT\s.*name="last".*end/s,
  );
  expect(sent.progress.at(-1)).toBe(1);

  const received = await page.evaluate(async (address) => {
    const { files, transfer } = ports;
    const progress: number[] = [];
    const target = `${files.downloads}/report.pdf`;
    await transfer.download(address, target, (done, expected) => progress.push(done / expected));
    // A download that succeeds against expectation yields 'stored' instead of passing unnoticed.
    const refused = await transfer.download(`${address}/missing`, target).then(
      () => 'stored',
      (error: Error) => error.message,
    );
    const nobody = await transfer
      .sendForm({ url: 'http://127.0.0.1:9', headers: {}, parts: [] })
      .catch((error: Error) => error.message);
    // The refused download had the same target, so a size of 3,000,000 also shows that the error
    // text did not replace the earlier file.
    return { size: await files.size(target), last: progress.at(-1), refused, nobody };
  }, url);
  expect(received).toEqual({
    size: 3_000_000,
    last: 1,
    refused: 'The server answered with status 404',
    nobody: 'The server did not answer',
  });
  // Connections that are kept alive would otherwise hold up the closing of the server.
  server.closeAllConnections();
  server.close();
});

/**
 * Runs `how` in the page and answers the file chooser that it opens. The result is awaited last,
 * since it settles only after files were chosen; awaiting it earlier would wait for ever. Each
 * file is given the type image/png, whatever its name says.
 */
async function pick(how: () => Promise<unknown>, ...chosen: { name: string; buffer: Buffer }[]) {
  const dialog = page.waitForEvent('filechooser');
  const picking = page.evaluate(how);
  await (await dialog).setFiles(chosen.map((file) => ({ mimeType: 'image/png', ...file })));
  return picking;
}

/**
 * Returns the steps followed by the names, or by the whole result if nothing was picked, such as
 * ['copying', { kind: 'cancelled' }].
 */
const pickTwo = async () => {
  const steps: unknown[] = [];
  const picked = await ports.pickers.media({
    type: 'photo',
    limit: 2,
    onCopying: () => steps.push('copying'),
  });
  const names = picked.kind === 'picked' ? picked.files.map(({ name }) => name) : picked;
  return [...steps, names];
};

test('what people pick is copied and keeps its own name', async () => {
  const buffer = Buffer.from('pdf');
  const pickOne = async () => {
    const picked = await ports.pickers.document(['image/*', 'application/pdf']);
    if (picked.kind !== 'picked') return picked;
    const [file] = picked.files;
    return { ...file, content: atob(await ports.files.readBase64(file?.url ?? '')) };
  };
  // The percent sign and the space have a special form in URLs: the name has to come back as it
  // was, while the URL must still lead to the content.
  expect(await pick(pickOne, { name: '100% plan.pdf', buffer })).toMatchObject({
    name: '100% plan.pdf',
    type: 'image/png',
    size: 3,
    content: 'pdf',
  });

  // Three files against a limit of two: the first two are kept in order, and the notice counts the
  // one left out.
  const many = ['a.png', 'b.png', 'c.png'].map((name) => ({ name, buffer }));
  expect(await pick(pickTwo, ...many)).toEqual(['copying', ['a.png', 'b.png']]);
  const notice = page.getByRole('dialog', { name: 'Only 2 files can be added at once' });
  await notice.getByText('Left out: 1').waitFor();
  // Closes the notice, so that it does not lie over the page in the tests that follow.
  await notice.getByRole('button').click();
});

test('on a full device a pick says that there is no room, and takes none', async () => {
  const session = await page.context().newCDPSession(page);
  const used = await page.evaluate(async () => (await navigator.storage.estimate()).usage ?? 0);
  const limit = (quotaSize?: number) =>
    session.send('Storage.overrideQuotaForOrigin', { origin: device.url, quotaSize });
  // Leaves room for one megabyte, while each photo has three.
  await limit(used + 1_000_000);
  const photos = ['a.png', 'b.png'].map((name) => ({ name, buffer: Buffer.alloc(3_000_000) }));
  expect(await pick(pickTwo, ...photos)).toEqual(['copying', { kind: 'cancelled' }]);
  await page.getByText('There is no room left on this device.').waitFor();
  // Without a size the override is lifted; the next test writes 160 megabytes to the same storage.
  await limit();
});

test('without createWritable, as in Safari 17, large files are written at once and stay whole', async () => {
  const found = await page.evaluate(async () => {
    // Holds until the page is reloaded, which brings the method back.
    Reflect.deleteProperty(FileSystemFileHandle.prototype, 'createWritable');
    const { files } = ports;
    const write = (name: string, fill: number, isWhole = true) =>
      files.writeParts(`${files.documents}/old/${name}`, async (part) => {
        // Part `at` is filled with `fill + at`, so the last byte of file `nth` is nth + 19, for
        // example 22 in file 3.
        for (let at = 0; at < 20; at++) await part(at * 1_000_000, new Uint8Array(1_000_000).fill(fill + at));
        // Goes back to the start after the last part: the first byte becomes 7 and the rest has to
        // stay.
        await part(0, Uint8Array.of(7));
        if (!isWhole) throw new Error('broken off');
      });
    await Promise.all(Array.from({ length: 8 }, (_, nth) => write(`${nth}`, nth)));
    // Breaks off after all its parts were handed over. File 3 must still end in 22 from the
    // earlier write, not in 119.
    const failure = await write('3', 100, false).catch((error: Error) => error.message);
    await files.writeText(`${files.documents}/old/empty`, '');
    const ends = (await Promise.all(
      Array.from({ length: 8 }, async (_, nth) => {
        const file = `${files.documents}/old/${nth}`;
        const [first] = await files.readPart(file, 0, 1);
        // Asks for one byte more than the file has. A single byte comes back, so `more` is
        // undefined.
        const [last, more] = await files.readPart(file, 19_999_999, 20_000_001);
        return [first, last, more];
      }),
    )) as unknown[];
    // Left in the middle of a write.
    void files.writeParts(`${files.documents}/old/left`, async (part) => {
      await part(0, new Uint8Array(1_000_000));
      await new Promise(() => {});
    });
    // Gives the write above, which never ends, time to begin before the reload cuts it off.
    await new Promise((resolve) => setTimeout(resolve, 200));
    return { failure, ends, empty: await files.size(`${files.documents}/old/empty`) };
  });
  expect(found).toEqual({
    failure: 'broken off',
    ends: Array.from({ length: 8 }, (_, nth) => [7, nth + 19, undefined]),
    empty: 0,
  });
  await page.reload();
  const left = await page.evaluate(async () => {
    const path = `${ports.files.documents}/old/left`;
    const isThere = await ports.files.exists(path);
    await ports.files.writeText(path, 'new');
    return [isThere, await ports.files.size(path)];
  });
  // The unfinished file must not be seen after the reload, nor stand in the way of a new one with
  // the same name.
  expect(left).toEqual([false, 3]);
});
