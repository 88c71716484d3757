/** What a company's reports are made from. It doesn't depend on the day, so it is built once for all seedings. */
import type { Record_ } from '../../contract.ts';
import { type List, libraryComment } from '../../services/reportWriter/library.ts';
import type { Book } from '../book.ts';
import { master, readFinding, written } from './nodes.ts';
import { narrativeComment, summaryRatings, tags } from './prose.ts';
import { narrativeHome } from './templates/narrative.ts';
import { residential, residentialCategories } from './templates/residential.ts';
import { shortTemplates } from './templates/short.ts';
import { termiteForm } from './templates/termiteForm.ts';

/**
 * Runs once when the module loads. The later users of the list share these records.
 */
const masters = [residential(), narrativeHome(), termiteForm(), ...shortTemplates()].sort(
  (one, other) => Number(one.template_id) - Number(other.template_id),
);

/**
 * Looks for the exact name among the fixed masters, not among those of `moreMasters`. The "!"
 * hides a miss: a misspelt name gives undefined, which fails later where the record is used.
 */
export const masterNamed = (name: string): Record_ => masters.find((one) => one.name === name)!;

/** One for each of a large company's further kinds of inspection. */
const moreMasters = (count: number): Record_[] =>
  Array.from({ length: count }, (_, index) => {
    // A window of five categories that moves on by one and starts over after six templates. Index
    // 7 gives template 108, "Partial Inspection 8", with the categories from the second on.
    const first = index % 6;
    return master(
      101 + index,
      `Partial Inspection ${index + 1}`,
      residentialCategories.slice(first, first + 5),
    );
  });

/**
 * Categories whose names are not tags. Every other category must be named like a tag, because
 * `tagOf` doesn't report a miss.
 */
const otherTags: Record<string, string> = { 'Kitchen and Laundry': 'Kitchen', Fireplace: 'Interior' };

/** The findings of the main template, with the tag and the summary rating that fit each. */
const findings = residentialCategories.flatMap(({ name, lines = [] }) =>
  lines.flatMap((line) =>
    (line.findings ?? []).map(readFinding).map(({ title, text, isDefect }) => {
      // This counts for defects alone; other findings take `minor`. The word boundary lets "fall"
      // match but not "falling".
      const isDanger = /fire|child|shock|hazard|ignite|monoxide|overheat|fall\b/.test(text);
      // The first match wins: a text with both "not inspected" and "watch" is Information.
      const minor = /could not be|not inspected|not run/.test(text)
        ? 'Information'
        : /watch|again after|if they widen|Budget/.test(text)
          ? 'Monitor'
          : 'Maintenance';
      // Signs of water go before the category, so a damp wall gets Moisture and not Interior.
      const tag = /damp|read wet|mold|Water stands/.test(text) ? 'Moisture' : (otherTags[name] ?? name);
      return {
        title,
        text,
        tag,
        line: line.name,
        rating: isDefect ? (isDanger ? 'Safety' : 'Repair') : minor,
      };
    }),
  ),
);

/** Each finding as it stands, then once more with fields to fill in, and from there on numbered. */
function commentAt(index: number): Record_ {
  // The index wraps around the findings; `marks` keeps the tag and the rating.
  const { title, text, line, ...marks } = findings[index % findings.length]!;
  const round = Math.floor(index / findings.length);
  // The titles have to differ between rounds because the comment's uuid is made from its title.
  // With 100 findings, index 0 has the plain title, index 100 adds ", with location" and index 200
  // adds ", with location (2)".
  const prose = round
    ? {
        title: `${title}, with location${round > 1 ? ` (${round})` : ''}`,
        text: `<p>${text}</p><p>This was seen at the {front|rear|left side|right side} of the house. Places found: {Count:1}</p>`,
        summary: `<p>${line}: ${title}. See to it {now|before closing|within a year}.</p>`,
      }
    : { title, text: `<p>${text}</p>`, summary: `<p>${line}: ${title}.</p>` };
  const comment = libraryComment(narrativeComment('library', { ...prose, ...marks }), written);
  // Index 249 is the last one of the standard size, so both the standard and the large library
  // hold a deleted comment.
  return index === 249 ? { ...comment, deleted_at: written } : comment;
}

/**
 * Comments by index, made on first use and kept for later companies. After a standard library, a
 * large one builds just those from 250 on.
 */
const comments: Record_[] = [];

/** A company without a size has no report writer. */
export function addLibrary(book: Book, size: 'empty' | 'standard' | 'large' | undefined): void {
  // Added before the size is looked at, so a company without a size has these settings too.
  book.add('report-settings', {
    limitLeft: 20,
    quotaLimit: 20,
    is_comment_helper_enable: 1,
    is_cl_narrative_company: 1,
    show_cl_dropdown: true,
    redSync: true,
  });
  if (!size) return;
  const add = (list: List, key: unknown, record: Record_, secondKey = '') =>
    book.add('library-entry', { list, key: String(key), secondKey, changedAt: written, record });
  // A large company is filled up to 50 templates and forms in total; the others have the fixed
  // masters alone.
  for (const one of [...masters, ...moreMasters(size === 'large' ? 50 - masters.length : 0)]) {
    add(one.is_pdf_template ? 'form' : 'template', one.guid, one, String(one.uuid));
  }
  // An "empty" library still has its templates and forms, but no tags, ratings or comments.
  if (size === 'empty') return;
  for (const tag of tags) add('tag', tag.id, { ...tag, deleted_at: null });
  for (const rating of summaryRatings) add('rating', rating.id, { ...rating, deleted_at: null });
  for (let index = 0; index < (size === 'large' ? 5000 : 250); index++) {
    const comment = comments[index] ?? commentAt(index);
    comments[index] = comment;
    add('comment', comment.uuid, comment);
  }
}
