/*
 * Runs the editor in a DOM and compares the text it reports with exact markup. `open` mounts an
 * editor, collects its messages and returns helpers that act for the user or the toolbar;
 * `reports` then holds the successive texts to be stored. The tests cover markup that must survive
 * an edit elsewhere, markup that must be dropped, placeholders as fields and as text, and the
 * orders of the toolbar.
 */
import { undo } from 'prosemirror-history';
import { TextSelection } from 'prosemirror-state';
import { expect, onTestFinished, test } from 'vitest';
import type { Order } from '../messages';
import { carryOut } from './commands';
import { openEditor } from './editor';

function open(text: string, hasFields = true) {
  const host = document.body.appendChild(document.createElement('div'));
  // Both lists must exist before the editor opens, since it sends its first `active` message while
  // opening.
  const reports: string[] = [];
  const pressed: string[] = [];
  const setup = { name: 'Text', isReadOnly: false, hasFields, noSelection: '' };
  const view = openEditor(host, text, setup, (message) => {
    if (message.type === 'change') reports.push(message.text);
    if (message.type === 'active') pressed.push(message.actions.join());
  });
  // There is no layout here to scroll in.
  view.setProps({ handleScrollToSelection: () => true });
  // Registered here, so that the editor and its host also go away when a test fails halfway.
  onTestFinished(() => {
    view.destroy();
    host.remove();
  });
  return {
    view,
    host,
    reports,
    pressed,
    // Inserts by transaction, not by key events, so the key bindings play no part. The caret
    // starts at the end of the text, which is why many tests put a last paragraph there.
    type: (keys: string) => view.dispatch(view.state.tr.insertText(keys)),
    // Reads the state at each call, so that orders given in a row build on each other.
    order: (order: Order) => carryOut(order, view.state, view.dispatch),
    select: (from: number, to: number) =>
      view.dispatch(view.state.tr.setSelection(TextSelection.create(view.state.doc, from, to))),
    paste: (html: string) => view.pasteHTML(html, new Event('paste') as ClipboardEvent),
  };
}

// One key makes the whole document be written anew, so each row must already be in the form the
// writer gives, such as lower-case tags and double quotes. Otherwise it could not come back
// unchanged.
test.each([
  '<p><b>Not</b> <i>safe</i>&nbsp;now<br>Call</p><p><br></p><p></p>',
  '<table border="1"><colgroup><col span="2"></colgroup><tbody><tr><th>A</th><td></td><td><p>B</p></td></tr></tbody></table>',
  '<div id="note" class="a"><font face="Impact" size="5">Big</font> <span style="color:red"><span lang="de">rot</span></span></div>',
  '<p>One</p>[dropdown a]<p>[textbox id:b; value:12&quot; x 8&quot;;size:3] [textbox c] [see photo 3]</p>',
  '<ul><li>a<ul><li>b</li></ul></li><li><p>c</p></li><ol start="3"><li>d</li></ol></ul>',
  '<blockquote>Said<p>this</p></blockquote><hr><pre>a\n  b</pre><h2>Head</h2>',
  '<p><x-note kind="a &amp; &quot;b&quot;">own</x-note><o:p></o:p><!-- note --><img src="a.png" alt="[dropdown a]"></p>',
  '<style>p { color: red }</style><p><iframe src="https://example.com"></iframe><input value="x"><button>[dropdown a]</button></p>',
  '<font color="red"><p>Around</p><p>blocks</p></font>',
  '<p><a href="https://example.com" name="top">link</a> Â <strong>bold [dropdown a] on</strong></p>',
  'No tags at all',
])('a key elsewhere leaves %s as it is', (markup) => {
  const { type, reports } = open(`${markup}<p>End</p>`);
  // Opening a text is no change, even though it has been parsed.
  expect(reports).toEqual([]);
  type('!');
  expect(reports).toEqual([`${markup}<p>End!</p>`]);
});

test('a change that was undone gives back the text as it came', () => {
  // Upper-case tag, single quotes, a line break and no closing tag: the first report tidies all of
  // these. After the undo the document equals the loaded one, so the original string is reported.
  const untidy = "<P ALIGN='left'>Two\n  lines";
  const { view, type, reports } = open(untidy);
  type('!');
  undo(view.state, view.dispatch);
  expect(reports).toEqual(['<p align="left">Two lines!</p>', untidy]);
});

test('a comment or a style between paragraphs is kept, and takes no line', () => {
  const markup = '<style>p {}</style><p>One</p><!-- note --><p><br></p>';
  const { host, type, reports } = open(`${markup}<p>End</p>`);
  type('!');
  // The blocks are the style, One, the note, the empty paragraph and End. The empty paragraph is a
  // line of the text and stays visible.
  expect([...host.querySelectorAll('p')].map(({ style }) => style.display)).toEqual([
    'none',
    '',
    'none',
    '',
    '',
  ]);
  expect(reports).toEqual([`${markup}<p>End!</p>`]);
});

