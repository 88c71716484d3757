import type { FileUrl } from '../types';

export interface FormFile {
  url: FileUrl;
  name: string;
  type: string;
}

export interface FormRequest {
  url: string;
  headers: Record<string, string>;
  /** Sent in this order. */
  parts: [name: string, value: string | FormFile][];
  onProgress?(sent: number, expected: number): void;
  signal?: AbortSignal;
}

export interface Transfer {
  /** Any answer of the server, also a refusal. Rejects when there is none. */
  sendForm(request: FormRequest): Promise<{ status: number; text: string }>;
  /**
   * Rejects unless the whole file has arrived; `to` then stays as it was. `expected` is 0 while the
   * size is unknown.
   */
  download(
    url: string,
    to: string,
    onProgress?: (written: number, expected: number) => void,
    signal?: AbortSignal,
  ): Promise<void>;
}
