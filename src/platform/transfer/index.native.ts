import { File } from 'expo-file-system';
import { fileAt, replaceFile } from '../files/phoneFiles';
import { postForm } from './postForm';
import type { Transfer } from './types';

export const transfer: Transfer = {
  async sendForm(request) {
    const form = new FormData();
    for (const [name, value] of request.parts) {
      // React Native's own kind of part: a file that it reads from the disk while it sends
      const part = typeof value === 'string' ? value : { ...value, uri: fileAt(value.url).uri };
      form.append(name, part as string);
    }
    return postForm(request, form);
  },

  async download(url, to, onProgress, signal) {
    await replaceFile(to, (file) =>
      File.downloadFileAsync(url, new File(file.uri), {
        idempotent: true,
        signal,
        onProgress: ({ bytesWritten, totalBytes }) => onProgress?.(bytesWritten, Math.max(totalBytes, 0)),
      }),
    );
  },
};
