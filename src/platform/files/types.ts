export type WritePart = (position: number, bytes: Uint8Array<ArrayBuffer>) => Promise<void>;

/**
 * The app's own files. Every operation takes a path or a "file:///…" address, percent-encoded or not.
 * Writing and copying make the folders that are missing, and replace a file once the new one is whole.
 */
export interface Files {
  /** Folders, as paths without a scheme. */
  readonly documents: string;
  readonly temporary: string;
  readonly downloads: string;
  exists(path: string): Promise<boolean>;
  size(path: string): Promise<number>;
  copy(from: string, to: string): Promise<void>;
  /** A file, or a folder with all it holds; nothing happens when there is none. */
  remove(path: string): Promise<void>;
  makeFolder(path: string): Promise<void>;
  readBase64(path: string): Promise<string>;
  writeBase64(path: string, content: string): Promise<void>;
  writeText(path: string, text: string): Promise<void>;
  /** The bytes from `start` up to `end`; fewer where the file ends before. */
  readPart(path: string, start: number, end: number): Promise<Uint8Array<ArrayBuffer>>;
  /** For a file too large for memory. `fill` writes one part after the other, each at any position. */
  writeParts(path: string, fill: (write: WritePart) => Promise<void>): Promise<void>;
  /** An address that an image or video element can load, good until the file changes: ask again then. */
  displayUrl(path: string): Promise<string>;
}
