/*
 * Narrows and orders the entries of the media library. The keys of the three tables are also the
 * choices that `LibraryFilter` allows, so a new row adds a choice. `filtered` takes the kind
 * first, then the usage or the uploader, and sorts last, on the array that the filters have made,
 * so the caller's list keeps its order.
 */
import { type LibraryEntry, laterFirst } from './entries';

type Test = (entry: LibraryEntry) => boolean;

export const KINDS = {
  All: () => true,
  Images: ({ item }) => item.filetype === 'image',
  Videos: ({ item }) => item.filetype === 'video',
} satisfies Record<string, Test>;

export const USAGES = {
  All: () => true,
  Used: ({ times_used }) => times_used > 0,
  Unused: ({ times_used }) => times_used === 0,
} satisfies Record<string, Test>;

export const SORTS = {
  Newest: (one, other) => laterFirst(one.item.created_at, other.item.created_at),
  Oldest: (one, other) => laterFirst(other.item.created_at, one.item.created_at),
  'Most Used': (one, other) => other.times_used - one.times_used,
} satisfies Record<string, (one: LibraryEntry, other: LibraryEntry) => number>;

export interface LibraryFilter {
  kind: keyof typeof KINDS;
  /** A number is the id of the user whose uploads are shown. */
  usage: keyof typeof USAGES | number;
  sort: keyof typeof SORTS;
}

/** The service gives a user's id as a number or as a text. */
const uploaderOf = ({ item }: LibraryEntry) => Number(item.uploaded_by ?? Number.NaN);

export const uploadersOf = (entries: readonly LibraryEntry[], kind: LibraryFilter['kind']): Set<number> =>
  new Set(entries.filter(KINDS[kind]).map(uploaderOf));

/**
 * An entry without an uploader gives NaN, which equals no number, so it is left out as soon as a
 * user's id is chosen.
 */
export const filtered = (
  entries: readonly LibraryEntry[],
  { kind, usage, sort }: LibraryFilter,
): LibraryEntry[] =>
  entries
    .filter(KINDS[kind])
    .filter(typeof usage === 'number' ? (entry) => uploaderOf(entry) === usage : USAGES[usage])
    .sort(SORTS[sort]);
