import { closeHistory } from 'prosemirror-history';
import type { EditorView } from 'prosemirror-view';
import type { FromPage, ToPage } from '../messages';
import { carryOut } from './commands';
import { openEditor } from './editor';
import { newDropdowns, showSelections } from './fields';

const { ReactNativeWebView: bridge } = window as { ReactNativeWebView?: { postMessage(text: string): void } };

function send(message: FromPage): void {
  if (bridge) bridge.postMessage(JSON.stringify(message));
  else parent.postMessage(JSON.stringify(message), '*');
}

let view: EditorView | undefined;

function receive(message: ToPage): void {
  if (message.type === 'selections') showSelections(message.byId);
  else if (message.type === 'load') {
    const { scrollX, scrollY } = window;
    view?.destroy();
    view = openEditor(document.body, message.text, message.setup, send);
    scrollTo(scrollX, scrollY);
    send({ type: 'loaded' });
  } else if (view?.editable) {
    if (message.type === 'insert') newDropdowns.add(message.id);
    view.focus();
    // Each order is a step of its own for undo, however quickly it follows a key.
    view.dispatch(closeHistory(view.state.tr));
    carryOut(message, view.state, view.dispatch);
    view.dispatch(closeHistory(view.state.tr));
  }
}

addEventListener('message', ({ source, data }) => {
  // On a phone the app's messages have no source.
  if (source === (bridge ? null : parent)) receive(JSON.parse(data));
});

const isTextBox = (target: EventTarget | null) => target instanceof Element && target.matches('input.box');

addEventListener('focusin', ({ target }) => {
  send({ type: 'focus' });
  if (isTextBox(target)) send({ type: 'inTextBox', isInside: true });
});
addEventListener('focusout', ({ target, relatedTarget }) => {
  if (isTextBox(target) && !isTextBox(relatedTarget)) send({ type: 'inTextBox', isInside: false });
});
addEventListener('keydown', ({ key, isComposing }) => {
  if (key === 'Escape' && !isComposing) send({ type: 'escape' });
});

// Another page in place of this one could send messages in its name, so no link and no dropped file is opened.
for (const type of ['click', 'auxclick'])
  addEventListener(type, (event) => (event.target as Element).closest?.('a') && event.preventDefault(), true);
for (const type of ['dragover', 'drop']) addEventListener(type, (event) => event.preventDefault());

send({ type: 'ready' });
