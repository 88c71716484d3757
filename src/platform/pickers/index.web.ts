import { files } from '../files';
import { browserFiles } from '../files/browserFiles';
import { asFileName, fileAddress } from '../files/paths';
import { notices } from '../notices';
import type { Picked, Pickers, PickResult } from './types';

const MEDIA_TYPES = { photo: ['image/*'], video: ['video/*'], mixed: ['image/*', 'video/*'] };

let picks = 0;

/** Each copy is in a folder of its own, so that it keeps its name. When one copy fails, all are deleted. */
async function keepCopies(chosen: File[]): Promise<PickResult> {
  picks += 1;
  const folder = `${files.temporary}/picked-${Date.now()}-${picks}`;
  const copies = chosen.map(async (file, index): Promise<Picked> => {
    const path = `${folder}/${index}/${asFileName(file.name)}`;
    await browserFiles.write(path, file.stream());
    return { url: fileAddress(path), name: file.name, type: file.type, size: file.size };
  });
  try {
    return { kind: 'picked', files: await Promise.all(copies) };
  } catch (error) {
    await Promise.allSettled(copies);
    await browserFiles.remove(folder).catch(() => {});
    if (!(error instanceof DOMException && error.name === 'QuotaExceededError'))
      return { kind: 'error', code: 'others' };
    notices.toast('There is no room left on this device. Nothing was added.', 'long');
    return { kind: 'cancelled' };
  }
}

function pick(types: string[], limit: number, onCopying?: () => void): Promise<PickResult> {
  return new Promise((resolve) => {
    const input = document.createElement('input');
    input.type = 'file';
    input.accept = types.join(',');
    input.multiple = limit > 1;
    input.oncancel = () => resolve({ kind: 'cancelled' });
    input.onchange = () => {
      const chosen = [...(input.files ?? [])];
      const leftOut = chosen.length - limit;
      if (leftOut > 0) notices.alert(`Only ${limit} files can be added at once`, `Left out: ${leftOut}`);
      onCopying?.();
      resolve(keepCopies(chosen.slice(0, limit)));
    };
    input.click();
  });
}

export const pickers: Pickers = {
  media: ({ type, limit, onCopying }) => pick(MEDIA_TYPES[type], limit, onCopying),
  document: (types) => pick(types, 1),
};
