import { files } from '../files';
import { temporaryFile } from '../files/temporaryFile';
import { isPng } from './reduction';
import type { Images } from './types';

/**
 * Node can't decode pictures. Each result is a copy of its source, with the extension that a real result would have.
 */
async function copyOf(source: string) {
  const copy = temporaryFile((await isPng(source)) ? 'png' : 'jpg');
  await files.copy(source, copy);
  return copy;
}

export const images: Images = { compress: copyOf, fit: copyOf, videoFrame: copyOf };
