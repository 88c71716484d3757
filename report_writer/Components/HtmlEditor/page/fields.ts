import type { NodeView, NodeViewConstructor } from 'prosemirror-view';
import { newUuid } from '@/platform/uuid';
import { readField, typable, withValue } from '../../../document/inlineFields/markup';
import type { FromPage, PageSetup } from '../messages';

const HINT = 'Type or select from dropdown';

let selections = new Map<string, string>();
/** The dropdowns that were inserted in this page. Until they have a selection they show the hint. */
export const newDropdowns = new Set<string>();
const redraws = new Set<() => void>();

export function showSelections(byId: [string, string][]): void {
  selections = new Map(byId);
  for (const redraw of redraws) redraw();
}

function make<Tag extends keyof HTMLElementTagNameMap>(tag: Tag, className: string, name?: string) {
  const element = document.createElement(tag);
  element.className = className;
  if (name) element.setAttribute('aria-label', name);
  return element;
}

function fit(input: HTMLInputElement): void {
  input.size = Math.max(8, (input.value || input.placeholder).length + 1);
}

/** What happens in a field is not an edit of the text around it. */
const shielded = { stopEvent: () => true, ignoreMutation: () => true };

function dropdown(id: string, setup: PageSetup, send: (message: FromPage) => void): NodeView {
  const dom = make('span', 'field dropdown');
  const button = make('button', 'open', 'Select option');
  const input = make('input', '', 'Dropdown');
  input.placeholder = HINT;
  button.setAttribute('aria-haspopup', 'dialog');
  dom.append(...(setup.isReadOnly ? [button] : [input, button]));

  const redraw = () => {
    const shown = selections.get(id) || (newDropdowns.has(id) ? '' : setup.noSelection);
    if (setup.isReadOnly) {
      button.textContent = shown;
      button.setAttribute('aria-label', shown ? `Select option: ${shown}` : 'Select option');
    }
    // The app answers each key with `selections`. That arrives late, and must not undo the next key.
    if (document.activeElement !== input) input.value = shown;
    fit(input);
  };
  input.onfocus = () => input.value === setup.noSelection && input.select();
  input.onblur = redraw;
  input.oninput = () => {
    selections.set(id, input.value);
    fit(input);
    send({ type: 'typeInDropdown', id, value: input.value });
  };
  button.onclick = () => {
    // Safari leaves the focus where it was when a button is tapped.
    button.focus();
    send({ type: 'openDropdown', id });
  };
  redraws.add(redraw);
  redraw();
  return { dom, ...shielded, destroy: () => redraws.delete(redraw) };
}

function textBox(first: string, write: (source: string) => void): NodeView {
  const dom = make('span', 'field');
  const input = make('input', 'box', 'Text input');
  dom.append(input);
  let source = first;
  const redraw = () => {
    // A text box on a comment's card takes line breaks. This input would drop them, and so join two words.
    input.value = readField(source).value.replace(/\s*\n\s*/g, ' ');
    fit(input);
  };
  input.oninput = () => {
    const typed = input.value;
    if (typable(typed) !== typed) {
      const caret = typable(typed.slice(0, input.selectionStart ?? typed.length)).length;
      input.value = typable(typed);
      input.setSelectionRange(caret, caret);
    }
    fit(input);
    if (input.value.trim() === readField(source).value) return;
    source = withValue(source, input.value, newUuid);
    write(source);
  };
  redraw();
  return {
    dom,
    ...shielded,
    update({ type, attrs }) {
      if (type.name !== 'field' || readField(attrs.source).kind !== 'textbox') return false;
      if (attrs.source !== source) {
        source = attrs.source;
        redraw();
      }
      return true;
    },
  };
}

export const fieldView =
  (setup: PageSetup, send: (message: FromPage) => void): NodeViewConstructor =>
  ({ attrs: { source } }, view, placeOf) => {
    const { kind, id } = readField(source);
    if (kind === 'dropdown') return dropdown(id, setup, send);
    return textBox(source, (next) =>
      view.dispatch(view.state.tr.setNodeAttribute(placeOf()!, 'source', next)),
    );
  };
