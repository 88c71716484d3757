import { listOf } from '../find';
import { findFields, type InlineField } from '../inlineFields/markup';
import { displayLines, setTextBoxes } from '../inlineFields/storedText';
import type { NarrativeComment, NarrativeDropdown } from '../types';

/** Some programs write a text under its short name, which readers then prefer. */
const NAMES = {
  comment: { short: 'comment', long: 'comment_text', dropdowns: 'comment_dropdowns' },
  summary: { short: 'summary', long: 'summary_comment_text', dropdowns: 'summary_comment_dropdowns' },
} as const;

export type WhichText = keyof typeof NAMES;
export const BOTH_TEXTS: WhichText[] = ['comment', 'summary'];

function shortText(comment: NarrativeComment, which: WhichText): string {
  const text = comment[NAMES[which].short];
  return typeof text === 'string' ? text : '';
}

export const storedText = (comment: NarrativeComment, which: WhichText): string =>
  shortText(comment, which) || (comment[NAMES[which].long] ?? '');

export function withText<Comment extends NarrativeComment>(comment: Comment, which: WhichText, text: string) {
  if (text === storedText(comment, which)) return comment;
  const { short, long } = NAMES[which];
  return { ...comment, [long]: text, ...(shortText(comment, which) && { [short]: text }) } as Comment;
}

/** As stored, so it may be missing. */
export const dropdownsOf = (comment: NarrativeComment, which: WhichText) => comment[NAMES[which].dropdowns];

export type DropdownsChange = (list: NarrativeDropdown[] | undefined) => NarrativeDropdown[] | undefined;

export function withDropdowns<Comment extends NarrativeComment>(
  comment: Comment,
  which: WhichText,
  change: DropdownsChange,
): Comment {
  const list = change(dropdownsOf(comment, which));
  return list === dropdownsOf(comment, which) ? comment : { ...comment, [NAMES[which].dropdowns]: list };
}

/** Empties the text boxes and dropdowns. What the template's author has preset in them can't be told from an answer. */
export const withEmptyFields = <Comment extends NarrativeComment>(comment: Comment): Comment =>
  BOTH_TEXTS.reduce((each, which) => {
    const text = storedText(each, which);
    const emptied = setTextBoxes(
      text,
      findFields(text).map((field) => ({ ...field, value: '' })),
    );
    return withDropdowns(withText(each, which, emptied), which, (list) =>
      list?.map((entry) => ({ ...entry, selected_value: null })),
    );
  }, comment);

/** The text before the first field, and each field with the text that follows it. */
export function splitAtFields(text: string) {
  const lead = { text: '' };
  const rest: { field: InlineField; text: string }[] = [];
  for (const segment of displayLines(text).flatMap((line) => [...line, '\n']))
    if (typeof segment === 'string') (rest.at(-1) ?? lead).text += segment;
    else rest.push({ field: segment, text: '' });
  return { lead: lead.text.trim(), rest: rest.map((part) => ({ ...part, text: part.text.trim() })) };
}

export const hasSummary = (comment: NarrativeComment): boolean =>
  listOf(comment.summaries).length > 0 || displayLines(storedText(comment, 'summary')).length > 0;

/** The service wraps each tag and rating in a record; the app stores them bare. */
export const unwrapped = <Item>(list: unknown, wrapper: 'tag' | 'summary'): Item[] =>
  listOf<Record<string, unknown> | null>(list)
    .map((item) => (item && wrapper in item ? item[wrapper] : item) as Item)
    .filter(Boolean);
