import { files } from '../files';
import { browserFiles } from '../files/browserFiles';
import { asFileName, fileAddress } from '../files/paths';
import type { Picked, Pickers, PickResult } from './types';

const MEDIA_TYPES = { photo: ['image/*'], video: ['video/*'], mixed: ['image/*', 'video/*'] };

let picks = 0;

/** Each copy lies in a folder of its own, so that it keeps its name. */
async function keepCopy(file: File): Promise<Picked> {
  picks += 1;
  const path = `${files.temporary}/picked-${Date.now()}-${picks}/${asFileName(file.name)}`;
  await browserFiles.write(path, file.stream());
  return { url: fileAddress(path), name: file.name, type: file.type, size: file.size };
}

function pick(types: string[], limit: number): Promise<PickResult> {
  return new Promise((resolve) => {
    const input = document.createElement('input');
    input.type = 'file';
    input.accept = types.join(',');
    input.multiple = limit > 1;
    input.oncancel = () => resolve({ kind: 'cancelled' });
    input.onchange = () => {
      const chosen = [...(input.files ?? [])].slice(0, limit);
      Promise.all(chosen.map(keepCopy)).then(
        (copies) => resolve({ kind: 'picked', files: copies }),
        () => resolve({ kind: 'error', code: 'others' }),
      );
    };
    input.click();
  });
}

export const pickers: Pickers = {
  media: ({ type, limit }) => pick(MEDIA_TYPES[type], limit),
  document: (types) => pick(types, 1),
};
