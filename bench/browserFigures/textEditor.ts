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
  const [place, barePlace] = [document.createElement('div'), document.createElement('div')];
  document.body.append(place, barePlace);
  const open = (): EditorView => openEditor(place, TEXT, SETUP, (message) => JSON.stringify(message));
  barePlace.innerHTML = TEXT;
  return { open, view: open(), place, barePlace };
}

// Reading a height makes the browser lay the text out.
export const textLoaded = figure({
  name: 'Editor: load 50 KB with 100 fields',
  prepare,
  work(state) {
    state.view.destroy();
    state.view = state.open();
    return state.place.offsetHeight;
  },
  bare({ barePlace }) {
    barePlace.innerHTML = TEXT;
    return barePlace.offsetHeight;
  },
  times: 10,
});

export const keyReported = figure({
  name: 'Editor: one key and its report',
  prepare,
  work({ view, place }) {
    view.dispatch(view.state.tr.insertText('a'));
    return place.offsetHeight;
  },
  bare({ barePlace }) {
    barePlace.lastElementChild?.append('a');
    return [barePlace.offsetHeight, JSON.stringify(barePlace.innerHTML)];
  },
  times: 50,
});
