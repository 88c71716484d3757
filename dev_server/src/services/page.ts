/** Text that is already HTML; everything else is escaped when it enters a page. */
export class Html {
  readonly text: string;
  constructor(text: string) {
    this.text = text;
  }
}

const escaped = (text: string) => text.replace(/[&<>"']/g, (letter) => `&#${letter.charCodeAt(0)};`);

const textOf = (part: unknown): string => {
  if (part instanceof Html) return part.text;
  if (Array.isArray(part)) return part.map(textOf).join('');
  return part === null || part === undefined || part === false ? '' : escaped(String(part));
};

export const html = (pieces: TemplateStringsArray, ...parts: unknown[]): Html =>
  new Html(pieces.map((piece, index) => piece + textOf(parts[index])).join(''));

const style = `
:root { color-scheme: light; --ink: #1d2b36; --soft: #5b6b78; --line: #dde3e8; --blue: #0f6bb0; }
* { box-sizing: border-box }
body { margin: 0; font: 16px/1.55 system-ui, sans-serif; color: var(--ink); background: #f4f6f8 }
main { max-width: 640px; margin: 0 auto; padding: 24px 16px 48px }
article { background: #fff; border: 1px solid var(--line); border-radius: 12px; padding: 24px; }
h1 { font-size: 24px; line-height: 1.25; margin: 0 0 12px } h2 { font-size: 18px; margin: 24px 0 8px }
p, ul { margin: 0 0 12px } .soft { color: var(--soft) } img { max-width: 100%; border-radius: 8px }
label { display: block; font-weight: 600; margin: 16px 0 4px }
input { width: 100%; font: inherit; padding: 10px 12px; border: 1px solid #aab6c0; border-radius: 8px }
button, .button { display: block; width: 100%; font: inherit; font-weight: 600; text-align: center; padding: 11px 16px;
  margin-top: 16px; border: 0; border-radius: 8px; color: #fff; background: var(--blue); text-decoration: none; cursor: pointer }
button:focus-visible, a:focus-visible, input:focus-visible { outline: 3px solid #9ccbf0; outline-offset: 1px }
.choice { color: var(--ink); background: #fff; border: 1px solid var(--line); text-align: left; margin-top: 8px }
.choice:hover { border-color: var(--blue) } .choice small { display: block; font-weight: 400; color: var(--soft) }
.done { padding: 12px 16px; border-radius: 8px; background: #e6f4ea; color: #14532d }`;

/** A whole page, readable on a phone. */
export const page = (title: string, body: Html, status = 200): Response =>
  new Response(
    html`<!doctype html><html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width, initial-scale=1">
<title>${title}</title><style>${new Html(style)}</style><main><article><h1>${title}</h1>${body}</article></main></html>`
      .text,
    { status, headers: { 'content-type': 'text/html; charset=utf-8' } },
  );
