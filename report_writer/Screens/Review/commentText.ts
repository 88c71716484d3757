import { htmlAsLine } from '@/foundation/htmlBlocks';
import type { LineComment } from '../../document/types';

/** The title, else the body. Only the text "0" in `is_mannual_prompt` hides the title; the number does not. */
export function commentText({ prompt, title, recommendation, is_mannual_prompt }: LineComment): string {
  const hidesTitle = Number(is_mannual_prompt || 1) === 0;
  return (!hidesTitle && (prompt || title)) || htmlAsLine(recommendation ?? '') || 'Untitled';
}
