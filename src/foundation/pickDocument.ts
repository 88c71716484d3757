import { notices } from '@/platform/notices';
import { pickers } from '@/platform/pickers';
import type { Picked } from '@/platform/pickers/types';
import { logError } from './logger';

/** The file that the user picks; undefined after a cancel, and when it can't be read, which the user is told. */
export async function pickDocument(types: string[]): Promise<Picked | undefined> {
  const result = await pickers.document(types);
  if (result.kind === 'picked') return result.files[0];
  if (result.kind === 'cancelled') return undefined;
  logError(`The document picker failed: ${result.code}`);
  notices.toast('This file could not be opened.', 'long');
}
