import { readBody } from '../body.ts';
import type { Upload, Value } from '../contract.ts';

export const json = (body: Value, status = 200): Response =>
  new Response(JSON.stringify(body), { status, headers: { 'content-type': 'application/json' } });

/** Pictures that never change may stay in the browser's store. */
export const png = (content: Uint8Array<ArrayBuffer>): Response =>
  new Response(content, { headers: { 'content-type': 'image/png', 'cache-control': 'max-age=3600' } });

/** An uploaded file. Pictures, videos, sound and PDF files open in the browser, anything else is only saved. */
export const uploaded = ({ type: declared, content }: Upload): Response => {
  const type = declared === 'image/jpg' ? 'image/jpeg' : declared;
  const opens = /^(image\/(png|jpeg|gif|webp)|video\/(mp4|webm|quicktime)|audio\/wav|application\/pdf)$/.test(
    type,
  );
  return new Response(new Uint8Array(content), {
    headers: {
      'content-type': opens ? type : 'application/octet-stream',
      'x-content-type-options': 'nosniff',
      ...(!opens && { 'content-disposition': 'attachment' }),
    },
  });
};

/** As `uploaded`, for players, which request a part of the file to seek in it. */
export const uploadedInRanges = (request: Request, file: Upload): Response => {
  const { length } = file.content;
  const [, first = '', last = ''] = /^bytes=(\d*)-(\d*)$/.exec(request.headers.get('range') ?? '') ?? [];
  const isPart = Boolean(first || last);
  const from = first ? Number(first) : last ? Math.max(0, length - Number(last)) : 0;
  const to = first && last ? Math.min(Number(last), length - 1) : length - 1;
  if (isPart && from > to)
    return new Response(null, { status: 416, headers: { 'content-range': `bytes */${length}` } });
  const { body, headers } = uploaded({ ...file, content: file.content.subarray(from, to + 1) });
  headers.set('accept-ranges', 'bytes');
  if (isPart) headers.set('content-range', `bytes ${from}-${to}/${length}`);
  return new Response(body, { status: isPart ? 206 : 200, headers });
};

export const notFound = (): Response => json({ message: 'Not found' }, 404);

/** Percent signs only: a plus sign stays one. Broken escapes stay as they are. */
export const decode = (text: string): string => {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
};

/** The fields that a request carries, from a form or a JSON body; files are left out. */
export const formOf = async (request: Request): Promise<Record<string, string>> => {
  const bytes = new Uint8Array(await request.arrayBuffer());
  const { value } = await readBody(request.headers.get('content-type') ?? '', bytes);
  const fields = Object.entries(typeof value === 'object' && value ? value : {});
  return Object.fromEntries(fields.map(([name, field]) => [name, String(field ?? '')]));
};
