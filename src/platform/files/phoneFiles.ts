import * as system from 'expo-file-system';
import { fileAddress, inTodaysFolder, plainPath } from './paths';

// The type checker reads the types of the package's browser version, which lacks these.
interface Entry {
  readonly uri: string;
  readonly name: string;
  readonly exists: boolean;
  delete(): void;
}
interface FileHandle {
  offset: number | null;
  readBytes(length: number): Promise<Uint8Array<ArrayBuffer>>;
  writeBytes(bytes: Uint8Array): Promise<void>;
  close(): void;
}
export interface PhoneFile extends Entry {
  /** The MIME type, '' when unknown. */
  readonly type: string;
  readonly size: number;
  readonly parentDirectory: PhoneFolder;
  info(): { exists: boolean; size?: number };
  create(): void;
  open(mode: 'r' | 'rw'): FileHandle;
  base64(): Promise<string>;
  write(content: string, options?: { encoding: 'base64' }): Promise<void>;
  copy(to: PhoneFile | PhoneFolder): Promise<void>;
  move(to: PhoneFile, options: { overwrite: boolean }): Promise<void>;
}
interface PhoneFolder extends Entry {
  create(options: { intermediates: boolean; idempotent?: boolean }): void;
  list(): (PhoneFile | PhoneFolder)[];
}
const { File, Directory, Paths } = system as unknown as {
  File: new (address: string) => PhoneFile;
  Directory: new (address: string) => PhoneFolder;
  Paths: { document: PhoneFolder; cache: PhoneFolder };
};

export const documents = plainPath(Paths.document.uri);
export const temporary = plainPath(Paths.cache.uri);

const locate = (path: string) => fileAddress(inTodaysFolder(plainPath(path), documents));

export const fileAt = (path: string): PhoneFile => new File(locate(path));
export const folderAt = (path: string): PhoneFolder => new Directory(locate(path));

export async function whileOpen<Result>(
  file: PhoneFile,
  mode: 'r' | 'rw',
  work: (handle: FileHandle) => Promise<Result>,
): Promise<Result> {
  const handle = file.open(mode);
  try {
    return await work(handle);
  } finally {
    handle.close();
  }
}

let unfinished = 0;

/** `fill` writes a temporary file, which replaces the old one when it is complete. */
export async function replaceFile(path: string, fill: (file: PhoneFile) => Promise<unknown>): Promise<void> {
  const target = fileAt(path);
  target.parentDirectory.create({ intermediates: true, idempotent: true });
  unfinished += 1;
  const file = fileAt(`${temporary}/unfinished-${Date.now()}-${unfinished}`);
  try {
    await fill(file);
    await file.move(target, { overwrite: true });
  } catch (error) {
    if (file.exists) file.delete();
    throw error;
  }
}
