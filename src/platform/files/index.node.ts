import { existsSync, mkdtempSync, rmSync } from 'node:fs';
import { copyFile, mkdir, open, readFile, rename, rm, stat, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { deviceFolder } from '../deviceFolder.node';
import { fileAddress, plainPath } from './paths';
import type { Files } from './types';

function folderOfThisRun(): string {
  const folder = mkdtempSync(join(tmpdir(), 'device-'));
  process.once('exit', () => rmSync(folder, { recursive: true, force: true }));
  return folder;
}

const root = deviceFolder ?? folderOfThisRun();

async function write(path: string, content: string | Uint8Array): Promise<void> {
  const file = plainPath(path);
  await mkdir(dirname(file), { recursive: true });
  await writeFile(`${file}.unfinished`, content);
  await rename(`${file}.unfinished`, file);
}

export const files: Files = {
  documents: join(root, 'documents'),
  temporary: join(root, 'temporary'),
  downloads: join(root, 'downloads'),
  exists: async (path) => existsSync(plainPath(path)),
  size: async (path) => (await stat(plainPath(path))).size,
  async copy(from, to) {
    await mkdir(dirname(plainPath(to)), { recursive: true });
    await copyFile(plainPath(from), plainPath(to));
  },
  remove: (path) => rm(plainPath(path), { recursive: true, force: true }),
  async makeFolder(path) {
    await mkdir(plainPath(path), { recursive: true });
  },
  readBase64: async (path) => (await readFile(plainPath(path))).toString('base64'),
  writeBase64: (path, content) => write(path, Buffer.from(content, 'base64')),
  writeText: write,
  readPart: async (path, start, end) =>
    new Uint8Array((await readFile(plainPath(path))).subarray(start, end)),
  async writeParts(path, fill) {
    const file = plainPath(path);
    await mkdir(dirname(file), { recursive: true });
    const handle = await open(`${file}.unfinished`, 'w');
    try {
      await fill(async (position, bytes) => void (await handle.write(bytes, 0, bytes.length, position)));
      await rename(`${file}.unfinished`, file);
    } finally {
      await handle.close();
      await rm(`${file}.unfinished`, { force: true });
    }
  },
  displayUrl: async (path) => fileAddress(plainPath(path)),
};
