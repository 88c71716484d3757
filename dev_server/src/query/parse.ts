/** Reads the query language of the office service. Names are not checked here: `toSql.ts` knows the records. */
import { Refusal } from '../contract.ts';

export type Operator = 'eq' | 'ne' | 'ge' | 'le' | 'gt' | 'lt' | 'in';

export type Clause =
  { field: string; operator: Operator; literal: string } | { relation: string; filter: Clause[] };

export interface Expansion extends Selection {
  relation: string;
  filter: Clause[];
}

export interface Selection {
  /** Null: nothing was selected, which means the whole record. */
  select: string[] | null;
  expand: Expansion[];
}

export interface Query extends Selection {
  filter: Clause[];
  orderBy: { field: string; descending: boolean } | null;
  top: number | null;
  skip: number | null;
  limit: number | null;
}

const operators = new Set(['eq', 'ne', 'ge', 'le', 'gt', 'lt', 'in']);

/** Undoes %XX and nothing else: a plus sign stays one, and so does a lone percent sign. */
export function decode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text.replace(/(%[0-9a-f]{2})+/gi, (escapes) => {
      try {
        return decodeURIComponent(escapes);
      } catch {
        return escapes;
      }
    });
  }
}

/**
 * For each letter the number of open brackets and braces around it. Brackets inside braces are text, and surplus
 * closing ones do not count.
 */
function* depths(text: string): Generator<[at: number, depth: number]> {
  let brackets = 0;
  let braces = 0;
  for (let at = 0; at < text.length; at += 1) {
    const letter = text[at];
    if (letter === '{') braces += 1;
    else if (letter === '}') braces = Math.max(0, braces - 1);
    else if (braces === 0 && letter === '(') brackets += 1;
    else if (braces === 0 && letter === ')') brackets = Math.max(0, brackets - 1);
    yield [at, brackets + braces];
  }
}

/** Splits outside brackets and braces. */
function split(text: string, separator: string): string[] {
  const parts: string[] = [];
  let start = 0;
  for (const [at, depth] of depths(text)) {
    if (depth || text[at] !== separator) continue;
    parts.push(text.slice(start, at));
    start = at + 1;
  }
  return [...parts, text.slice(start)];
}

/**
 * The options of a query as it came over the wire, decoded. An ampersand inside the braces or brackets of an
 * option of the language belongs to it; in a plain parameter brackets mean nothing.
 */
function optionsOf(search: string): [name: string, value: string][] {
  const options: [string, string][] = [];
  let rest = search.replace(/^\?/, '');
  while (rest) {
    const ofLanguage = /^\s*(\$|%24)/i.test(rest);
    const readable = rest.replace(/%(7B|7D|28|29)/gi, (code) => `${decode(code)}  `);
    const end = ofLanguage ? (split(readable, '&')[0] ?? '').length : rest.indexOf('&');
    const option = end < 0 ? rest : rest.slice(0, end);
    rest = end < 0 ? '' : rest.slice(end + 1);
    if (!option.trim()) continue;
    const equals = option.indexOf('=');
    options.push([
      decode(equals < 0 ? option : option.slice(0, equals)).trim(),
      equals < 0 ? '' : decode(option.slice(equals + 1)),
    ]);
  }
  return options;
}

/** The plain parameters; "x[]" gives a list under "x", and so does a name that stands twice. */
export function plainParameters(search: string): Record<string, string | string[]> {
  const values: Record<string, string | string[]> = {};
  for (const [name, value] of optionsOf(search)) {
    if (name.startsWith('$')) continue;
    const list = name.endsWith('[]');
    const key = list ? name.slice(0, -2) : name;
    const before = values[key];
    if (list) values[key] = [...(Array.isArray(before) ? before : []), value];
    else if (!Array.isArray(before)) values[key] = value;
  }
  return values;
}

const refuse = (what: string, text: string) =>
  new Refusal(400, `${what} cannot be read: ${text.trim().slice(0, 200) || 'it is empty'}`);

