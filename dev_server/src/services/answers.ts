import type { Value } from '../contract.ts';

export const json = (body: Value, status = 200): Response =>
  new Response(JSON.stringify(body), { status, headers: { 'content-type': 'application/json' } });

/** Pictures that never change may stay in the browser's store. */
export const png = (content: Uint8Array<ArrayBuffer>): Response =>
  new Response(content, { headers: { 'content-type': 'image/png', 'cache-control': 'max-age=3600' } });

export const notFound = (): Response => json({ message: 'Not found' }, 404);

/** Percent signs only: a plus sign stays one. Broken escapes stay as they are. */
export const decode = (text: string): string => {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
};

/** The fields of a posted form, url-encoded or multipart, or of a JSON body; files are left out. */
export const formOf = async (request: Request): Promise<Record<string, string>> => {
  const type = request.headers.get('content-type') ?? '';
  if (type.startsWith('multipart/form-data')) {
    // The app's own FormData type, which lacks the iterator, is the global one here.
    const form = (await request.formData()) as unknown as Iterable<[string, unknown]>;
    return Object.fromEntries(
      [...form].flatMap(([name, value]) => (typeof value === 'string' ? [[name, value]] : [])),
    );
  }
  const text = await request.text();
  if (type.includes('json') && text.trim().startsWith('{')) {
    const body = JSON.parse(text) as Record<string, unknown>;
    return Object.fromEntries(Object.entries(body).map(([name, value]) => [name, String(value ?? '')]));
  }
  return Object.fromEntries(new URLSearchParams(text));
};
