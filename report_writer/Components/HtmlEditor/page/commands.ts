/*
 * Turns toolbar orders and keyboard shortcuts into ProseMirror transactions, and tells which
 * actions hold at the caret. `ACTIONS` pairs each action with its command and, for toggles, with
 * the test for being on, so buttons, shortcuts and the reported state agree. Orders come in
 * through `carryOut`, keys through `KEYS`. The commands change a document only through `dispatch`;
 * called without it, they just tell whether they apply.
 */
import { baseKeymap, chainCommands, setBlockType, toggleMark } from 'prosemirror-commands';
import { redo, undo } from 'prosemirror-history';
import type { MarkType } from 'prosemirror-model';
import { liftListItem, splitListItemKeepMarks, wrapInList } from 'prosemirror-schema-list';
import { type Command, type EditorState, Selection } from 'prosemirror-state';
import { withValue } from '../../../document/inlineFields/markup';
import type { Action, Order } from '../messages';
import { schema } from './schema';

const { textBlock, list, entry, br, field } = schema.nodes;
const { bold, italic, underline } = schema.marks;

/** The innermost list around the caret. */
function listAround({ selection: { $from } }: EditorState) {
  // Walking outward makes the nested list win over the one around it. Depth 0 is the document
  // itself, which has no position before it.
  for (let depth = $from.depth; depth > 0; depth--)
    if ($from.node(depth).type === list) return { tag: $from.node(depth).attrs.tag, at: $from.before(depth) };
}

/**
 * A list of the same kind is left, one of the other kind changes its tag in place, and elsewhere a
 * new list is wrapped around the blocks. So 'ol' pressed inside a `ul` keeps the entries and turns
 * the list into an `ol`.
 */
const toggleList =
  (tag: string): Command =>
  (state, dispatch) => {
    const around = listAround(state);
    if (around?.tag === tag) return liftListItem(entry)(state, dispatch);
    if (around) {
      dispatch?.(state.tr.setNodeAttribute(around.at, 'tag', tag));
      return true;
    }
    return wrapInList(list, { tag })(state, (tr) => {
      // A plain paragraph is written as the entry's own text.
      tr.doc.nodesBetween(tr.selection.from, tr.selection.to, ({ attrs }, at) => {
        // A paragraph with attributes keeps its tag, and so the attributes. Setting an attribute
        // moves no positions, so `at` stays right throughout the walk.
        if (attrs.tag === 'p' && Object.keys(attrs.attributes).length === 0)
          tr.setNodeAttribute(at, 'tag', null);
      });
      // The steps of a transaction clear the stored marks. Without this, bold that was switched on
      // just before the list would be lost for the next key.
      dispatch?.(tr.setStoredMarks(state.storedMarks));
    });
  };

const isHeading = (state: EditorState) => state.selection.$from.parent.attrs.tag === 'h1';

const toggleHeading: Command = (state, dispatch) => {
  const { attributes } = state.selection.$from.parent.attrs;
  const isPlain = Object.keys(attributes ?? {}).length === 0;
  // Leaving a heading gives a block without a tag, unless it has attributes: an `h1` with `align`
  // becomes a `p` with the same `align`.
  const tag = isHeading(state) ? (isPlain ? null : 'p') : 'h1';
  return setBlockType(textBlock, { tag, attributes })(state, dispatch);
};

function hasMark({ selection, storedMarks, doc }: EditorState, type: MarkType): boolean {
  // At a bare caret the stored marks decide when there are some, even an empty set, because the
  // next key will get them. In a range, one marked piece is enough.
  if (selection.empty) return Boolean(type.isInSet(storedMarks ?? selection.$from.marks()));
  return doc.rangeHasMark(selection.from, selection.to, type);
}

const ACTIONS: Record<Action, { run: Command; isActive?(state: EditorState): boolean }> = {
  bold: { run: toggleMark(bold), isActive: (state) => hasMark(state, bold) },
  italic: { run: toggleMark(italic), isActive: (state) => hasMark(state, italic) },
  underline: { run: toggleMark(underline), isActive: (state) => hasMark(state, underline) },
  bullets: { run: toggleList('ul'), isActive: (state) => listAround(state)?.tag === 'ul' },
  numbers: { run: toggleList('ol'), isActive: (state) => listAround(state)?.tag === 'ol' },
  undo: { run: undo },
  redo: { run: redo },
  heading: { run: toggleHeading, isActive: isHeading },
};

/**
 * Undo and redo have no `isActive` and so are never listed. The order is that of the table, which
 * lets callers compare two results as joined text.
 */
export const activeActions = (state: EditorState) =>
  (Object.keys(ACTIONS) as Action[]).filter((action) => ACTIONS[action].isActive?.(state));

const lineBreak: Command = (state, dispatch) => {
  dispatch?.(state.tr.replaceSelectionWith(br.create()).scrollIntoView());
  return true;
};

/**
 * The base keys are spread first, so that the entries below replace them. Enter splits a list
 * entry where it can, and otherwise does what it does in the base keys.
 */
export const KEYS: Record<string, Command> = {
  ...baseKeymap,
  Enter: chainCommands(splitListItemKeepMarks(entry), baseKeymap.Enter!),
  'Shift-Enter': lineBreak,
  'Mod-b': ACTIONS.bold.run,
  'Mod-i': ACTIONS.italic.run,
  'Mod-u': ACTIONS.underline.run,
  'Mod-z': undo,
  'Mod-y': redo,
  'Shift-Mod-z': redo,
};

/**
 * `state` must be the current one, since a transaction made from an older document cannot be
 * applied. A `focus` order matches no case and changes nothing.
 */
export function carryOut(order: Order, state: EditorState, dispatch: NonNullable<Parameters<Command>[1]>) {
  const { tr, selection } = state;
  switch (order.type) {
    case 'action':
      return ACTIONS[order.action].run(state, dispatch);
    case 'size':
    case 'color': {
      const mark = schema.marks[order.type].create({ attributes: { [order.type]: order.value } });
      return dispatch(
        selection.empty ? tr.addStoredMark(mark) : tr.addMark(selection.from, selection.to, mark),
      );
    }
    case 'insert': {
      const source =
        order.kind === 'dropdown' ? `[dropdown ${order.id}]` : withValue('[textbox ]', '', () => order.id);
      return dispatch(tr.replaceSelectionWith(field.create({ source })).scrollIntoView());
    }
    case 'replace': {
      // 'a\r\n\nb' becomes a, two breaks and b. An empty line adds no text node, because
      // ProseMirror does not allow empty ones.
      const content = order.plainText
        .split(/\r\n?|\n/)
        .flatMap((line, index) => [...(index ? [br.create()] : []), ...(line ? [schema.text(line)] : [])]);
      tr.replaceWith(0, state.doc.content.size, textBlock.create(null, content));
      return dispatch(tr.setSelection(Selection.atEnd(tr.doc)));
    }
  }
}
