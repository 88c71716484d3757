import { query } from '../database/db';
import { type Statement, upsertStatement } from '../database/statements';
import { listOf } from '../document/find';
import { unwrapped } from '../document/narrative/texts';
import type { NarrativeComment, NarrativeDropdown, NarrativeSummary, NarrativeTag } from '../document/types';
import { rowStamp } from '../foundation/timeStamps';

/** An entry of the comment library, in the form that a report's comments have. */
export type LibraryComment = Required<
  Pick<
    NarrativeComment,
    | 'uuid'
    | 'title'
    | 'comment_text'
    | 'summary_comment_text'
    | 'comment_dropdowns'
    | 'summary_comment_dropdowns'
    | 'tags'
    | 'summaries'
  >
>;

/**
 * What a row's `data` holds. The service wraps each tag, rating and list of options in a record; an entry
 * added on the device has them bare until a download replaces it.
 */
export interface StoredComment extends Partial<Record<keyof LibraryComment, unknown>> {
  uuid: string;
  comment?: unknown;
  summary?: unknown;
  deleted_at?: string | null;
}

const dropdownsOf = (list: unknown): NarrativeDropdown[] =>
  listOf<NarrativeDropdown>(list).map((dropdown) => {
    const options: unknown = dropdown.dropdowns_values;
    const values = Array.isArray(options) ? options : (options as { values?: unknown } | null)?.values;
    return { ...dropdown, dropdowns_values: listOf(values) };
  });

export const asLibraryComment = (stored: StoredComment): LibraryComment => ({
  uuid: stored.uuid,
  title: String(stored.title ?? ''),
  comment_text: String(stored.comment_text ?? stored.comment ?? ''),
  summary_comment_text: String(stored.summary_comment_text ?? stored.summary ?? ''),
  comment_dropdowns: dropdownsOf(stored.comment_dropdowns),
  summary_comment_dropdowns: dropdownsOf(stored.summary_comment_dropdowns),
  tags: unwrapped<NarrativeTag>(stored.tags, 'tag'),
  summaries: unwrapped<NarrativeSummary>(stored.summaries, 'summary'),
});

export function commentColumns(stored: StoredComment) {
  const { title, comment_text, summary_comment_text, tags } = asLibraryComment(stored);
  return {
    title,
    comment: comment_text,
    summary: summary_comment_text,
    tags: tags.map(({ name }) => name).join(','),
    data: JSON.stringify(stored),
    isDeleted: stored.deleted_at ? 1 : 0,
  };
}

/** "Save to library", to be written `alongside` the comment. `SyncNarrativeComments` sends it. */
export const addCommentToLibrary = (comment: NarrativeComment): Statement =>
  upsertStatement(
    'Comments',
    { uuid: comment.uuid },
    { ...commentColumns(comment), isSync: 1 },
    { updated_at: rowStamp() },
  );

export interface LibraryQuery {
  /** From 1. */
  page: number;
  limit?: number;
  /** Without a search and tags, comments tagged with one of its words come first. */
  categoryName?: string;
  /** As typed. */
  searchText?: string;
  /** Names of tags; a comment needs one of them. */
  tags?: readonly string[];
}

/** A piece of SQL with its bound values. */
type Clause = [sql: string, args: string[]];

const wordsOf = (categoryName: string): string[] =>
  categoryName
    .replace(/\b(and|And|AND|or|Or|OR)\b/g, '')
    .replace(/\b&\b/g, '')
    .split(/[-+@!#$^&*_?|~,\s]/)
    .filter(Boolean);

const holds = (column: string, text: string): Clause => [
  `${column} LIKE ? ESCAPE '\\'`,
  [`%${text.replace(/[\\%_]/g, '\\$&')}%`],
];
const joined = (clauses: Clause[], by: string): Clause => [
  clauses.map(([sql]) => `(${sql})`).join(by),
  clauses.flatMap(([, args]) => args),
];
const anyOf = (clauses: Clause[]) => joined(clauses, ' OR ');
const descending = ([sql, args]: Clause): Clause => [`(${sql}) DESC`, args];

function clausesOf({ categoryName = '', searchText, tags = [] }: LibraryQuery): {
  where: Clause[];
  order: Clause[];
} {
  if (searchText) {
    const inTexts = ['title', 'summary', 'comment'].map((column) => holds(column, searchText));
    const where =
      tags.length > 0
        ? [anyOf(tags.map((name) => holds('tags', name))), anyOf(inTexts)]
        : [anyOf([...inTexts, holds('tags', searchText)])];
    return { where, order: [] };
  }
  if (tags.length > 0) {
    const carries = tags.map((name) => holds("',' || tags || ','", `,${name},`));
    const firstCarried = carries.map(([sql], index) => `WHEN ${sql} THEN ${index}`).join(' ');
    return { where: [anyOf(carries)], order: [[`CASE ${firstCarried} END`, anyOf(carries)[1]]] };
  }
  const inTags = wordsOf(categoryName).map((word) => holds('tags', word));
  return { where: [], order: [descending(inTags.length > 0 ? anyOf(inTags) : ['data', []])] };
}

/** One page of the library. Page 1 also says how many comments all pages hold. */
export async function readLibraryPage(
  request: LibraryQuery,
): Promise<{ comments: LibraryComment[]; total?: number }> {
  const { page, limit = 10 } = request;
  const { where, order } = clausesOf(request);
  const [condition, args] = joined([['isDeleted IS NOT 1', []], ...where], ' AND ');
  // `Id` ends every order: else a row could come on two pages, or on none.
  const sorting = [...order.map(([sql]) => sql), 'Id'].join(', ');
  const [rows, counts] = await Promise.all([
    query<{ data: string }>({
      sql: `SELECT data FROM Comments WHERE ${condition} ORDER BY ${sorting} LIMIT ? OFFSET ?`,
      args: [...args, ...order.flatMap(([, values]) => values), limit, (page - 1) * limit],
    }),
    page === 1
      ? query<{ total: number }>({ sql: `SELECT COUNT(*) AS total FROM Comments WHERE ${condition}`, args })
      : [],
  ]);
  return { comments: rows.map(({ data }) => asLibraryComment(JSON.parse(data))), total: counts[0]?.total };
}
