import { documents, fileAt, folderAt, replaceFile, temporary, whileOpen } from './phoneFiles';
import type { Files } from './types';

export const files: Files = {
  documents,
  temporary,
  downloads: `${documents}/downloads`,
  exists: async (path) => fileAt(path).exists || folderAt(path).exists,
  async size(path) {
    const { exists, size } = fileAt(path).info();
    if (!exists || size === undefined) throw new Error('There is no such file');
    return size;
  },
  copy: (from, to) => replaceFile(to, (file) => fileAt(from).copy(file)),
  async remove(path) {
    for (const found of [fileAt(path), folderAt(path)]) if (found.exists) found.delete();
  },
  async makeFolder(path) {
    folderAt(path).create({ intermediates: true, idempotent: true });
  },
  readBase64: (path) => fileAt(path).base64(),
  writeBase64: (path, content) => replaceFile(path, (file) => file.write(content, { encoding: 'base64' })),
  writeText: (path, text) => replaceFile(path, (file) => file.write(text)),
  readPart: (path, start, end) =>
    whileOpen(fileAt(path), 'r', (handle) => {
      handle.offset = start;
      return handle.readBytes(end - start);
    }),
  writeParts: (path, fill) =>
    replaceFile(path, (file) => {
      file.create();
      return whileOpen(file, 'rw', (handle) =>
        fill((position, bytes) => {
          handle.offset = position;
          return handle.writeBytes(bytes);
        }),
      );
    }),
  displayUrl: async (path) => fileAt(path).uri,
};
