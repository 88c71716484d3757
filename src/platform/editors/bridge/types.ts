import type { FileUrl } from '../../types';

/** The properties of both editors. An editor fills its parent and handles the back key. */
export interface EditorProps {
  /** The file to edit. It is not changed. */
  file: string;
  /** Stores the result, a temporary file. When it rejects, the editor stays open and says "Edit failed.". */
  onSave(edited: FileUrl): Promise<unknown>;
  /** Once: after `onSave` has succeeded, or when the user leaves without saving. */
  onClose(): void;
  /** For the log. The user has seen a message already. */
  onError(error: Error): void;
}

/** Part of a file: base64 on its way into or out of a web view, else the bytes themselves. */
type Piece = string | Uint8Array<ArrayBuffer>;

/**
 * The functions of the app that an editor's page can call. On phones the page runs in a web view, so arguments and
 * results must be JSON, and every result is a promise.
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
  /** Passes the result to `onSave`. The editor then closes, or the failure is reported. */
  saveResult(): Promise<void>;
  setHasChanges(hasChanges: boolean): Promise<void>;
  /** Closes the editor, with a question first when there are changes. */
  leave(): Promise<void>;
  /** Shows `text` and logs `cause`. */
  reportFailure(text: string, cause: string): Promise<void>;
}
