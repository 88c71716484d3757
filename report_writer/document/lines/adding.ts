import { newUuid } from '@/platform/uuid';
import { isPrintable } from '../categories/listing';
import { nextOrder } from '../categories/nextOrder';
import { type Change, changeCategory } from '../change';
import { listOf, live, type Place } from '../find';
import { stampNow } from '../stamps';
import type { ReportLine } from '../types';

function madeHere(uuid: string) {
  const now = stampNow();
  return { uuid, defaultRating_id: 1, is_deleted: 0, created_at: now, updated_at: now };
}

const ORDINARY = { line_id: null, default_location: '', optional: 0 };

export const newLine = (uuid: string, prompt: string): ReportLine => ({
  ...madeHere(uuid),
  ...ORDINARY,
  prompt,
  line_input_controls: [],
  comments: [],
});

/** A line of "Inspection Details", with the one control of its answer format. */
export function newDetailsLine(uuid: string, prompt: string, type: string): ReportLine {
  const made = madeHere(uuid);
  const control = {
    uuid: newUuid(),
    line_input_control_id: newUuid(),
    type,
    prompt,
    values: [],
    data: type === 'Temperature' ? { value: null, type: null } : [],
    created_at: made.created_at,
    updated_at: made.updated_at,
  };
  return {
    ...made,
    line_id: newUuid(),
    type,
    prompt,
    default_location: null,
    line_input_controls: [control],
    comments: [],
  };
}

/** Its controls and comments keep the master's uuids. */
export const lineFromMaster = (master: ReportLine): ReportLine => ({
  ...master,
  ...madeHere(newUuid()),
  ...ORDINARY,
  parent_uuid: master.uuid,
});

/** A line that exists already is replaced in its place, so a second try after a failed write adds no duplicate. */
export const appendLines = (at: Place, added: readonly ReportLine[]): Change =>
  changeCategory(at, (category) => {
    const lines = [...listOf<ReportLine>(category.lines)];
    const inherited = { is_completed: Boolean(category.is_completed), is_printable: isPrintable(category) };
    for (const line of added) {
      const old = lines.find(({ uuid }) => uuid === line.uuid);
      if (old) lines[lines.indexOf(old)] = { ...old, ...line, ...inherited, order: old.order };
      else lines.push({ ...line, ...inherited, order: nextOrder(lines) });
    }
    return { ...category, lines };
  });

/** The two tabs of the add sheet. */
export const offeredLines = (lines: readonly (ReportLine & { is_inspection_details?: number })[]) => ({
  Optional: live(lines).filter(({ optional }) => optional === 1),
  Standard: live(lines).filter((line) => line.optional !== 1 && line.is_inspection_details !== 1),
});
