import { type Attrs, DOMParser, type ParseOptions } from 'prosemirror-model';
import { newUuid } from '@/platform/uuid';
import { findFields, replaceFields } from '../../../document/inlineFields/markup';
import { BLOCKS, CELLS, emptied, holdsBlocks, ROWS, schema, standIns } from './schema';

/**
 * These elements never enter the page. Those of the first list show as a label, so that they are not deleted by
 * accident.
 */
const SHOWN_AS_LABEL = 'iframe,object,embed,applet,svg,math,canvas,video,audio,input,select,textarea,button';
const UNSEEN = 'style,link,meta,base,title,template,noscript,noembed,noframes,xmp,plaintext,dialog,map';
const ADDRESSES = /^(href|xlink:href|src|action|formaction|data|poster|background|to|from|values)$/;

/** A template's content loads nothing and runs nothing. */
export function inert(html: string): HTMLTemplateElement {
  const template = document.createElement('template');
  template.innerHTML = html;
  return template;
}

function clean(root: ParentNode): void {
  for (const element of root.querySelectorAll('*')) {
    if (element.localName === 'script') element.remove();
    if (element instanceof HTMLTemplateElement) clean(element.content);
    for (const { name, value } of [...element.attributes]) {
      // Browsers ignore blanks and control characters in an address.
      const isScript = ADDRESSES.test(name) && /^javascript:/i.test(value.replace(/[^!-~]/g, ''));
      if (isScript || /^(on|data-pm-)/.test(name)) element.removeAttribute(name);
    }
  }
}

function standIn(original: Node, type: 'field' | 'kept' | 'bare', attrs: Attrs): Element {
  const element = (original.ownerDocument as Document).createElement(type === 'bare' ? 'p' : 'span');
  standIns.set(element, { type, attrs });
  return element;
}

const isBlock = (node: Node) => node instanceof Element && (node.matches(BLOCKS) || holdsBlocks(node));
const isBlank = (node: Node) => node instanceof Text && !/[^ \t\r\n\f]/.test(node.data);
const isLoneBreak = (parent: Element) =>
  parent.childNodes.length === 1 && parent.firstElementChild?.matches('br');

function isKept(element: Element): boolean {
  if (element.matches(`${SHOWN_AS_LABEL},${UNSEEN}`)) return true;
  if (element.matches('ul,ol')) return [...element.childNodes].every(isBlank);
  return !element.hasChildNodes() && !element.matches(`${BLOCKS},${CELLS},${ROWS},col,br,img`);
}

/** Puts each run of text that stands beside blocks into a block that is not written back. */
function wrapLooseText(parent: ParentNode): void {
  const wrappers: Element[] = [];
  let open: Element | undefined;
  for (const child of [...parent.childNodes]) {
    if (isBlock(child)) open = undefined;
    else if (open) open.append(child);
    else if (!isBlank(child)) {
      open = standIn(child, 'bare', { tag: '' });
      child.replaceWith(open);
      open.append(child);
      wrappers.push(open);
    }
  }
  for (const wrapper of wrappers) if (isLoneBreak(wrapper)) wrapper.replaceChildren();
}

interface Fields {
  /** Plain text at the even places, placeholders at the odd ones. */
  split(text: string): string[];
  /** The markup of a kept element with its placeholders as written. */
  restore(html: string): string;
}

/** Replaces placeholders, and elements that must not load or run, by stand-ins that the schema knows. */
function prepare(parent: ParentNode, fields: Fields): void {
  const owner = parent instanceof Element ? parent : undefined;
  const table = owner?.matches(`table,${ROWS}`) ? owner.closest('table') : null;
  for (const child of [...parent.childNodes]) {
    if (child instanceof Text) {
      const parts = fields.split(child.data);
      if (parts.length > 1)
        child.replaceWith(
          ...parts
            .map((source, index) => (index % 2 ? standIn(child, 'field', { source }) : source))
            .filter(Boolean),
        );
    } else if (child instanceof Comment) {
      if (table || owner?.matches('ul,ol')) child.remove();
      else child.replaceWith(standIn(child, 'kept', { source: `<!--${fields.restore(child.data)}-->` }));
    } else if (child instanceof Element && isKept(child)) {
      const label = child.matches(SHOWN_AS_LABEL) ? child.localName : '';
      const kept = standIn(child, 'kept', { source: fields.restore(child.outerHTML), label });
      child.replaceWith(kept);
      // A table has no room for it between its rows.
      table?.before(kept);
    } else if (child instanceof Element) prepare(child, fields);
  }
  if (!owner || table || owner.matches('ul,ol')) return;
  if (owner.matches(`li,${CELLS}`) || holdsBlocks(owner)) wrapLooseText(owner);
  else if (owner.matches(BLOCKS) && isLoneBreak(owner)) {
    owner.replaceChildren();
    emptied.add(owner);
  }
}

const parser = DOMParser.fromSchema(schema);

export function readText(stored: string, hasFields: boolean) {
  // Placeholders are taken out before the HTML is parsed, which would change their character references.
  const found = hasFields ? findFields(stored) : [];
  const secret = newUuid();
  const token = new RegExp(`${secret}(\\d+);`, 'g');
  const sourceOf = (index: string) => found[Number(index)]?.source ?? '';
  const { content } = inert(replaceFields(stored, found, ({ index }) => `${secret}${index};`));
  const restore = (html: string) => html.replace(token, (_, index) => sourceOf(index));
  clean(content);
  prepare(content, {
    split: (text) => text.split(token).map((part, index) => (index % 2 ? sourceOf(part) : part)),
    restore,
  });
  wrapLooseText(content);
  return parser.parse(content);
}

/** ProseMirror trusts `data-pm-…` attributes on the clipboard, so they go before it sees them. */
export function cleanPasted(html: string): string {
  const template = inert(html.replace(/<!--(Start|End)Fragment-->|<meta\b[^>]*>/gi, ''));
  clean(template.content);
  return template.innerHTML;
}

const TAG_START = /<[a-z/!?]/i;

function splitAtFields(text: string): string[] {
  let end = 0;
  // A placeholder is stored as written, so one that holds a tag stays text.
  const fields = findFields(text).filter(({ source }) => !TAG_START.test(source));
  const parts = fields.flatMap(({ start, source }) => {
    const before = text.slice(end, start);
    end = start + source.length;
    return [before, source];
  });
  return [...parts, text.slice(end)];
}

/** On the clipboard a field is its placeholder, as text. */
export const pasteParser = (hasFields: boolean) =>
  ({
    parseSlice(pasted: HTMLElement, options?: ParseOptions) {
      clean(pasted);
      prepare(pasted, { split: hasFields ? splitAtFields : (text) => [text], restore: (html) => html });
      return parser.parseSlice(pasted, options);
    },
  }) as DOMParser;
