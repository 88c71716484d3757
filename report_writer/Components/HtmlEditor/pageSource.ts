/*
 * Builds the editor's whole HTML page as one string, with styles and script inline. `STYLE` is
 * filled in once, when the module loads, while `pageSource` adds the nonce at each call. The same
 * nonce must stand in the policy and on the script element, or the script is blocked. The script
 * is inserted unescaped, so it must not contain a closing script tag. Under the policy the page
 * can load images but cannot fetch data or submit forms.
 */
import { Theme } from '../../Assets/theme';
import { ImpactFont, TahomaFont, VerdanaFont } from './editorFontFaces';
import { pageScript } from './pageScript';

/**
 * Several rules depend on what the schema draws. Text directly in a list item or cell is shown as
 * a paragraph, so its margin is taken away there, or each item would gain 8px. Only kept elements
 * with a label have the class `kept`. A field's width limit leaves out 4px for its 2px margin on
 * either side. Its text follows the text around it but stays at 16px or more: 26px in a heading,
 * 16px in 12px text.
 */
const STYLE = `
${ImpactFont} ${VerdanaFont} ${TahomaFont}
html, body { height: 100%; margin: 0; }
body { font: 16px/1.5 system-ui, sans-serif; color: ${Theme.BLACK}; background: ${Theme.White}; -webkit-text-size-adjust: 100%; }
.ProseMirror { box-sizing: border-box; min-height: 100%; padding: 10px 14px; outline: none; white-space: pre-wrap; overflow-wrap: break-word; font-variant-ligatures: none; }
.ProseMirror-hideselection *::selection { background: transparent; }
.ProseMirror-selectednode { outline: 2px solid ${Theme.SECONDARY_BLUE}; }
img.ProseMirror-separator { display: inline !important; border: none !important; margin: 0 !important; }
p, ul, ol, h1 { margin: 0 0 8px; }
li > p, td > p, th > p { margin: 0; }
ul, ol { padding-left: 26px; }
h1 { font-size: 26px; line-height: 1.25; }
a { color: ${Theme.BLUE_TEXT}; text-decoration: underline; }
img { max-width: 100%; height: auto; }
pre { white-space: pre-wrap; }
.kept { padding: 1px 6px; border-radius: 3px; font-size: 13px; color: ${Theme.DARK_GREY}; background: ${Theme.ICON_BACKGROUND_GREY}; }
.field { display: inline-flex; box-sizing: border-box; max-width: calc(100% - 4px); height: 38px; margin: 2px; vertical-align: middle; border: 1px solid ${Theme.GREY}; border-radius: 3px; background: ${Theme.White}; }
.field:focus-within { border-color: ${Theme.SECONDARY_BLUE}; box-shadow: 0 0 0 1px ${Theme.SECONDARY_BLUE}; }
.field > * { min-width: 0; margin: 0; padding: 0 8px; border: 0; outline: none; background: none; font: inherit; font-size: max(1em, 16px); color: inherit; white-space: nowrap; overflow: hidden; text-overflow: ellipsis; }
@supports (field-sizing: content) { .field > input { field-sizing: content; min-width: 64px; } }
.open { position: relative; flex: none; padding-right: 30px; cursor: pointer; text-align: left; }
.open:only-child { flex: auto; min-width: 120px; }
.open:focus-visible { background: ${Theme.LIGHT_BLUE}; }
.open::after { content: ''; position: absolute; top: 16px; right: 13px; border: 6px solid transparent; border-top-color: ${Theme.PRIMARY_GREY}; }
`;

/** The page holds no text: that comes by message. Only the script with the nonce can run. */
export const pageSource = (nonce: string) => `<!doctype html>
<html lang="en"><head><meta charset="utf-8"><title>Text editor</title>
<meta http-equiv="Content-Security-Policy" content="default-src 'none'; script-src 'nonce-${nonce}'; style-src 'unsafe-inline'; img-src data: http: https:; base-uri 'none'; form-action 'none'">
<meta name="viewport" content="width=device-width, initial-scale=1">
<style>${STYLE}</style></head><body><script nonce="${nonce}">${pageScript}</script></body></html>`;
