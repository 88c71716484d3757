import { history } from 'prosemirror-history';
import { keymap } from 'prosemirror-keymap';
import { EditorState, Selection } from 'prosemirror-state';
import { EditorView } from 'prosemirror-view';
import type { FromPage, PageSetup } from '../messages';
import { activeActions, KEYS } from './commands';
import { fieldView } from './fields';
import { cleanPasted, pasteParser, readText } from './read';
import { copySerializer, writeText } from './write';

export function openEditor(
  place: Element,
  text: string,
  setup: PageSetup,
  send: (message: FromPage) => void,
) {
  const doc = readText(text, setup.hasFields);
  let reported = text;
  let active = '';

  const view = new EditorView(place, {
    state: EditorState.create({ doc, selection: Selection.atEnd(doc), plugins: [history(), keymap(KEYS)] }),
    editable: () => !setup.isReadOnly,
    attributes: {
      'aria-label': setup.name,
      ...(setup.isReadOnly ? { role: 'document' } : { role: 'textbox', 'aria-multiline': 'true' }),
    },
    nodeViews: { field: fieldView(setup, send) },
    transformPastedHTML: cleanPasted,
    clipboardParser: pasteParser(setup.hasFields),
    clipboardSerializer: copySerializer,
    dispatchTransaction(tr) {
      view.updateState(view.state.apply(tr));
      reportActions();
      if (!tr.docChanged) return;
      // Reading and writing tidies the markup, so a text that is as it was loaded goes back as it came.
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
  reportActions();
  return view;
}
