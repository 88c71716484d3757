// The placeholders in a stored text. The editor's page bundles this file, so it imports nothing.

export interface InlineField {
  kind: 'dropdown' | 'textbox';
  /** Empty for a text box that has none. */
  id: string;
  /** Its place among the fields of the same kind and id: copy and paste repeats an id. */
  nth: number;
  /** Its place among all fields of the text. It stays the same when a box is given an id. */
  index: number;
  /** A text box's text; empty for a dropdown. */
  value: string;
  /** The placeholder as written, and where it begins. */
  source: string;
  start: number;
}

/** Comments, elements whose content is no running text, and tags are matched too, only to be passed over. */
const TOKENS = new RegExp(
  [
    /<!--[\s\S]*?(?:-->|$)/,
    /<(script|style|textarea|title|iframe|svg|select|template)\b[\s\S]*?<\/\1\s*>/,
    /<\/?[a-z](?:=\s*"[^"]*"|=\s*'[^']*'|[^>])*>?/,
    /(\[(?:dropdown |textbox\s)[^\]]+\])/,
  ]
    .map((pattern) => pattern.source)
    .join('|'),
  'gi',
);
const KIND = /^\[(dropdown|textbox)/;

const REFERENCES: Record<string, string> = { quot: '"', amp: '&', lt: '<', gt: '>', nbsp: ' ' };
/** A pair runs to the next ";" that does not just end a character reference. */
const PAIR = /(?:&(?:quot|amp|lt|gt|nbsp);(?!\s*(?:label|class):)|[^;])+/g;

const decode = (text: string) =>
  text.replace(/&(quot|amp|lt|gt|nbsp);/g, (_, name: string) => REFERENCES[name] ?? '');
const inside = (source: string) => source.replace(KIND, '').slice(0, -1).trim();

/** The pairs of a text box as written. An id that stands alone at the start is read as its pair. */
function pairsOf(source: string): string[] {
  const pairs = (inside(source).match(PAIR) ?? []).map((pair) => pair.trim()).filter(Boolean);
  const [first, ...rest] = pairs;
  return first && !first.includes(':') && !pairNamed(rest, 'id') ? [`id:${first}`, ...rest] : pairs;
}
const pairNamed = (pairs: string[], name: string) =>
  pairs.find((pair) => pair.split(':', 1)[0]?.trim() === name);
const contentOf = (pair = '') => (pair.includes(':') ? decode(pair.slice(pair.indexOf(':') + 1)).trim() : '');

export function readField(source: string): Pick<InlineField, 'kind' | 'id' | 'value'> {
  if (source.startsWith('[dropdown')) return { kind: 'dropdown', id: inside(source), value: '' };
  const pairs = pairsOf(source);
  return {
    kind: 'textbox',
    id: contentOf(pairNamed(pairs, 'id')),
    value: contentOf(pairNamed(pairs, 'value')),
  };
}

export function findFields(text: string): InlineField[] {
  const fields: InlineField[] = [];
  const seen = new Map<string, number>();
  for (const { 2: source, index: start } of text.matchAll(TOKENS)) {
    if (!source || !KIND.test(source)) continue;
    const field = readField(source);
    const key = `${field.kind} ${field.id}`;
    const nth = seen.get(key) ?? 0;
    seen.set(key, nth + 1);
    fields.push({ ...field, nth, index: fields.length, source, start });
  }
  return fields;
}

/** The text with each of its `fields` replaced; all else stays letter for letter. */
export function replaceFields(text: string, fields: InlineField[], by: (field: InlineField) => string) {
  let end = 0;
  let replaced = '';
  for (const field of fields) {
    replaced += text.slice(end, field.start) + by(field);
    end = field.start + field.source.length;
  }
  return replaced + text.slice(end);
}

/** A placeholder has no escape for ";" and "]", so a text box does not take them. */
export const typable = (text: string) => text.replace(/[;\]]/g, '');

/**
 * The placeholder with a new value. It never holds a character reference, since other programs cut the value at
 * its ";". A "<" that would begin a tag gets a blank behind it instead.
 */
export function withValue(source: string, value: string, newId: () => string): string {
  const pairs = pairsOf(source);
  const known = ['id', 'value', 'label', 'class'].map((name) => pairNamed(pairs, name));
  const [id, , label, className] = known;
  return `[textbox ${[
    contentOf(id) ? id : `id:${newId()}`,
    `value:${typable(value)
      .trim()
      .replace(/<(?=[a-z/!?])/gi, '< ')}`,
    label ?? 'label:',
    className ?? 'class:narrative-input',
    ...pairs.filter((pair) => !known.includes(pair)),
  ].join(';')}]`;
}
