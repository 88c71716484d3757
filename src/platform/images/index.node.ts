import { files } from '../files';
import { temporaryFile } from '../files/temporaryFile';
import { isPng } from './reduction';
import type { Images } from './types';

/** Node decodes no pictures: each result is a copy of its source, named as the real one would be. */
async function copyOf(source: string) {
  const copy = temporaryFile((await isPng(source)) ? 'png' : 'jpg');
  await files.copy(source, copy);
  return copy;
}

export const images: Images = { compress: copyOf, fit: copyOf, videoFrame: copyOf };
