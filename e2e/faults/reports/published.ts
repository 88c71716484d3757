import { findCategory, isDeleted, listOf, live } from '../../../report_writer/document/find';
import { answerControl, valueCovert } from '../../../report_writer/document/lines/detailAnswers';
import type { ControlOption, Report } from '../../../report_writer/document/types';
import { categoryPlaces, templateKeys } from './moment';
import { nodesByPath } from './nodes';

/** What a client would miss in a report's photos. `readFile` gives what was uploaded: each file holds its own name. */
export function photoComplaints(
  report: Report | undefined,
  readFile: (path: string) => Uint8Array | undefined,
): string[] {
  const nodes = [...nodesByPath(report)];
  // A removed template sends no photos: those that the report still needs have been copied to another one.
  const deleted = nodes.filter(([, { fields }]) => fields.is_deleted === '1').map(([path]) => `${path}/`);
  return nodes.flatMap(([path, { photo }]) => {
    if (!photo || isDeleted(photo) || deleted.some((above) => path.startsWith(above))) return [];
    const file = photo.online === 'online' && readFile(String(photo.onlineUrl));
    if (!file) return [`${path} is not online`];
    const content = Buffer.from(file).toString();
    return content && String(photo.name).endsWith(content)
      ? []
      : [`${path} is ${photo.name}, but shows ${content}`];
  });
}

/**
 * The published report shows a control's `data`: it must hold the text of each option that is ticked, once, and no
 * other. The masters have no ticks of their own.
 */
export function tickComplaints(report: Report | undefined): string[] {
  const controls = [...nodesByPath(report)].filter(([, { kind }]) => kind === 'lineControl');
  return controls.flatMap(([path, { node }]) => {
    if (node.type !== 'Description' || isDeleted(node)) return [];
    const ticked = live(node.values as ControlOption[]).filter(({ is_selected }) => is_selected);
    const texts = JSON.stringify([...new Set(ticked.map(({ value }) => value))].sort());
    const published = JSON.stringify(listOf<string>(node.data).toSorted());
    return published === texts ? [] : [`${path} publishes ${published}, but ${texts} are ticked`];
  });
}

const detailAnswers = (report: Report) =>
  categoryPlaces(report).flatMap((at) => {
    const category = findCategory(report, at);
    return live(category?.is_inspection_details === 1 ? category.lines : []).map((line) => ({
      line: `${at.category}/${line.uuid}`,
      text: valueCovert(answerControl(line)?.data),
      stamp: answerControl(line)?.updated_at ?? '',
    }));
  });

/** Who reorders the templates copies "Inspection Details". The newest answer of each line must stay in one of them. */
export function lostAnswers(before: Report, after: Report): string[] {
  const [old, now] = [templateKeys(before), templateKeys(after)];
  if (`${old}` === `${now}` || `${old.toSorted()}` !== `${now.toSorted()}`) return [];
  const [answers, left] = [detailAnswers(before).filter(({ text }) => text), detailAnswers(after)];
  return answers
    .filter((one) => !answers.some(({ line, stamp }) => line === one.line && stamp > one.stamp))
    .filter((one) => !left.some(({ line, text }) => line === one.line && text === one.text))
    .map(({ line, text }) => `${line} has lost ${text}`);
}
