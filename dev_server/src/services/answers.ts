import { readBody } from '../body.ts';
import type { Upload, Value } from '../contract.ts';

export const json = (body: Value, status = 200): Response =>
  new Response(JSON.stringify(body), { status, headers: { 'content-type': 'application/json' } });

/** Pictures that never change may stay in the browser's store. */
export const png = (content: Uint8Array<ArrayBuffer>): Response =>
  new Response(content, { headers: { 'content-type': 'image/png', 'cache-control': 'max-age=3600' } });

/** What somebody uploaded: pictures and PDF files open in the browser, anything else is only saved. */
export const uploaded = ({ type, content }: Upload): Response => {
  const opens = /^image\/(png|jpeg|gif|webp)$|^application\/pdf$/.test(type);
  return new Response(new Uint8Array(content), {
    headers: {
      'content-type': opens ? type : 'application/octet-stream',
      'x-content-type-options': 'nosniff',
      ...(!opens && { 'content-disposition': 'attachment' }),
    },
  });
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
