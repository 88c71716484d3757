import { File } from 'expo-file-system';
import { Platform } from 'react-native';
import { fileAt, replaceFile } from '../files/phoneFiles';
import { postForm } from './postForm';
import type { Transfer } from './types';

/**
 * By default iOS ends a request after a minute without data, also while the server stores an upload. Callers have time
 * limits of their own. On Android the value would limit the whole request, so it is 0 there: no limit.
 */
const LONGEST_SILENCE_MS = Platform.OS === 'ios' ? 60 * 60_000 : 0;

export const transfer: Transfer = {
  async sendForm(request) {
    const form = new FormData();
    for (const [name, value] of request.parts) {
      // React Native's own form of a file: it is read from the disk while it is sent.
      const part = typeof value === 'string' ? value : { ...value, uri: fileAt(value.url).uri };
      form.append(name, part as string);
    }
    return postForm(request, form, LONGEST_SILENCE_MS);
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
