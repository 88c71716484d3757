/*
 * Turns a ProseMirror document back into HTML text for storage and for the clipboard.
 * `writeContent` walks a fragment and `writeNode` calls it again for the content of a child, so
 * the two recurse down the tree. The caller passes in how a field is written: storage takes its
 * placeholder unchanged, a copy escapes it so that it lands as text.
 */
import type { Attrs, DOMSerializer, Fragment, Mark, Node } from 'prosemirror-model';
import { inert } from './read';

const REFERENCES: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  '\u00A0': '&nbsp;',
  '\u200B': '',
};
const escapeText = (text: string) => text.replace(/[&<>\u00A0\u200B]/g, (found) => REFERENCES[found] ?? '');
const escapeValue = (text: string) => text.replace(/[&"\u00A0]/g, (found) => REFERENCES[found] ?? '');

const opening = ({ tag, attributes }: Attrs) =>
  `<${tag || 'p'}${Object.entries<string>(attributes)
    .map(([name, value]) => ` ${name}="${escapeValue(value)}"`)
    .join('')}>`;
const closing = ({ tag }: Attrs) => `</${tag || 'p'}>`;

/** Whether the block is only there because the schema needs one around text. */
function isUnwrapped(blocks: readonly Node[], index: number, parent?: Node): boolean {
  // A tag of '' marks text that was loose when read: it goes back without a tag, unless a
  // neighbour is loose too, since the two would then run together. A null tag marks a block made
  // in the editor: it loses its tag only in an entry or cell without a text block beside it, so
  // one new line in a list item gives no inner paragraph.
  const { tag } = blocks[index]!.attrs;
  if (!blocks[index]!.isTextblock || tag) return false;
  const neighbours = [blocks[index - 1], blocks[index + 1]];
  if (tag === '') return neighbours.every((block) => block?.attrs.tag !== '');
  const isInEntry = parent?.type.name === 'entry' || parent?.type.name === 'cell';
  return isInEntry && neighbours.every((block) => !block?.isTextblock);
}

type WriteField = (source: string) => string;

function writeNode(node: Node, field: WriteField, isBare: boolean): string {
  if (node.isText) return escapeText(node.text ?? '');
  if (node.type.name === 'field') return field(node.attrs.source);
  if (node.type.name === 'kept') return node.attrs.source;
  if (node.isLeaf) return opening(node.attrs);
  const content = writeContent(node.content, field, node);
  // Readers give an empty block no height.
  const filler = node.isTextblock && !node.attrs.wasEmpty ? '<br>' : '';
  if (isBare) return content || (node.attrs.tag === '' ? filler : '');
  return opening(node.attrs) + (content || filler) + closing(node.attrs);
}

function writeContent({ content: nodes }: Fragment, field: WriteField, parent?: Node): string {
  let html = '';
  let open: readonly Mark[] = [];
  // Closes marks from the inside out down to the first difference, then opens the new ones. Bold
  // "a" before bold italic "b" shares one mark, so `strong` stays open and only `em` is added.
  const changeTo = (marks: readonly Mark[]) => {
    let shared = 0;
    while (shared < open.length && marks[shared]?.eq(open[shared]!)) shared++;
    for (const mark of open.slice(shared).reverse()) html += closing(mark.attrs);
    for (const mark of marks.slice(shared)) html += opening(mark.attrs);
    open = marks;
  };
  for (const [index, node] of nodes.entries()) {
    changeTo(node.marks);
    html += writeNode(node, field, isUnwrapped(nodes, index, parent));
  }
  // Closes what the last child left open, before the parent's own closing tag follows.
  changeTo([]);
  return html;
}

function isEmpty(node: Node): boolean {
  if (node.isText) return !/[^\s\u200B]/.test(node.text ?? '');
  // An image, rule, field or kept element counts as content, and so does a table with blank cells.
  if (node.isLeaf || node.type.name === 'table') return node.type.name === 'br';
  return node.children.every(isEmpty);
}

/** The stored form. A page without anything to read gives the empty text. */
export const writeText = (doc: Node): string =>
  isEmpty(doc) ? '' : writeContent(doc.content, (source) => source);

export const copySerializer = {
  serializeFragment: (fragment: Fragment) => inert(writeContent(fragment, escapeText)).content,
} as unknown as DOMSerializer;
