import { fromBase64, toBase64 } from '../base64';
import { browserFiles, replaceFile } from './browserFiles';
import type { Files } from './types';

const write = (path: string, content: BlobPart) => browserFiles.write(path, new Blob([content]).stream());

export const files: Files = {
  documents: '/documents',
  temporary: '/temporary',
  downloads: '/downloads',
  exists: browserFiles.exists,
  size: async (path) => (await browserFiles.read(path)).size,
  copy: async (from, to) => browserFiles.write(to, (await browserFiles.read(from)).stream()),
  remove: browserFiles.remove,
  makeFolder: browserFiles.makeFolder,
  readBase64: async (path) => toBase64(new Uint8Array(await (await browserFiles.read(path)).arrayBuffer())),
  writeBase64: async (path, content) => write(path, fromBase64(content)),
  writeText: write,
  readPart: async (path, start, end) =>
    new Uint8Array(await (await browserFiles.read(path)).slice(start, end).arrayBuffer()),
  writeParts: replaceFile,
  displayUrl: browserFiles.address,
};
