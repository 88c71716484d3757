import { browserFiles } from '../files/browserFiles';
import { openDownload } from './download';
import { postForm } from './postForm';
import type { Transfer } from './types';

export const transfer: Transfer = {
  async sendForm(request) {
    const form = new FormData();
    for (const [name, value] of request.parts) {
      if (typeof value === 'string') form.append(name, value);
      else {
        const stored = await browserFiles.read(value.url);
        form.append(name, new File([stored], value.name, { type: value.type }));
      }
    }
    return postForm(request, form);
  },

  async download(url, to, onProgress, signal) {
    await browserFiles.write(to, await openDownload(url, onProgress, signal));
  },
};
