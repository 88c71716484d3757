/*
 * Converts between `file:` URLs and the paths that Node's file functions take.
 */
import { fileURLToPath, pathToFileURL } from 'node:url';

export const pathOf = (uri: string) =>
  uri.startsWith('file:') ? fileURLToPath(uri.replace(/^file:\/*/, 'file:///')) : uri;

export const urlOf = (path: string) => pathToFileURL(path).href;
