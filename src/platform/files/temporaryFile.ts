import type { FileUrl } from '../types';
import { files } from '.';
import { fileAddress } from './paths';

let lastStamp = 0;

/** An address in the temporary folder that no file has yet. */
export function temporaryFile(extension: string): FileUrl {
  lastStamp = Math.max(Date.now(), lastStamp + 1);
  return fileAddress(`${files.temporary}/${lastStamp}.${extension}`);
}
