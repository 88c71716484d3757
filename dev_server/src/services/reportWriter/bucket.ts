/** Everything below `bucket_url`: uploaded files, and those of the seed, which are made when they are asked for. */
import { readFileSync } from 'node:fs';
import type { Store, Upload } from '../../contract.ts';
import { decode, notFound, uploadedInRanges } from '../answers.ts';
import { house, room, signature } from '../pictures/drawings.ts';
import { pdf } from '../pictures/pdf.ts';
import { pathOf } from './media.ts';

const picture = (content: Uint8Array) => ({ type: 'image/png', content });

/** By folder; the file's name is the caption. */
const samples = {
  photos: (caption: string) => picture(room(caption, 640)),
  thumbnails: (caption: string) => picture(room(caption, 240)),
  marked: (caption: string) => picture(room(caption, 640, true)),
  'template-editor': (caption: string) => picture(room(caption, 640)),
  houses: (caption: string) => picture(house(caption)),
  signatures: (caption: string) => picture(signature(caption)),
  papers: (caption: string) => ({
    type: 'application/pdf',
    content: pdf(caption, ['This page stands in for a document that came with the inspection.']),
  }),
  videos: () => ({
    type: 'video/mp4',
    content: readFileSync(new URL('../pictures/drip.mp4', import.meta.url)),
  }),
};
export type SampleKind = keyof typeof samples;

const made = new Map<string, Upload>();
const mostKept = 2000;

function sample(kind: string, name: string): Upload | undefined {
  if (!Object.hasOwn(samples, kind) || name.length > 100) return undefined;
  if (made.size > mostKept) made.clear();
  const key = `${kind}/${name}`;
  const caption = name.replace(/\.\w+$/, '').replaceAll('-', ' ');
  const file = made.get(key) ?? { name, ...samples[kind as SampleKind](caption) };
  made.set(key, file);
  return file;
}

export function serveFile(store: Store, request: Request, path: string): Response {
  const parts = path.split('/').map(decode);
  const [first = '', kind = '', name = ''] = parts;
  const file = first === 'samples' ? sample(kind, name) : store.readFile(first, pathOf(...parts));
  return file ? uploadedInRanges(request, file) : notFound();
}
