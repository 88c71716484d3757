import { type Attrs, type MarkSpec, type NodeSpec, Schema, type TagParseRule } from 'prosemirror-model';

// Other programs write these texts too, so every element keeps its tag and its attributes, known or not.

/** The stand-ins that `prepare` puts into a parsed text. Markup cannot forge an entry of this map. */
export const standIns = new WeakMap<Node, { type: 'field' | 'kept' | 'bare'; attrs: Attrs }>();

export const BLOCKS =
  'address,article,aside,blockquote,center,dd,details,div,dl,dt,fieldset,figcaption,figure,footer,form,' +
  'h1,h2,h3,h4,h5,h6,header,hr,legend,li,main,nav,ol,p,pre,section,summary,table,ul';
export const CELLS = 'td,th,caption';
export const ROWS = 'thead,tbody,tfoot,tr,colgroup';

export const holdsBlocks = (element: Element) => element.querySelector(BLOCKS) !== null;

/**
 * Attributes that are written back but not set in the page: they are links, take the focus or shadow the page's own
 * names.
 */
const NOT_LIVE = /^(href|id|name|class|is|contenteditable|tabindex|autofocus|draggable|popover|usemap)$/;
const PLAIN_NAME = /^[a-z][a-z0-9-]*$/;

function live({ tag, attributes }: Attrs): [string, Record<string, string>] {
  const safe = Object.entries<string>(attributes).filter(
    ([name]) => PLAIN_NAME.test(name) && !NOT_LIVE.test(name),
  );
  return [tag ? (PLAIN_NAME.test(tag) ? tag : 'span') : 'p', Object.fromEntries(safe)];
}

const attrsOf = (element: Element) => ({
  tag: element.localName,
  attributes: Object.fromEntries([...element.attributes].map(({ name, value }) => [name, value])),
  wasEmpty: element.childNodes.length === 0 && !emptied.has(element),
});

/** Blocks whose only content was the `<br>` that keeps an empty line open. */
export const emptied = new WeakSet<Element>();

const rule = (tag: string, when = (_: Element) => true, priority = 50): TagParseRule => ({
  tag,
  priority,
  getAttrs: (element) => when(element) && attrsOf(element),
});

const standIn = (type: string): TagParseRule => ({
  tag: 'span,p',
  priority: 100,
  getAttrs(element) {
    const found = standIns.get(element);
    return found?.type === type && found.attrs;
  },
});

const attrs = (tag: string | null) => ({ tag: { default: tag }, attributes: { default: {} } });

const node = (tag: string | null, parseDOM: TagParseRule[], spec: NodeSpec): NodeSpec => ({
  attrs: attrs(tag),
  parseDOM,
  toDOM: (one) => (one.isLeaf ? live(one.attrs) : [...live(one.attrs), 0]),
  ...spec,
});

const mark = (tag: string, parse: TagParseRule, spec?: MarkSpec): MarkSpec => ({
  attrs: attrs(tag),
  parseDOM: [parse],
  toDOM: (one) => [...live(one.attrs), 0],
  ...spec,
});

const atom = (type: string): NodeSpec => ({
  group: 'inline',
  inline: true,
  selectable: false,
  attrs: { source: {}, label: { default: '' } },
  parseDOM: [standIn(type)],
  toDOM: ({ attrs: { label } }) => ['span', label ? { class: 'kept' } : {}, label],
  leafText: ({ attrs: { source } }) => (type === 'field' ? source : ''),
});

const fontWithOnly = (name: string) => rule(`font[${name}]`, (font) => font.attributes.length === 1);

export const schema = new Schema({
  nodes: {
    doc: { content: 'block+' },
    // Its tag is null when it was made here, and empty around text that stood in no block of its own.
    textBlock: node(null, [standIn('bare'), rule(BLOCKS, (block) => !holdsBlocks(block), 30)], {
      group: 'block',
      content: 'inline*',
      attrs: { ...attrs(null), wasEmpty: { default: false } },
    }),
    pre: node('pre', [rule('pre', (block) => !holdsBlocks(block))], {
      group: 'block',
      content: 'inline*',
      code: true,
    }),
    container: node('div', [rule('*', holdsBlocks, 60)], { group: 'block', content: 'block+' }),
    list: node('ul', [rule('ul,ol', undefined, 70)], { group: 'block', content: '(entry | list)+' }),
    entry: node('li', [rule('li', undefined, 70)], { content: 'block+', defining: true }),
    table: node('table', [rule('table', undefined, 70)], {
      group: 'block',
      content: 'part*',
      isolating: true,
    }),
    rows: node('tr', [rule(ROWS, undefined, 70)], { group: 'part', content: 'part*', isolating: true }),
    cell: node('td', [rule(CELLS, undefined, 70)], { group: 'part', content: 'block+', isolating: true }),
    col: node('col', [rule('col')], { group: 'part' }),
    hr: node('hr', [rule('hr')], { group: 'block' }),
    text: { group: 'inline' },
    br: node('br', [rule('br')], { group: 'inline', inline: true, selectable: false, leafText: () => '\n' }),
    img: node('img', [rule('img')], { group: 'inline', inline: true }),
    field: atom('field'),
    kept: atom('kept'),
  },
  // From the outside in: a new size or colour lies inside foreign markup, and so wins.
  marks: {
    other: mark('span', rule('*', undefined, 0), { excludes: '' }),
    size: mark('font', fontWithOnly('size')),
    color: mark('font', fontWithOnly('color')),
    bold: mark('strong', rule('b,strong')),
    italic: mark('em', rule('i,em')),
    underline: mark('u', rule('u')),
  },
});
