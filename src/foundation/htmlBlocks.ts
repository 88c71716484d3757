import { parseDocument } from 'htmlparser2';

type Node = ReturnType<typeof parseDocument>['children'][number];

export interface HtmlRun {
  text: string;
  bold?: boolean;
  italic?: boolean;
  underline?: boolean;
  strike?: boolean;
  /** A web, mail or telephone address. */
  href?: string;
}

export interface HtmlBlock {
  kind: 'text' | 'heading' | 'line';
  runs: HtmlRun[];
  /** How many lists and quotations the block stands in. */
  depth: number;
  /** "•" or the number of a list's entry. */
  marker?: string;
}

const inline: Record<string, Partial<HtmlRun>> = {
  b: { bold: true },
  strong: { bold: true },
  th: { bold: true },
  i: { italic: true },
  em: { italic: true },
  u: { underline: true },
  ins: { underline: true },
  s: { strike: true },
  strike: { strike: true },
  del: { strike: true },
};
const headings = new Set(['h1', 'h2', 'h3', 'h4', 'h5', 'h6']);
const blocks = new Set([
  ...['p', 'div', 'ul', 'ol', 'li', 'blockquote', 'pre', 'table', 'tr', 'dl', 'dt', 'dd'],
  ...['section', 'article', 'header', 'footer', 'address'],
  ...headings,
]);
const nested = new Set(['ul', 'ol', 'blockquote', 'dd']);
/** What stands in these is never text for a reader. */
const dropped = new Set([
  ...['script', 'style', 'head', 'title', 'template', 'noscript', 'iframe', 'object', 'svg', 'math'],
  ...['select', 'textarea', 'button'],
]);
const safeAddress = /^(https?:|mailto:|tel:)/i;

/** Reads HTML as blocks of plain runs of text. Tags that it does not know count for their text only. */
export function readHtml(html: string): HtmlBlock[] {
  const found: HtmlBlock[] = [];
  let open: HtmlBlock | null = null;
  let marker: string | undefined;

  const close = () => {
    open = null;
  };
  const write = (text: string, style: Partial<HtmlRun>, depth: number, kind: HtmlBlock['kind']) => {
    const last = open?.runs.at(-1)?.text;
    const fresh = last === undefined || /\s$/.test(last);
    const words = text.replace(/[ \t\r\n\f]+/g, ' ').replace(fresh ? /^ / : /^$/, '');
    if (!words) return;
    if (!open) {
      open = { kind, runs: [], depth, ...(marker && { marker }) };
      marker = undefined;
      found.push(open);
    }
    open.runs.push({ ...style, text: words });
  };

  const read = (nodes: Node[], style: Partial<HtmlRun>, depth: number, kind: HtmlBlock['kind']) => {
    let entry = 0;
    for (const node of nodes) {
      if (node.type === 'text') write(node.data, style, depth, kind);
      if (!('name' in node) || !('attribs' in node) || dropped.has(node.name)) continue;
      const { name, attribs, children } = node;
      if (name === 'br') {
        if (open) (open as HtmlBlock).runs.push({ text: '\n' });
        continue;
      }
      if (name === 'hr') {
        close();
        found.push({ kind: 'line', runs: [], depth });
        continue;
      }
      if (!blocks.has(name)) {
        const href = name === 'a' && safeAddress.test(attribs.href?.trim() ?? '') && attribs.href?.trim();
        read(children, { ...style, ...inline[name], ...(href && { href }) }, depth, kind);
        if (name === 'td' || name === 'th') write(' ', {}, depth, kind);
        continue;
      }
      close();
      if (name === 'li') {
        entry += 1;
        const { parent } = node;
        marker = parent && 'name' in parent && parent.name === 'ol' ? `${entry}.` : '•';
      }
      const heading = headings.has(name);
      read(
        children,
        heading ? { ...style, bold: true } : style,
        nested.has(name) ? depth + 1 : depth,
        heading ? 'heading' : kind,
      );
      close();
      marker = undefined;
    }
  };

  read(parseDocument(html).children, {}, 0, 'text');
  for (const block of found) {
    const last = block.runs.at(-1);
    if (last) last.text = last.text.trimEnd();
  }
  return found.filter((block) => block.kind === 'line' || block.runs.some((run) => run.text));
}

export const textOfBlock = ({ runs }: HtmlBlock): string => runs.map((run) => run.text).join('');

/** The words alone, on one line. */
export const htmlAsLine = (html: string): string =>
  readHtml(html).map(textOfBlock).join(' ').replace(/\s+/g, ' ').trim();
