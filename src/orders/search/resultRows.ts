import { groupByDay } from '@/foundation/format/dayGroups';
import type { InspectionSearchRecord } from './fastSearch';
import type { ResultPage } from './resultPages';

export type ResultRow =
  | { kind: 'section'; key: string; title: string }
  | { kind: 'day'; key: string; day: string }
  | { kind: 'record'; key: string; record: InspectionSearchRecord };

const earliestFirst = (records: InspectionSearchRecord[]) => records.sort((a, b) => a.at - b.at);
const rowOf = (record: InspectionSearchRecord): ResultRow => ({ kind: 'record', key: record.key, record });

function section(name: string, records: InspectionSearchRecord[]): ResultRow[] {
  const title = records.length > 0 ? name : `No ${name} Inspections`;
  const rows = [...groupByDay(records)].flatMap(([day, ofDay]): ResultRow[] => [
    { kind: 'day', key: `${name} ${day}`, day },
    ...earliestFirst(ofDay).map(rowOf),
  ]);
  return [{ kind: 'section', key: name, title }, ...rows];
}

/** The flat rows of a result list; none before the first answer. Past days keep the order of the pages. */
export function resultRows(pages: readonly ResultPage[]): ResultRow[] {
  if (pages.length === 0) return [];
  const shown = pages.slice(pages.map(({ number }) => number).lastIndexOf(1));
  // An appointment that is moved between two requests comes twice.
  const seen = new Set<string>();
  const once = (part: 'upcoming' | 'past') =>
    shown.flatMap((page) => page[part]).filter(({ key }) => !seen.has(key) && seen.add(key));
  return [...section('Upcoming', earliestFirst(once('upcoming'))), ...section('Past', once('past'))];
}