test('markup in a placeholder that was pasted as text is not stored as markup', () => {
  const { view, reports } = open('');
  view.pasteText(
    '[dropdown <img src=x onerror=run()>] [textbox id:a;value:1 < 2]',
    new Event('paste') as ClipboardEvent,
  );
  // In the text box the `<` stays as it is, since a `<` before a space opens no tag in HTML.
  expect(reports).toEqual(['<p>[dropdown &lt;img src=x onerror=run()&gt;] [textbox id:a;value:1 < 2]</p>']);
});

/**
 * Each piece tries another way in: event handlers, scripts, a `name` that would shadow
 * `document.body`, a link scheme split by a tab, a page refresh, and a forgery of the editor's own
 * field and clipboard attributes.
 */
const HOSTILE =
  '<p onclick="run()">a<script>run()</script><img src="x" onerror="run()" name="body">' +
  '<a href="java\tscript:run()">b</a><meta http-equiv="refresh" content="0"><svg onload="run()"><script>run()</script></svg>' +
  '<span class="field" data-pm-slice=\'1 1 ["container",{"tag":"iframe"}]\' source="<script>">c</span></p>';

test.each(['stored', 'pasted'])('nothing in a %s text comes alive', (way) => {
  const { host, type, paste, reports } = open(way === 'stored' ? HOSTILE : '');
  if (way === 'pasted') paste(HOSTILE);
  // Typing makes the editor report, so that the stored text can be checked as well as the live
  // page.
  type('!');
  expect(host.querySelector('script,meta,svg,iframe,.field,[href],[name]')).toBeNull();
  expect(host.innerHTML + reports.at(-1)).not.toMatch(/run\(\)|data-pm/);
  // The plain words around the dropped markup must survive.
  expect(host.textContent).toMatch(/^ab.*c!$/);
});

test('a copied field is pasted as the same placeholder', () => {
  const box = '[textbox id:a;value:1&quot; & 2;label:]';
  const { view, paste, reports } = open(`<p>${box}.</p>`);
  // Position 1 is the start of the paragraph and a field takes up one position, so the slice from
  // 1 to 2 is just the text box. The paste lands at the caret, after the full stop.
  paste(view.serializeForClipboard(view.state.doc.slice(1, 2)).dom.innerHTML);
  expect(reports).toEqual([`<p>${box}.${box}</p>`]);
});

test('formats, and puts fields at the caret', () => {
  const { type, order, select, reports, view } = open('<p><span style="color:blue">Roof</span></p>');
  // Positions count from the start of the block's content, so 1 to 5 covers the four letters of
  // Roof.
  select(1, 5);
  order({ type: 'color', value: '#FF0000' });
  expect(reports.at(-1)).toBe('<p><span style="color:blue"><font color="#FF0000">Roof</font></span></p>');

  order({ type: 'replace', plainText: 'a <b>\nc' });
  order({ type: 'action', action: 'bold' });
  order({ type: 'action', action: 'bullets' });
  type('d');
  order({ type: 'insert', kind: 'dropdown', id: 'x' });
  type('e');
  // The d is bold though the list was made in between, so the stored mark outlived the wrapping.
  // The field and the e after it carry the mark on.
  expect(reports.at(-1)).toBe('<ul><li>a &lt;b&gt;<br>c<strong>d[dropdown x]e</strong></li></ul>');

  // The first press turns the `ul` into an `ol`, the second takes the text out of the list, so
  // that it can become a heading.
  order({ type: 'action', action: 'numbers' });
  expect(reports.at(-1)).toMatch(/^<ol><li>a/);
  order({ type: 'action', action: 'numbers' });
  order({ type: 'action', action: 'heading' });
  expect(reports.at(-1)).toMatch(/^<h1>a/);

  // Empties the one block that is left but keeps the block itself, which has to be stored as an
  // empty text.
  view.dispatch(view.state.tr.delete(1, view.state.doc.content.size - 1));
  expect(reports.at(-1)).toBe('');
});

test('each text tells what the toolbar shows as pressed, also when that is nothing', () => {
  expect(open('<p><strong>Bold</strong></p>').pressed).toEqual(['bold']);
  expect(open('<p>Plain</p>').pressed).toEqual(['']);
});

test('a text box stores what is typed, and without fields a placeholder is text', () => {
  const text = '<p>[textbox a] [textbox a]</p>';
  const { host, reports } = open(text);
  // Both boxes have the same id, and still only the second may change.
  const input = host.querySelectorAll('input')[1]!;
  input.value = 'AT&T <b>;';
  // Setting `value` from a script fires no event, so it is sent by hand.
  input.dispatchEvent(new Event('input'));
  // The semicolon would end the value and is dropped. The `<` is stored with a space after it, so
  // that it opens no tag, while the input goes on showing `<b>`.
  expect(reports).toEqual(['<p>[textbox a] [textbox id:a;value:AT&T < b>;label:;class:narrative-input]</p>']);
  expect(input.value).toBe('AT&T <b>');
  expect(open(text, false).host.textContent).toBe('[textbox a] [textbox a]');
});
