import { newUuid } from '@/platform/uuid';
import { type Change, changeCategory, changeTemplate } from '../change';
import { findCategory, findLine, isDeleted, listOf, live, type Place } from '../find';
import { mapCategory, mapLine, type Visit } from '../media/mapUses';
import { stampNow } from '../stamps';
import type { Report, ReportCategory, ReportLine } from '../types';

const ENDS_IN_NUMBER = / [+-]?(\d+(\.\d+)?|\.\d+)(e[+-]?\d+)?$/i;

/** The name of a copy. Only the last digit is raised, so "Roof 19" gives "Roof 110". */
export function modifyString(name: string, taken: readonly string[]): string {
  if (!name) return '2';
  const next = ENDS_IN_NUMBER.test(name) ? name.slice(0, -1) + (Number(name.slice(-1)) + 1) : `${name} 2`;
  return taken.includes(next) ? modifyString(next, taken) : next;
}

/** Controls keep their uuids, which need to be unique only within their line or comment. */
const withNewUuids = (line: ReportLine): ReportLine => ({
  ...line,
  uuid: newUuid(),
  ...(line.comments && { comments: line.comments.map((comment) => ({ ...comment, uuid: newUuid() })) }),
});

/** Names the copy and renumbers the whole list, deleted nodes included. */
function insertAfter<Node extends ReportLine | ReportCategory>(nodes: Node[] = [], source: Node, copy: Node) {
  const taken = live(nodes).map(({ prompt }) => prompt);
  const named = { ...copy, prompt: modifyString(source.prompt, taken), updated_at: stampNow() };
  return nodes
    .flatMap((node) => (node.uuid === source.uuid ? [node, named] : [node]))
    .map((node, order) => (String(node.order) === String(order) ? node : { ...node, order }));
}

interface Duplicate {
  /** Of the copy. */
  at: Place;
  insert: Change;
}

/** A copy of the line that `at` names, else of its category, with the items that `visit` gives. Nothing when it is deleted. */
export function duplicateOf(
  report: Report,
  at: Place,
  visit: Visit = ({ item }) => item,
): Duplicate | undefined {
  const category = findCategory(report, at);
  if (!category || isDeleted(category)) return undefined;
  if (!at.line) {
    const lines = listOf<ReportLine>(category.lines).map(withNewUuids);
    const renewed = { ...category, uuid: newUuid(), lines };
    const copyAt = { ...at, category: renewed.uuid };
    const copy = mapCategory(renewed, copyAt, true, visit);
    return {
      at: copyAt,
      insert: changeTemplate(at, (template) => ({
        ...template,
        categories: insertAfter(template.categories, category, copy),
      })),
    };
  }
  const line = findLine(report, at);
  if (!line || isDeleted(line)) return undefined;
  const renewed = withNewUuids(line);
  const copyAt = { ...at, line: renewed.uuid };
  const copy = mapLine(renewed, copyAt, true, visit);
  return {
    at: copyAt,
    insert: changeCategory(at, (owner) => ({ ...owner, lines: insertAfter(owner.lines, line, copy) })),
  };
}
