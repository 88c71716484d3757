/** The decoded path of a path or "file:" address. All forms of an address give the same path. */
export function plainPath(pathOrAddress: string): string {
  const path = pathOrAddress.replace(/^file:\/*/, '/');
  // a "%" that belongs to the name itself is left alone
  const decoded = path.replace(/(%[0-9a-f]{2})+/gi, (escapes) => {
    try {
      return decodeURIComponent(escapes);
    } catch {
      return escapes;
    }
  });
  if (decoded !== path) return plainPath(decoded);
  const steps = path.split('/').filter((step) => step !== '' && step !== '.');
  if (steps.includes('..') || path.includes('\0')) throw new Error('A path may not lead out of its folder');
  return `/${steps.join('/')}`;
}

/**
 * On iOS the folder with the app's data gets a new name with each update of the app. This replaces an old name in a
 * stored path by the present one.
 */
export function inTodaysFolder(path: string, documents: string): string {
  const appFolder = /^.*\/Application\/[^/]+\//;
  const today = appFolder.exec(documents)?.[0];
  return today ? path.replace(appFolder, today) : path;
}

/** The "file:///…" address of a path, as system calls want it. */
export const fileAddress = (path: string): string =>
  `file://${path.split('/').map(encodeURIComponent).join('/')}`;

/** Makes a file name from outside safe as the last part of a path. */
export const asFileName = (name: string): string => name.replace(/[/\\%?#:*"<>|\0]/g, '_') || 'file';
