// Expo's files and folders, over Node's.
import { Buffer } from 'node:buffer';
import * as fs from 'node:fs';
import { basename, dirname, extname, join } from 'node:path';
import { addLater, type Bytes, bytesOf, define, ownBytes, real, SharedObject } from './expo';
import { send } from './network';
import { device } from './outside';
import { pathOf, urlOf } from './paths';

/**
 * Gives undefined for a path where nothing is, so that the getters below can answer false, 0 or
 * null instead of throwing. Each getter asks the disk again.
 */
const statOf = (uri: string) => fs.statSync(pathOf(uri), { throwIfNoEntry: false });

class FileSystemPath extends SharedObject {
  uri: string;
  constructor(uri: string) {
    super();
    // Going through the path and back gives the uri one form, the one that urlOf writes.
    this.uri = urlOf(pathOf(uri));
  }
  validatePath() {}
  delete() {
    // `recursive` is there for folders, with all they contain. Deleting what does not exist
    // throws, since `force` is not set.
    real(() => fs.rmSync(pathOf(this.uri), { recursive: true }));
  }
}

interface Overwriting {
  overwrite?: boolean;
}

const TYPES: Record<string, string> = {
  '.jpg': 'image/jpeg',
  '.png': 'image/png',
  '.mp4': 'video/mp4',
  '.pdf': 'application/pdf',
};
/**
 * 'r+' reads and writes without emptying the file, and fails if there is none. 'w' empties or
 * creates it, and 'a' adds at its end.
 */
const FLAGS = { r: 'r', w: 'w', rw: 'r+', wa: 'a', wt: 'w' };

