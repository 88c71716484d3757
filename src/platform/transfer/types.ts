import type { FileUrl } from '../types';

export interface FormFile {
  url: FileUrl;
  name: string;
  type: string;
}

export interface Transfer {
  /** Sends the parts in this order. Rejects only when there is no answer. */
  sendForm(options: {
    url: string;
    headers: Record<string, string>;
    parts: [name: string, value: string | FormFile][];
    onProgress?(sent: number, expected: number): void;
  }): Promise<{ status: number; text: string }>;
  download(
    url: string,
    to: string,
    onProgress?: (written: number, expected: number) => void,
  ): Promise<{ status: number }>;
}
