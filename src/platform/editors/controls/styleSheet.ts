export const ACCENT = '#0f75bc';

/** Plain CSS: on phones an editor is a page of its own, without the app's components. */
export const STYLE_SHEET = `
.ed { position: absolute; inset: 0; display: flex; flex-direction: column; overflow: hidden; outline: 0;
  background: #fff; color: #000; font: 15px/1.2 SourceSansPro-Regular, system-ui, sans-serif;
  -webkit-user-select: none; user-select: none; -webkit-tap-highlight-color: transparent;
  touch-action: manipulation; }
.ed * { box-sizing: border-box; }
.ed-contents { display: contents; }
:where(.ed button) { display: flex; align-items: center; justify-content: center; gap: 6px; flex: none;
  min-width: 44px; min-height: 44px; margin: 0; padding: 0; border: 0; border-radius: 10px; background: none;
  color: inherit; font: inherit; white-space: nowrap; cursor: pointer; }
.ed button:disabled { opacity: .3; cursor: default; }
.ed :is(button, input, [role=slider]):focus-visible { outline: 2px solid ${ACCENT}; outline-offset: -2px; }
@media (hover: hover) { :where(.ed button:enabled:hover) { background: #f0f1f3; } }
.ed svg { flex: none; fill: none; stroke: currentColor; stroke-linecap: round; stroke-linejoin: round; }
.ed input[type=range] { flex: 1; min-width: 0; height: 40px; margin: 0; accent-color: ${ACCENT}; cursor: pointer; }

.ed-bar { display: grid; grid-template-columns: 1fr auto 1fr; align-items: center; padding: 6px 10px; }
.ed-bar > :first-child { justify-self: start; }
.ed-bar > :last-child { justify-self: end; }
.ed-primary { min-height: 40px; padding: 0 20px; border-radius: 20px; background: ${ACCENT}; color: #fff; font-size: 16px; }
.ed-pill { min-height: 40px; padding: 0 14px; border-radius: 20px; box-shadow: inset 0 0 0 1px #d5d5d5; }
.ed-item { flex: 1 1 0; flex-direction: column; gap: 3px; max-width: 96px; min-width: 0; height: 54px; font-size: 12px; }
.ed button:is([aria-pressed=true], [aria-expanded=true]) { background: #eaf5ff; color: #0b5589; }
.ed-pill[aria-pressed=true] { box-shadow: inset 0 0 0 1.5px ${ACCENT}; }
.ed-tabs { display: flex; justify-content: center; padding: 2px 4px 4px; border-top: 1px solid #e3e3e3; color: #5c5c5c; }
.ed-tabs [aria-selected=true] { color: ${ACCENT}; }
@media (max-width: 420px) { .ed-tabs .ed-item { flex-basis: auto; } }

.ed-room { position: relative; flex: 1; min-height: 0; background: #f0f1f3; touch-action: none; }
.ed-room > * { position: absolute; }
.ed-room > canvas { box-shadow: 0 1px 6px #0003;
  background: repeating-conic-gradient(#fff 0 25%, #e9e9e9 0 50%) 0 0 / 16px 16px; }
.ed-panel { position: relative; display: flex; flex-direction: column; justify-content: space-evenly;
  align-self: center; width: 100%; max-width: 720px; height: 124px; padding: 0 10px; flex: none; }
.ed-row { display: flex; align-items: center; justify-content: center; gap: 4px; }
.ed-scroll { justify-content: start; gap: 8px; overflow-x: auto; scrollbar-width: thin; }
.ed-scroll > :first-child { margin-left: auto; }
.ed-scroll > :last-child { margin-right: auto; }
.ed-hint { display: grid; place-items: center; min-height: 54px; margin: 0; color: #5c5c5c; text-align: center; }
.ed-slider { gap: 10px; padding: 0 10px; }
.ed-figure { min-width: 40px; text-align: right; font-variant-numeric: tabular-nums; white-space: nowrap; }
.ed-value { display: grid; place-items: center; height: 24px; font-size: 15px; }
.ed-swatch { width: 22px; height: 22px; border-radius: 50%; box-shadow: inset 0 0 0 1px #0004; }
.ed-choices { position: absolute; bottom: 100%; left: 50%; z-index: 2; gap: 0; width: max-content;
  max-width: min(100% - 16px, 560px); padding: 6px; transform: translateX(-50%); border-radius: 14px;
  background: #fff; box-shadow: 0 2px 14px #0004; }
.ed-choices button { flex: 0 1 52px; width: 52px; min-width: 0; }
.ed-choices .ed-swatch { width: 30px; height: 30px; }

.ed-shade { overflow: hidden; pointer-events: none; }
.ed-shade > div { position: absolute; box-shadow: 0 0 0 4000px #0009; }
.ed-crop { outline: 1.5px solid #fff; }
.ed .ed-crop > button { position: absolute; border-radius: 0; background: none; touch-action: none; }
.ed .ed-crop > .ed-grid { inset: 0; width: 100%; height: 100%; min-width: 0; min-height: 0; cursor: move;
  background: linear-gradient(#fff7 0 0) 33.3% 0 / 1px 100%, linear-gradient(#fff7 0 0) 66.6% 0 / 1px 100%,
    linear-gradient(#fff7 0 0) 0 33.3% / 100% 1px, linear-gradient(#fff7 0 0) 0 66.6% / 100% 1px;
  background-repeat: no-repeat; }
.ed-grip { transform: translate(-50%, -50%); }
.ed-grip::after { content: ''; width: 14px; height: 14px; border: 2px solid ${ACCENT}; border-radius: 50%; background: #fff; }

.ed-cover { position: absolute; inset: 0; z-index: 3; background: none; }
.ed-entry { position: relative; gap: 8px; padding: 6px 10px; background: #fff; box-shadow: 0 2px 14px #0004; }
.ed-entry textarea { flex: 1; min-width: 0; max-width: 560px; padding: 10px; border: 1.5px solid ${ACCENT};
  border-radius: 10px; outline: 0; font: inherit; font-size: 16px; resize: none; -webkit-user-select: text; user-select: text; }
.ed-wait { display: flex; flex-direction: column; align-items: center; justify-content: center; gap: 16px;
  padding: 24px; background: #fffe; font-size: 17px; text-align: center; }
.ed-wait progress { width: 240px; accent-color: ${ACCENT}; }

.ed-transport { align-self: center; gap: 8px; width: 100%; max-width: 720px; padding: 2px 16px 0 6px; }
.ed-clip { position: relative; overflow: hidden; width: 76px; height: 56px; background: #000; }
.ed-clip span { position: absolute; right: 0; bottom: 0; padding: 2px 6px 3px; border-radius: 6px 0 0; background: #000b; color: #fff; font-size: 12px; }
.ed-clip[aria-pressed=true]::after { content: ''; position: absolute; inset: 0; border: 3px solid ${ACCENT}; border-radius: inherit; }
.ed-stills { position: absolute; inset: 0; display: flex; overflow: hidden; background: #454545; }
.ed-stills img { flex: 1; min-width: 0; object-fit: cover; pointer-events: none; }
.ed-strip { position: relative; height: 52px; margin: 0 24px; touch-action: none; }
.ed-strip > :not(.ed-stills) { position: absolute; top: 0; bottom: 0; }
.ed-cut { background: #fffb; }
.ed-kept { border: solid ${ACCENT}; border-width: 3px 0; }
.ed-end { width: 18px; background: ${ACCENT} linear-gradient(#fff 0 0) center / 2px 18px no-repeat; cursor: ew-resize; border-radius: 0 8px 8px 0; }
.ed-end.ed-start { margin-left: -18px; border-radius: 8px 0 0 8px; }
.ed-end::before { content: ''; position: absolute; inset: -8px -13px; }
.ed .ed-end[role=slider]:focus-visible { outline: 2px solid #000; }

/* A phone that lies on its side: the controls stand beside the picture. */
@media (max-height: 480px) and (min-aspect-ratio: 3/2) {
  .ed { display: grid; grid-template: auto 1fr auto auto / 1fr min(380px, 50%); }
  .ed-bar { grid-column: 1 / -1; }
  .ed-room { grid-area: 2 / 1 / -1 / 2; }
  .ed-transport { grid-area: 2 / 2; align-self: end; }
  .ed-panel { grid-area: 3 / 2; }
  .ed-tabs { grid-area: 4 / 2; }
  .ed-tabs .ed-item { flex-basis: auto; }
}
`;
