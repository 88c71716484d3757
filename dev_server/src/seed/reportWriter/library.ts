/** What a company's reports are made from. It doesn't depend on the day, so it is built once for all seedings. */
import type { Record_ } from '../../contract.ts';
import { type List, libraryComment } from '../../services/reportWriter/library.ts';
import type { Book } from '../book.ts';
import { written } from './nodes.ts';
import { narrativeComment, summaryRatings, tags } from './prose.ts';
import { narrativeHome } from './templates/narrative.ts';
import { residential } from './templates/residential.ts';
import { shortTemplates } from './templates/short.ts';
import { termiteForm } from './templates/termiteForm.ts';

const masters = [residential(), narrativeHome(), termiteForm(), ...shortTemplates()].sort(
  (one, other) => Number(one.template_id) - Number(other.template_id),
);

export const masterNamed = (name: string): Record_ => masters.find((one) => one.name === name)!;

/** A company without a size has no report writer. */
export function addLibrary(book: Book, size: 'empty' | 'standard' | 'large' | undefined): void {
  book.add('report-settings', {
    ...{ limitLeft: 20, quotaLimit: 20, is_comment_helper_enable: 1 },
    ...{ is_cl_narrative_company: 1, show_cl_dropdown: true, redSync: true },
  });
  if (!size) return;
  const add = (list: List, key: unknown, record: Record_, secondKey = '') =>
    book.add('library-entry', { list, key: String(key), secondKey, changedAt: written, record });
  for (const one of masters) add(one.is_pdf_template ? 'form' : 'template', one.guid, one, String(one.uuid));
  if (size === 'empty') return;
  for (const tag of tags) add('tag', tag.id, { ...tag, deleted_at: null });
  for (const rating of summaryRatings) add('rating', rating.id, { ...rating, deleted_at: null });
  for (let at = 0; at < 250; at++) {
    const one = libraryComment(
      narrativeComment('library', {
        title: `Comment ${at}`,
        text: '<p>{A|B}</p>',
        tag: 'Roof',
        rating: 'Repair',
      }),
      written,
    );
    add('comment', one.uuid, one);
  }
}