/** A text that starts with a brace or bracket: what stands up to its partner, and what follows. */
function enclosed(what: string, text: string): [inside: string, rest: string] {
  for (const [at, depth] of depths(text)) if (!depth) return [text.slice(1, at), text.slice(at + 1)];
  throw refuse(`${what} without its closing bracket`, text);
}

/** Nothing, or closing brackets too many. */
const isSurplus = (text: string) => /^[\s)]*$/.test(text);

function parseFilter(text: string): Clause[] {
  const clauses: Clause[] = [];
  let rest = text.trim();
  while (rest) {
    const start = /^([\w-]+)\s*(?:\/\s*any|\s([a-z]{2}))\s*(?=\{)/i.exec(rest);
    if (!start?.[1]) throw refuse('A filter', rest);
    const [inside, after] = enclosed('A filter', rest.slice(start[0].length));
    const operator = start[2]?.toLowerCase();
    if (!operator) clauses.push({ relation: start[1], filter: parseFilter(inside) });
    else if (operators.has(operator))
      clauses.push({ field: start[1], operator: operator as Operator, literal: inside.trim() });
    else throw refuse(`A filter with "${operator}"`, rest);
    rest = after.trim();
    if (isSurplus(rest)) return clauses;
    const joined = /^and\s+/i.exec(rest);
    if (!joined) throw refuse('What follows a filter', rest);
    rest = rest.slice(joined[0].length);
    if (!rest) throw refuse('What follows "and"', rest);
  }
  return clauses;
}

const parseNames = (text: string): string[] =>
  text
    .split(',')
    .map((name) => name.trim())
    .filter(Boolean);

function parseExpansions(text: string): Expansion[] {
  return split(text, ',')
    .filter((part) => !isSurplus(part))
    .map((part) => {
      const [, relation, rest = ''] = /^\s*([\w-]+)\s*([\s\S]*)$/.exec(part) ?? [];
      if (!relation) throw refuse('An expansion', part);
      return { relation, ...parseExpansionOptions(rest) };
    });
}

/** "($select=id,name;$expand=state;)", or nothing. */
function parseExpansionOptions(text: string): Omit<Expansion, 'relation'> {
  const result: Omit<Expansion, 'relation'> = { select: null, expand: [], filter: [] };
  if (isSurplus(text)) return result;
  if (!text.startsWith('(')) throw refuse('What follows an expansion', text);
  const [inside, after] = enclosed('An expansion', text);
  if (!isSurplus(after)) throw refuse('What follows an expansion', after);
  for (const option of split(inside, ';')) {
    const [, name, value = ''] = /^\s*\$(\w+)\s*=([\s\S]*)$/.exec(option) ?? [];
    if (name === 'select') result.select = [...(result.select ?? []), ...parseNames(value)];
    else if (name === 'expand') result.expand.push(...parseExpansions(value));
    else if (name === 'filter') result.filter.push(...parseFilter(value));
    else if (!isSurplus(option)) throw refuse('An expansion', option);
  }
  return result;
}

const parseCount = (name: string, text: string): number => {
  if (!/^\s*\d+\s*$/.test(text)) throw refuse(`$${name}`, text);
  return Number(text);
};

/** The query as it came over the wire, percent signs and all. */
export function parseQuery(search: string): Query {
  const query: Query = {
    filter: [],
    select: null,
    expand: [],
    orderBy: null,
    top: null,
    skip: null,
    limit: null,
  };
  for (const [name, value] of optionsOf(search)) {
    if (name === '$filter') query.filter.push(...parseFilter(value));
    else if (name === '$select') query.select = [...(query.select ?? []), ...parseNames(value)];
    else if (name === '$expand') query.expand.push(...parseExpansions(value));
    else if (name === '$orderby') {
      const found = /^\s*([\w-]+)(?:\s+(asc|desc))?\s*$/i.exec(value);
      if (!found?.[1]) throw refuse('$orderby', value);
      query.orderBy = { field: found[1], descending: found[2]?.toLowerCase() === 'desc' };
    } else if (name === '$top' || name === '$skip' || name === '$limit') {
      query[name.slice(1) as 'top' | 'skip' | 'limit'] = parseCount(name.slice(1), value);
    }
  }
  return query;
}
