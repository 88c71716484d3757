/*
 * Times the report editor in a real page: loading a long text, and typing one letter. Both figures
 * share one preparation, which opens an editor in one host and puts the same HTML directly into a
 * second host for the bare form. Each run ends by reading a height, so layout is part of the time
 * on both sides.
 */
import type { EditorView } from 'prosemirror-view';
import { figure } from '../figure';

const SENTENCE = 'Water can reach the <strong>deck</strong> there, and a roofer should repair it soon. ';
const SETUP = { name: 'Text', isReadOnly: false, hasFields: true, noSelection: '' };

/** 50 KB with 100 fields. */
const TEXT = Array.from({ length: 100 }, (_, n) => {
  const field = n % 2 ? `[dropdown d${n}]` : `[textbox id:t${n};value:12 ft;label:;class:narrative-input]`;
  return `<p>${SENTENCE.repeat(3)}${field} ${SENTENCE.repeat(2)}Call a roofer before closing.</p>`;
}).join('');

async function prepare() {
  const { openEditor } = await import('../../report_writer/Components/HtmlEditor/page/editor');
  const [host, bareHost] = [document.createElement('div'), document.createElement('div')];
  document.body.append(host, bareHost);
  // Messages are turned into JSON, so the cost of serialising a report counts.
  const open = (): EditorView => openEditor(host, TEXT, SETUP, (message) => JSON.stringify(message));
  bareHost.innerHTML = TEXT;
  return { open, view: open(), host, bareHost };
}

// Reading a height makes the browser lay the text out.
export const textLoaded = figure({
  name: 'Editor: load 50 KB with 100 fields',
  prepare,
  work(state) {
    // The old view must leave the host before the next one opens there; storing the new view lets
    // the next run destroy it.
    state.view.destroy();
    state.view = state.open();
    return state.host.offsetHeight;
  },
  bare({ bareHost }) {
    bareHost.innerHTML = TEXT;
    return bareHost.offsetHeight;
  },
  times: 10,
});

export const keyReported = figure({
  name: 'Editor: one key and its report',
  prepare,
  work({ view, host }) {
    // The transaction has to start from the current state, because each run types into the text
    // the last run left.
    view.dispatch(view.state.tr.insertText('a'));
    return host.offsetHeight;
  },
  bare({ bareHost }) {
    bareHost.lastElementChild?.append('a');
    return [bareHost.offsetHeight, JSON.stringify(bareHost.innerHTML)];
  },
  times: 50,
});
