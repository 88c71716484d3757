import { type Record_, Refusal, type Upload, type Value } from './contract.ts';

interface Body {
  /** The JSON value, the text fields of a form, or the text itself. */
  value: Value;
  files: Record<string, Upload>;
}

/** Reads what a request carries. A JSON body may be empty: the app names the type on every request. */
export async function readBody(type: string, bytes: Uint8Array<ArrayBuffer> | null): Promise<Body> {
  if (!bytes?.length) return { value: {}, files: {} };
  if (/^multipart\/form-data|^application\/x-www-form-urlencoded/i.test(type)) {
    const form = await new Response(bytes, { headers: { 'content-type': type } }).formData();
    const value: Record_ = {};
    const files: Record<string, Upload> = {};
    for (const [name, part] of form as unknown as Iterable<[string, string | File]>) {
      if (typeof part === 'string') value[name] = part;
      else
        files[name] = { name: part.name, type: part.type, content: new Uint8Array(await part.arrayBuffer()) };
    }
    return { value, files };
  }
  const text = new TextDecoder().decode(bytes);
  if (!text.trim()) return { value: {}, files: {} };
  try {
    return { value: JSON.parse(text) as Value, files: {} };
  } catch {
    if (/json/i.test(type)) throw new Refusal(400, 'The body is no JSON');
    return { value: text, files: {} };
  }
}
