import { newUuid } from '@/platform/uuid';
import type { Change } from '../change';
import { listOf } from '../find';
import { inOrder } from '../inOrder';
import { stampNow } from '../stamps';
import type { InspectorFlag, Report } from '../types';

/** What was done in the editor of the colour indicators. */
export interface IndicatorEdits {
  added: InspectorFlag[];
  /** By guid. */
  changed: Record<string, Partial<Pick<InspectorFlag, 'name' | 'color_code' | 'is_deleted'>>>;
  /** The guids after the last drag. */
  order?: string[];
}

export function newIndicator(report: Report, name: string, color_code: string): InspectorFlag {
  const now = stampNow();
  return {
    guid: newUuid(),
    inspection_id: report.inspection_id,
    is_deleted: 0,
    name,
    color_code,
    order: listOf(report.inspectorFlagList).length + 1,
    updated_at: now,
    created_at: now,
  };
}

/** The edits, laid over the list as it is now. */
export function editedIndicators(
  stored: InspectorFlag[] | undefined,
  { added, changed, order }: IndicatorEdits,
) {
  const old = listOf<InspectorFlag>(stored);
  const flags = [...old, ...added.filter(({ guid }) => !old.some((flag) => flag.guid === guid))].map(
    (flag) => (changed[flag.guid] ? { ...flag, ...changed[flag.guid] } : flag),
  );
  return order ? inOrder(flags, order, 1, ({ guid }) => guid) : flags;
}

export const saveIndicators =
  (edits: IndicatorEdits): Change =>
  (report) => ({ ...report, inspectorFlagList: editedIndicators(report.inspectorFlagList, edits) });
