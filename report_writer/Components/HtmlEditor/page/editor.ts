/*
 * Opens a ProseMirror editor on a stored text and reports through `send` what happens in it. The
 * text is parsed once; after that, each transaction passes through `dispatchTransaction`, which
 * updates the view, then reports the active actions and, if the document changed, its text. Either
 * report is sent only when it differs from the one before. The caller holds the returned view and
 * has to destroy it.
 */
import { history } from 'prosemirror-history';
import { keymap } from 'prosemirror-keymap';
import type { Node } from 'prosemirror-model';
import { EditorState, Selection } from 'prosemirror-state';
import { Decoration, DecorationSet, EditorView } from 'prosemirror-view';
import type { FromPage, PageSetup } from '../messages';
import { activeActions, KEYS } from './commands';
import { fieldView } from './fields';
import { cleanPasted, pasteParser, readText } from './read';
import { copySerializer, writeText } from './write';

const isUnseen = ({ type, attrs }: Node) => type.name === 'kept' && !attrs.label;
/** An HTML comment or `<style>` between two blocks has a block of its own here, but is no line of the text. */
const isNoLine = ({ attrs, children }: Node) =>
  attrs.tag === '' && children.length > 0 && children.every(isUnseen);

/** The block that holds the caret always shows. */
function hideNonLines({ doc, selection: { $head } }: EditorState, isReadOnly: boolean) {
  const hidden: Decoration[] = [];
  doc.descendants((node, at) => {
    // The comparison is by identity, which works because both nodes come from the same document. A
    // read-only text has no caret to keep visible.
    if (node.isTextblock && isNoLine(node) && (isReadOnly || node !== $head.parent))
      hidden.push(Decoration.node(at, at + node.nodeSize, { style: 'display: none' }));
    // A text block holds no further blocks, so the walk does not enter it.
    return !node.isTextblock;
  });
  return DecorationSet.create(doc, hidden);
}

export function openEditor(host: Element, text: string, setup: PageSetup, send: (message: FromPage) => void) {
  const doc = readText(text, setup.hasFields);
  let reported = text;
  // Undefined differs from the '' of an empty list, so the first report goes out even when no
  // action is active.
  let active: string | undefined;

  const view = new EditorView(host, {
    state: EditorState.create({ doc, selection: Selection.atEnd(doc), plugins: [history(), keymap(KEYS)] }),
    editable: () => !setup.isReadOnly,
    attributes: {
      'aria-label': setup.name,
      ...(setup.isReadOnly ? { role: 'document' } : { role: 'textbox', 'aria-multiline': 'true' }),
    },
    decorations: (state) => hideNonLines(state, setup.isReadOnly),
    nodeViews: { field: fieldView(setup, send) },
    transformPastedHTML: cleanPasted,
    clipboardParser: pasteParser(setup.hasFields),
    clipboardSerializer: copySerializer,
    dispatchTransaction(tr) {
      // This has to come first, as both reports below read `view.state`.
      view.updateState(view.state.apply(tr));
      reportActions();
      if (!tr.docChanged) return;
      // Reading and writing tidies the markup, so an unchanged document is reported with the text that was loaded.
      const stored = view.state.doc.eq(doc) ? text : writeText(view.state.doc);
      if (stored !== reported) send({ type: 'change', text: stored });
      reported = stored;
    },
  });

  function reportActions() {
    const actions = activeActions(view.state);
    if (actions.join() !== active) send({ type: 'active', actions });
    active = actions.join();
  }
  // Runs once `view` is assigned, because it reads it.
  reportActions();
  return view;
}
