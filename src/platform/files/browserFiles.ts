import { openWritable } from './openWritable';
import { plainPath } from './paths';
import type { WritePart } from './types';

type Movable = FileSystemFileHandle & {
  move(folder: FileSystemDirectoryHandle, name: string): Promise<void>;
};

async function folderAt(path: string, create: boolean): Promise<FileSystemDirectoryHandle> {
  let folder = await navigator.storage.getDirectory();
  for (const step of path.split('/').filter(Boolean))
    folder = await folder.getDirectoryHandle(step, { create });
  return folder;
}

/** A path as the folder that it lies in and its own name. */
function split(path: string): [folder: string, name: string] {
  const end = path.lastIndexOf('/');
  return [path.slice(0, end), path.slice(end + 1)];
}

async function remove(path: string): Promise<void> {
  const [folder, name] = split(path);
  try {
    await (await folderAt(folder, false)).removeEntry(name, { recursive: true });
  } catch (error) {
    if (!(error instanceof DOMException && error.name === 'NotFoundError')) throw error;
  }
}

// Phones empty their temporary folder by themselves. In the browser the first page that opens does it. It keeps the
// lock, so that a second page does not delete the first one's files.
const emptyTemporary = () =>
  new Promise<void>((resolve, reject) => {
    navigator.locks
      .request('temporary files', { ifAvailable: true }, async (lock) => {
        if (lock) await remove('/temporary');
        resolve();
        if (lock) await new Promise(() => {});
      })
      .catch(reject);
  });

let emptied: Promise<void> | undefined;
async function locate(path: string): Promise<string> {
  emptied ??= emptyTemporary();
  await emptied;
  return plainPath(path);
}

// Object URLs of files, by path. They refer to the stored file and take no memory, so they are revoked only when the
// file changes, which makes them invalid anyway.
const shown = new Map<string, string>();

function changed(path: string): void {
  for (const [file, address] of shown) {
    if (file !== path && !file.startsWith(`${path}/`)) continue;
    URL.revokeObjectURL(address);
    shown.delete(file);
  }
}

let written = 0;

/** Writes to a temporary file, which replaces the old one when it is complete: no reader gets half a file. */
export async function replaceFile(path: string, fill: (write: WritePart) => Promise<void>): Promise<void> {
  const file = await locate(path);
  const [folder, name] = split(file);
  const temporary = await folderAt('/temporary', true);
  written += 1;
  const unfinished = `unfinished-${Date.now()}-${written}`;
  try {
    const handle = await temporary.getFileHandle(unfinished, { create: true });
    const writable = await openWritable(handle);
    try {
      await fill(writable.write);
      await writable.close();
    } catch (error) {
      await writable.abort().catch(() => {});
      throw error;
    }
    await (handle as Movable).move(await folderAt(folder, true), name);
  } catch (error) {
    await remove(`/temporary/${unfinished}`);
    throw error;
  }
  changed(file);
}

export const browserFiles = {
  async makeFolder(path: string): Promise<void> {
    await folderAt(await locate(path), true);
  },

  async remove(path: string): Promise<void> {
    const file = await locate(path);
    await remove(file);
    changed(file);
  },

  async exists(path: string): Promise<boolean> {
    const [folder, name] = split(await locate(path));
    try {
      await (await folderAt(folder, false)).getFileHandle(name);
      return true;
    } catch (error) {
      if (!(error instanceof DOMException) || error.name === 'NotFoundError') return false;
      if (error.name === 'TypeMismatchError') return true; // a folder
      // Callers delete their record of a missing file, so a failure must not look like one.
      throw error;
    }
  },

  async read(path: string): Promise<File> {
    const [folder, name] = split(await locate(path));
    return (await (await folderAt(folder, false)).getFileHandle(name)).getFile();
  },

  write: (path: string, content: ReadableStream<Uint8Array<ArrayBuffer>>): Promise<void> =>
    replaceFile(path, (write) => {
      let position = 0;
      return content.pipeTo(
        new WritableStream({
          async write(bytes) {
            await write(position, bytes);
            position += bytes.length;
          },
        }),
      );
    }),

  async address(path: string): Promise<string> {
    const file = await locate(path);
    const stored = await browserFiles.read(file);
    const address = shown.get(file) ?? URL.createObjectURL(stored);
    shown.set(file, address);
    return address;
  },
};