class FileSystemFile extends FileSystemPath {
  get exists() {
    return statOf(this.uri)?.isFile() ?? false;
  }
  get size() {
    return statOf(this.uri)?.size ?? 0;
  }
  get modificationTime() {
    return statOf(this.uri)?.mtimeMs ?? null;
  }
  get type() {
    return TYPES[extname(this.uri)] ?? '';
  }
  info() {
    const { uri, exists, size } = this;
    return { uri, exists, size };
  }
  create({ overwrite = false, intermediates = false } = {}) {
    if (intermediates) fs.mkdirSync(dirname(pathOf(this.uri)), { recursive: true });
    // 'wx' fails if the file exists, whereas 'w' empties it. So without `overwrite` no content is
    // lost.
    real(() => fs.writeFileSync(pathOf(this.uri), '', { flag: overwrite ? 'w' : 'wx' }));
  }
  writeSync(content: Bytes, { encoding = 'utf8' as BufferEncoding } = {}) {
    // Text is text here, unless the caller names another encoding. bytesOf would take it for
    // base64, so it gets only the binary forms.
    const bytes = typeof content === 'string' ? Buffer.from(content, encoding) : bytesOf(content);
    real(() => fs.writeFileSync(pathOf(this.uri), bytes));
  }
  textSync() {
    return real(() => fs.readFileSync(pathOf(this.uri), 'utf8'));
  }
  base64Sync() {
    return real(() => fs.readFileSync(pathOf(this.uri), 'base64'));
  }
  bytesSync() {
    return ownBytes(real(() => fs.readFileSync(pathOf(this.uri))));
  }
  copySync(to: FileSystemPath, options?: Overwriting) {
    real(() => fs.copyFileSync(pathOf(this.uri), this.#placeIn(to, options)));
  }
  moveSync(to: FileSystemPath, options?: Overwriting) {
    // The target is settled before anything moves. Afterwards `uri` follows the file, so this
    // object goes on working at the new place.
    const file = real(() => this.#placeIn(to, options));
    real(() => fs.renameSync(pathOf(this.uri), file));
    this.uri = urlOf(file);
  }
  open(mode: keyof typeof FLAGS = 'rw') {
    return new FileSystemFileHandle(pathOf(this.uri), FLAGS[mode]);
  }
  /** In a folder it keeps its name. */
  #placeIn(to: FileSystemPath, { overwrite = false }: Overwriting = {}) {
    // The file a.jpg, put into the folder /x, becomes /x/a.jpg. A target that is a file is taken
    // as the whole path, new name included.
    const file =
      to instanceof FileSystemDirectory ? join(pathOf(to.uri), basename(pathOf(this.uri))) : pathOf(to.uri);
    // Node's rename and copy would silently replace a file that is there, so this check has to
    // come first.
    if (fs.existsSync(file) && !overwrite) throw new Error(`${file} exists`);
    return file;
  }
}
// With an empty ending copySync also becomes `copy`, and textSync `text`. Getters, and methods
// without Sync in their name, stay as they are.
addLater(FileSystemFile, '');

class FileSystemDirectory extends FileSystemPath {
  constructor(uri: string) {
    // However many slashes the uri ends with, one is left: 'a' and 'a//' both become 'a/'.
    super(uri.replace(/\/*$/, '/'));
  }
  get exists() {
    return statOf(this.uri)?.isDirectory() ?? false;
  }
  create({ idempotent = false, intermediates = false } = {}) {
    // With `idempotent` an existing folder is left alone. Otherwise Node decides: it throws for an
    // existing folder, unless `intermediates` is set.
    if (!(idempotent && this.exists))
      real(() => fs.mkdirSync(pathOf(this.uri), { recursive: intermediates }));
  }
  listAsRecords() {
    const folder = pathOf(this.uri);
    return Array.from(fs.readdirSync(folder, { withFileTypes: true }), (entry) => ({
      isDirectory: entry.isDirectory(),
      uri: urlOf(join(folder, entry.name)),
    }));
  }
}

class FileSystemFileHandle extends SharedObject {
  /**
   * One position for reading and writing: after 10 bytes are read from the start, the next write
   * begins at byte 10.
   */
  offset = 0;
  file: number;
  constructor(path: string, flags: string) {
    super();
    this.file = real(() => fs.openSync(path, flags));
  }
  get size() {
    return fs.fstatSync(this.file).size;
  }
  readBytesSync(length: number) {
    const bytes = Buffer.alloc(length);
    // Near the end fewer bytes come than were asked for. In a file of 12 bytes, asking for 10 at
    // offset 8 gives 4 and moves the offset to 12; the next read gives an empty array.
    const read = fs.readSync(this.file, bytes, 0, length, this.offset);
    this.offset += read;
    return ownBytes(bytes.subarray(0, read));
  }
  writeBytesSync(content: Bytes) {
    const bytes = bytesOf(content);
    this.offset += fs.writeSync(this.file, bytes, 0, bytes.byteLength, this.offset);
  }
  close() {
    // The descriptor stays open until this call, and the handle cannot read or write after it.
    fs.closeSync(this.file);
  }
}
addLater(FileSystemFileHandle, '');

const unused = class extends SharedObject {};
define(
  'FileSystem',
  {
    documentDirectory: urlOf(device.folders.documents),
    cacheDirectory: urlOf(device.folders.cache),
    bundleDirectory: 'asset:///',
    totalDiskSpace: 1e11,
    availableDiskSpace: 1e10,
    // For a path where nothing is, `isDirectory` is null; false means that something else than a
    // folder is there.
    info: (uri: string) => ({
      exists: Boolean(statOf(uri)),
      isDirectory: statOf(uri)?.isDirectory() ?? null,
    }),
    async downloadFileAsync(url: string, to: FileSystemPath) {
      const { answer, bytes } = await send(url, {});
      // An answer such as 404 does not make `send` throw by itself, so it is checked before
      // writing. Otherwise the error page would be saved as the file.
      if (!answer.ok)
        throw Object.assign(new Error(`status ${answer.status}`), { code: 'ERR_UNABLE_TO_DOWNLOAD' });
      fs.writeFileSync(pathOf(to.uri), bytes);
      return to.uri;
    },
  },
  {
    FileSystemFile,
    FileSystemDirectory,
    FileSystemFileHandle,
    FileSystemUploadTask: unused,
    FileSystemDownloadTask: unused,
    FileSystemWatcher: unused,
  },
);
