import { files } from '../files';
import { openDownload } from './download';
import type { Transfer } from './types';

export const transfer: Transfer = {
  async sendForm({ url, headers, parts, onProgress, signal }) {
    const form = new FormData();
    for (const [name, value] of parts) {
      if (typeof value === 'string') form.append(name, value);
      else {
        const content = Buffer.from(await files.readBase64(value.url), 'base64');
        form.append(name, new File([content], value.name, { type: value.type }));
      }
    }
    const own = Object.entries(headers).filter(([name]) => name.toLowerCase() !== 'content-type');
    const answering = fetch(url, { method: 'POST', headers: own, body: form, signal });
    onProgress?.(1, 1);
    const answer = await answering;
    return { status: answer.status, text: await answer.text() };
  },

  async download(url, to, onProgress, signal) {
    const content = await new Response(await openDownload(url, onProgress, signal)).arrayBuffer();
    await files.writeBase64(to, Buffer.from(content).toString('base64'));
  },
};
