/**
 * The times at which changes were received, and the answers with changes that are made from them. A category is
 * always sent whole, so it needs only one time for all its nodes.
 */
import type { Record_ } from '../../contract.ts';
import { keyOf, nodesIn, reportLists } from './nodes.ts';

/** When the service received the last change of each part, by the keys of `partsOf`. */
export type Receipts = Record<string, string>;

const categoryKey = (template: Record_, category: Record_) =>
  `category ${String(template.template_guid)} ${String(category.uuid)}`;

function partsOf(report: Record_): Map<string, unknown> {
  const parts = new Map<string, unknown>([['cover_photo', report.cover_photo]]);
  for (const [list, kind] of Object.entries(reportLists)) {
    for (const node of nodesIn(report[list])) parts.set(`${list} ${keyOf(kind, node)}`, node);
  }
  for (const template of nodesIn(report.inspectiontemplates)) {
    for (const category of nodesIn(template.categories)) parts.set(categoryKey(template, category), category);
  }
  for (const { template_guid } of nodesIn(report.deletedInspectionTemplates)) {
    parts.set(`removed ${String(template_guid)}`, true);
  }
  return parts;
}

/** The receipts of the parts that are other objects than before. */
export function receiptsFor(before: Record_, after: Record_, now: string): Receipts {
  const known = partsOf(before);
  const changed = [...partsOf(after)].filter(([key, part]) => known.get(key) !== part);
  return Object.fromEntries(changed.map(([key]) => [key, now]));
}

/** The report with only those parts that were received at or after `since`. */
export function changesOf(report: Record_, receipts: Receipts, since: string): Record_ {
  const isNew = (key: string) => (receipts[key] ?? '') >= since;
  const { cover_photo, ...changes } = report;
  for (const [list, kind] of Object.entries(reportLists)) {
    changes[list] = nodesIn(report[list]).filter((node) => isNew(`${list} ${keyOf(kind, node)}`));
  }
  changes.inspectiontemplates = nodesIn(changes.inspectiontemplates).map((template) =>
    template.categories
      ? {
          ...template,
          categories: nodesIn(template.categories).filter((one) => isNew(categoryKey(template, one))),
        }
      : template,
  );
  changes.deletedInspectionTemplates = nodesIn(report.deletedInspectionTemplates).filter(
    ({ template_guid }) => isNew(`removed ${String(template_guid)}`),
  );
  return cover_photo && isNew('cover_photo') ? { ...changes, cover_photo } : changes;
}
