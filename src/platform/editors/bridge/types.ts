import type { FileUrl } from '../../types';

/** What both editors take. They fill their parent and answer the back key themselves. */
export interface EditorProps {
  /** It is only read. */
  file: string;
  /** Stores the result, a temporary file. When it rejects, the editor stays open and says "Edit failed.". */
  onSave(edited: FileUrl): Promise<unknown>;
  /** Once: after `onSave` has succeeded, or when the user leaves without saving. */
  onClose(): void;
  /** For the log; the user has been told. */
  onError(error: Error): void;
}

/** Part of a file: base64 on its way into or out of a web view, else the bytes themselves. */
type Piece = string | Uint8Array<ArrayBuffer>;

/**
 * What the app does for an editor's page. On phones the page runs in a web view, so only JSON passes, and
 * every answer is a promise.
 */
export interface Bridge {
  isInWebView: boolean;
  sizeOf(file: string): Promise<number>;
  read(file: string, start: number, end: number): Promise<Piece>;
  /** Files of the device's library; none after a cancel. */
  pick(type: 'photo' | 'video', limit: number): Promise<string[]>;
  download(url: string): Promise<string>;
  beginResult(extension: string): Promise<void>;
  writeResult(position: number, piece: Piece): Promise<void>;
  dropResult(): Promise<void>;
  /** Hands the result to the app, which closes the editor once it is stored, and else reports the failure. */
  saveResult(): Promise<void>;
  setHasChanges(hasChanges: boolean): Promise<void>;
  /** Asks first when there are changes. */
  leave(): Promise<void>;
  /** Shows `text` and logs `cause`. */
  reportFailure(text: string, cause: string): Promise<void>;
}
