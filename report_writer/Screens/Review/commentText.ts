import { readHtml } from '@/foundation/htmlBlocks';
import type { LineComment } from '../../document/types';

const plainText = (html: string) =>
  readHtml(html)
    .map(({ runs }) => runs.map(({ text }) => text).join(''))
    .join(' ')
    .replace(/\s+/g, ' ')
    .trim();

/** The title, else the body. Only the text "0" in `is_mannual_prompt` hides the title; the number does not. */
export function commentText({ prompt, title, recommendation, is_mannual_prompt }: LineComment): string {
  const hidesTitle = Number(is_mannual_prompt || 1) === 0;
  return (!hidesTitle && (prompt || title)) || plainText(recommendation ?? '') || 'Untitled';
}
