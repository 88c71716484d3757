/** Merges what a device sends into the stored report. A node in which nothing changed stays the same object. */
import { isDeepStrictEqual } from 'node:util';
import type { Record_, Value } from '../../contract.ts';
import { isRecord } from '../../office/values.ts';
import { type Kind, keyOf, mediaItem, nodesIn, reportLists, template, withList, without } from './nodes.ts';
import { addSeconds } from './stamps.ts';

/** A device can't set these. */
const serviceFields = [
  ...['guid', 'inspection_id', 'order_id', 'company_id', 'deletedInspectionTemplates', 'publish_date'],
  ...['bucket_url', 'bucket_url_2', 'limitLeft', 'quotaLimit'],
  ...['is_comment_helper_enable', 'is_cl_narrative_company', 'show_cl_dropdown'],
];

const holds = (node: Record_, fields: Record_) =>
  Object.entries(fields).every(([field, value]) => isDeepStrictEqual(node[field], value));

/**
 * The fields of a sent template that are taken over. Every patch repeats the name that its device knows, so a name
 * counts only with `isTemplateNameChanged`.
 */
function templateFields(sent: Record_, own: Record_): Record_ {
  const hasContent = Object.keys(template.children?.(sent) ?? {}).some((list) => nodesIn(sent[list]).length);
  if (!sent.updated_at && hasContent) return {};
  return without(own, [
    'template_id',
    'inspection_id',
    ...(sent.isTemplateNameChanged === true ? [] : ['name']),
  ]);
}

function mergeOwnFields(kind: Kind, held: Record_, sent: Record_, lists: string[], now: string): Record_ {
  if (sent.updated_at && held.updated_at && String(sent.updated_at) < String(held.updated_at)) return held;
  let own = without(sent, sent.updated_at ? lists : [...lists, 'updated_at']);
  if (kind === template) own = templateFields(sent, own);
  const same =
    kind === mediaItem
      ? isDeepStrictEqual(own, sent.updated_at ? held : without(held, ['updated_at']))
      : holds(held, own);
  if (same) return held;
  const next = addSeconds(held.updated_at, 1) ?? now;
  const updated_at = sent.updated_at || (next > now ? next : now);
  return { ...(kind !== mediaItem && held), ...own, updated_at };
}

function mergeNode(kind: Kind, held: Record_, sent: Record_, now: string): Record_ {
  const lists = kind.children?.({ type: sent.type ?? held.type ?? null }) ?? {};
  return mergeLists(lists, mergeOwnFields(kind, held, sent, Object.keys(lists), now), sent, now);
}

/** Children are merged even when their owner is older than the stored one. */
function mergeLists(lists: Record<string, Kind>, held: Record_, sent: Record_, now: string): Record_ {
  let node = held;
  for (const [field, kind] of Object.entries(lists)) {
    if (!Array.isArray(sent[field])) continue;
    const merged = new Map(nodesIn(held[field]).map((one) => [keyOf(kind, one), one]));
    const sentKeys = new Set<string>();
    for (const one of nodesIn(sent[field])) {
      const key = keyOf(kind, one);
      const known = merged.get(key);
      merged.set(key, known ? mergeNode(kind, known, one, now) : one);
      sentKeys.add(key);
    }
    // A device without a copy shows lists as they come, so they are stored in the order in which inspectors put them.
    const keys = sentKeys.size === merged.size ? sentKeys : merged.keys();
    const list = [...keys].map((key) => merged.get(key)!);
    if (list.every(({ order }) => typeof order === 'number'))
      list.sort((a, b) => Number(a.order) - Number(b.order));
    node = withList(node, field, list);
  }
  return node;
}

/**
 * The id and place of a template that is added to the report. Ids are unique because removed templates are counted,
 * too.
 */
export function placeFor(report: Record_, templates: Record_[]): Record_ {
  const number = templates.length + nodesIn(report.deletedInspectionTemplates).length + 1;
  return {
    inspection_id: report.inspection_id ?? null,
    template_id: Number(report.inspection_id) * 1000 + number,
    order: Math.max(0, ...templates.map(({ order }) => Number(order) || 0)) + 1,
  };
}

/** The sent templates, each with its guid, and the new ones with their place. */
function identified(report: Record_, sent: Value | undefined): Record_[] {
  const known = nodesIn(report.inspectiontemplates);
  const removed = nodesIn(report.deletedInspectionTemplates).map(({ template_guid }) => template_guid);
  return nodesIn(sent).flatMap((one) => {
    const id = String(one.template_id);
    const template_guid =
      one.template_guid || known.find(({ template_id }) => String(template_id) === id)?.template_guid || id;
    if (removed.includes(template_guid)) return [];
    if (known.some((held) => held.template_guid === template_guid)) return [{ ...one, template_guid }];
    const place = placeFor(report, known);
    const added = { ...one, ...place, template_guid, order: one.order ?? place.order ?? null };
    known.push(added);
    return [added];
  });
}

export function mergeReport(held: Record_, sent: Record_, now: string): Record_ {
  const own = without(sent, [...serviceFields, ...Object.keys(reportLists), 'status', 'cover_photo']);
  if (own.qav_report_published_on === null) delete own.qav_report_published_on;
  if (Number(sent.status) > Number(held.status)) own.status = Number(sent.status);
  let report = holds(held, own) ? held : { ...held, ...own };

  if (isRecord(sent.cover_photo)) {
    const before = held.cover_photo;
    const cover = isRecord(before) ? mergeNode(mediaItem, before, sent.cover_photo, now) : sent.cover_photo;
    if (cover !== before) report = { ...report, cover_photo: cover };
  }
  const inspectiontemplates = identified(held, sent.inspectiontemplates);
  return mergeLists(reportLists, report, { ...sent, inspectiontemplates }, now);
}
