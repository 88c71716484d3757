/** The app's own files. Every operation takes a path or a "file:///…" address. */
export interface Files {
  /** Folders, as paths without a scheme. */
  readonly documents: string;
  readonly temporary: string;
  readonly downloads: string;
  exists(path: string): Promise<boolean>;
  size(path: string): Promise<number>;
  copy(from: string, to: string): Promise<void>;
  remove(path: string): Promise<void>;
  makeFolder(path: string): Promise<void>;
  readBase64(path: string): Promise<string>;
  writeBase64(path: string, content: string): Promise<void>;
  writeText(path: string, text: string): Promise<void>;
  /** An address that an image or video element can load. */
  displayUrl(path: string): Promise<string>;
}
