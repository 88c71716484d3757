/** A report as a page for the client. Its texts come from devices, so their markup is taken out and never runs. */
import type { Record_, Value } from '../../contract.ts';
import { isRecord, listOf, text } from '../../office/values.ts';
import { type Html, html } from '../page.ts';
import { liveIn, nodesIn } from './nodes.ts';

const entities: Record<string, string> = { nbsp: ' ', amp: '&', lt: '<', gt: '>', quot: '"', '#39': "'" };
const unfilled = '____';

/** The words of a text with markup and inline fields. */
function prose(markup: Value | undefined, dropdowns?: Value): Html | false {
  const chosen = (id: string) => {
    const value = text(nodesIn(dropdowns).find(({ dropdown_uuid }) => dropdown_uuid === id)?.selected_value);
    return /^-*$|XXX|xxx/.test(value) ? unfilled : value;
  };
  const words = text(markup)
    .replace(/<(script|style)\b.*?<\/\1>/gis, '')
    .replace(/<br\b[^>]*>|<\/(p|div|li|tr|h\d)>/gi, '\n')
    .replace(/<\/t[dh]>/gi, ' ')
    .replace(/<\/?[a-z][^>]*>/gi, '')
    .replace(/\[dropdown ([^\]]+)\]/g, (_all, id: string) => chosen(id))
    .replace(
      /\[textbox\s([^\]]+)\]/g,
      (_all, pairs: string) => /(?:^|;)\s*value:([^;]+)/.exec(pairs)?.[1] ?? unfilled,
    )
    .replace(/&(#?\w+);/g, (all, name: string) => (Object.hasOwn(entities, name) ? entities[name]! : all));
  const lines = words.split('\n').filter((line) => line.trim());
  return lines.length > 0 && html`${lines.map((line) => html`<p>${line}</p>`)}`;
}

const addressOf = (path: Value | undefined) => `/rw/media/${text(path)}`;

function figure(item: Record_): Html {
  const caption = text(item.description);
  const shown =
    item.online === 'offline'
      ? html`<p class="soft">${item.name} has not arrived yet.</p>`
      : item.filetype === 'video'
        ? html`<video controls preload="none" poster="${addressOf(item.thumbnail)}" src="${addressOf(item.onlineUrl)}"></video>`
        : html`<img loading="lazy" alt="${caption || item.name}" src="${addressOf(item.onlineUrl)}">`;
  return html`<figure>${shown}${caption && html`<figcaption>${caption}</figcaption>`}</figure>`;
}

function gallery(items: Value | undefined): Html | false {
  const shown = liveIn(listOf(items)).filter(({ name }) => name);
  return shown.length > 0 && html`<div class="gallery">${shown.map(figure)}</div>`;
}

const answer = (label: Value | undefined, value: string) =>
  value !== '' && html`<p><span class="soft">${label && `${text(label)}: `}</span>${value}</p>`;

function chips(ratings: Value | undefined): Html | false {
  const chip = ({ Name, name, Color, color }: Record_) =>
    html`<span class="chip" style="border-color: ${/^#[0-9a-f]{6}$/i.exec(text(Color ?? color))?.[0] ?? 'gray'}">${Name ?? name}</span>`;
  return nodesIn(ratings).length > 0 && html`<p>${nodesIn(ratings).map(chip)}</p>`;
}

function control({ type, prompt, data }: Record_, line: Record_): unknown[] {
  const label = prompt === line.prompt ? '' : prompt;
  if (type === 'Media') return [gallery(data)];
  if (type === 'Rating') return [chips(data)];
  if (type === 'Information') return [prose(data)];
  if (!isRecord(data)) return [answer(label, listOf(data).join(', '))];
  if (type === 'Temperature')
    return [answer(label, text(data.value) && `${text(data.value)} ${text(data.type) || '°F'}`)];
  return [
    answer('Model', text(data.modelNumber)),
    answer('Serial number', text(data.serialNumber)),
    gallery(data.image),
  ];
}

const controls = (list: Value | undefined, line: Record_) =>
  liveIn(list).flatMap((one) => (one.is_disabled === 1 ? [] : control(one, line)));

/** A heading with its parts; nothing when nothing was entered. */
const section = (heading: Html, parts: unknown[]): Html | false =>
  parts.some(Boolean) && html`<section>${heading}${parts}</section>`;

const printed = (list: Value | undefined) =>
  liveIn(list).filter(({ is_printable }) => is_printable !== false);

function line(node: Record_): Html | false {
  const comments = liveIn(node.comments)
    .filter(({ is_selected }) => Number(is_selected) === 1)
    .map(
      (one) =>
        html`<div class="finding"><p><b>${one.prompt ?? one.title}</b></p>${chips(one.summaries)}${prose(one.recommendation ?? one.comment_text, one.comment_dropdowns)}${controls(one.comment_input_controls, node)}</div>`,
    );
  return section(html`<h4>${node.prompt}</h4>`, [...controls(node.line_input_controls, node), ...comments]);
}

function element(node: Record_, values: Map<Value | undefined, Record_>): unknown[] {
  const type = text(node.type);
  const { value } = values.get(node.merge_id) ?? node;
  const children = liveIn(node.elements);
  if (type === 'Layout/Table') {
    const ticked = children.filter(({ merge_id }) => merge_id && values.get(merge_id)?.value);
    const names = ticked.map(({ row, col }) => {
      const area = children.find((cell) => cell.row === row && cell.col === 0);
      const column = children.find((cell) => cell.row === 1 && cell.col === col);
      return `${text(area?.onHove ?? area?.title)} (${text(column?.title)})`;
    });
    return [answer(node.label, names.join(', '))];
  }
  if (type.startsWith('InformationText')) return [prose(node.label || value)];
  if (typeof value === 'object' && value) return [section(html`<h4>${node.label}</h4>`, [gallery(value)])];
  const shown = type.endsWith('CheckBox') ? (value ? 'Yes' : '') : text(value);
  const isClosed = type === 'Layout/ExpandingCheckBox' && !value;
  return [
    answer(node.label, type === 'Input/Date' ? shown.slice(0, 10) : shown),
    ...(isClosed ? [] : children.flatMap((child) => element(child, values))),
  ];
}

function template(node: Record_): Html {
  const values = new Map(nodesIn(node.pdf_data).map((entry) => [entry.merge_id, entry]));
  const categories = [...printed(node.categories), ...printed(node.pdf_categories)].map((category) =>
    section(html`<h3>${category.prompt}</h3>`, [
      prose(category.introductory_text, category.introductory_text_dropdowns),
      gallery(category.introductory_text_media),
      ...printed(category.lines).map(line),
      ...liveIn(category.elements).flatMap((one) => element(one, values)),
    ]),
  );
  return html`<h2>${node.name}</h2>${categories.some(Boolean) ? categories : html`<p class="soft">Nothing has been entered yet.</p>`}`;
}

const attachment = ({ online, onlineUrl, description, name }: Record_) =>
  online === 'offline'
    ? html`<p class="soft">${description || name} has not arrived yet.</p>`
    : html`<p><a href="${addressOf(onlineUrl)}">${description || name}</a></p>`;

const style = html`<style>
h2 { font-size: 22px; border-bottom: 2px solid var(--blue) } h3 { margin: 24px 0 0; color: var(--blue) } h4 { margin: 16px 0 4px }
section p { margin-bottom: 6px; overflow-wrap: anywhere } figure { margin: 0 } img, video { display: block; width: 100%; border-radius: 8px }
figcaption { font-size: 14px; color: var(--soft) } .gallery { display: grid; grid-template-columns: 1fr 1fr; gap: 8px; margin: 8px 0 }
.chip { display: inline-block; margin-right: 6px; padding: 0 10px; font-size: 14px; border: 2px solid; border-radius: 12px }
.finding { margin: 12px 0; padding: 8px 12px; border-radius: 8px; background: #f4f6f8 }</style>`;

export const reportBody = (report: Record_): Html =>
  html`${style}${Number(report.status) < 6 && html`<p class="soft">This report is not complete yet.</p>`}
${liveIn([report.cover_photo ?? null]).map(figure)}${liveIn(report.inspectiontemplates).map(template)}
${section(html`<h2>Attachments</h2>`, liveIn(report.attachments).map(attachment))}`;
