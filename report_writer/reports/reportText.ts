import type { Off } from '@/platform/types';
import { listOf } from '../document/find';
import type { InspectionTemplate, Report } from '../document/types';

/** The way from a report down to its categories and its forms' values. */
const LISTS = new Set(['inspectiontemplates', 'categories', 'pdf_categories', 'pdf_data']);

/** A node is never changed in place, so its text holds for as long as the node lives. */
const texts = new WeakMap<object, string>();

function textOf(value: unknown): string | undefined {
  if (typeof value !== 'object' || !value) return JSON.stringify(value);
  const text = texts.get(value) ?? JSON.stringify(value);
  texts.set(value, text);
  return text;
}

const holdsLists = (node: unknown): node is object =>
  typeof node === 'object' && node !== null && Object.keys(node).some((key) => LISTS.has(key));

function addNode(node: unknown, parts: string[]): void {
  if (!holdsLists(node)) return void parts.push(textOf(node) ?? 'null');
  let comma = '';
  parts.push('{');
  for (const [key, value] of Object.entries(node)) {
    if (value === undefined) continue;
    parts.push(comma, JSON.stringify(key), ':');
    comma = ',';
    if (LISTS.has(key) && Array.isArray(value)) addList(value, parts);
    else addNode(value, parts);
  }
  parts.push('}');
}

function addList(nodes: unknown[], parts: string[]): void {
  parts.push('[');
  for (const [place, node] of nodes.entries()) {
    if (place > 0) parts.push(',');
    addNode(node, parts);
  }
  parts.push(']');
}

/**
 * The same as `JSON.stringify(report)`, but only the categories that have changed are turned into text again.
 * Every edit is stored before the next frame is drawn, and a whole large report takes longer than a tap may.
 */
export function reportText(report: Report): string {
  const parts: string[] = [];
  addNode(report, parts);
  return parts.join('');
}

const PREPARE_EVERY_MS = 20;

/** Turns the categories into text one at a time, between taps, so that the first edit is as quick as the later ones. */
export function prepareText(report: Report | undefined): Off {
  const templates = listOf<InspectionTemplate | null>(report?.inspectiontemplates);
  const waiting = templates.flatMap((template) => listOf(template?.categories));
  const timer = setInterval(() => {
    if (waiting.length === 0) clearInterval(timer);
    else textOf(waiting.shift());
  }, PREPARE_EVERY_MS);
  return () => clearInterval(timer);
}
