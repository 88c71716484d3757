import type { Page } from 'playwright-core';

/** Both names are needed, since the package prefers the prefixed one. */
const FAKE_SPEECH = `
  window.SpeechRecognition = window.webkitSpeechRecognition = class extends EventTarget {
    start() { window.ear = this; }
    stop() { window.ear = undefined; this.dispatchEvent(new Event('end')); }
    abort() { this.stop(); }
  };
  window.spoken = [];
  speechSynthesis.speak = ({ text }) => spoken.push(text);
`;

/** Puts a recogniser into the open page that hears only what a journey says. The browser's own refuses at once. */
export const withSpeech = (page: Page) => page.evaluate(`{${FAKE_SPEECH}}`);

async function send(page: Page, event: string, fields: string, ends = true) {
  await page.waitForFunction('Boolean(window.ear)');
  await page.evaluate(
    `ear.dispatchEvent(Object.assign(new Event('${event}'), ${fields})); ${ends} && ear?.stop()`,
  );
}

/** Waits until the app listens. Words that are not final leave it listening. */
export function hear(page: Page, transcript: string, isFinal = true) {
  const result = `Object.assign(${JSON.stringify([{ transcript, confidence: 1 }])}, { isFinal: ${isFinal} })`;
  return send(page, 'result', `{ resultIndex: 0, results: [${result}] }`, isFinal);
}

export const failToHear = (page: Page, error: string) => send(page, 'error', JSON.stringify({ error }));

/** What the app has said since the last call. */
export const spoken = (page: Page) => page.evaluate<string[]>('spoken.splice(0)');

export const isListening = (page: Page) => page.evaluate<boolean>('Boolean(window.ear)');
