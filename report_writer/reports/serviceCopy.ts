import { MergeInspectionTemplateData } from '../document/merge';
import { mergeAnswers } from '../document/mergeAnswers';
import type { Piece } from '../document/pieces';
import { stampEdit } from '../document/stampEdit';
import type { Report } from '../document/types';
import { withoutPieces } from '../document/withoutPieces';
import { heldReport, versions } from './heldReports';

interface PullStart {
  hasReport: boolean;
  /** For `takeServiceCopy`. */
  confirmed: number;
  unconfirmed: Piece[];
}

/** Call it before the request for the service's copy is sent. */
export function readPullStart(guid: string): Promise<PullStart> {
  const held = heldReport(guid);
  return held.whenRead(() => ({
    hasReport: held.report !== undefined,
    confirmed: held.confirmed,
    unconfirmed: held.piecesAfter(held.confirmed),
  }));
}

/** Stores a whole copy when the device has no report, and says whether it did. */
export function storeFirstCopy(guid: string, copy: Report): Promise<boolean> {
  const held = heldReport(guid);
  return held.alone(async () => {
    if (held.report) return false;
    await held.create(copy, false, []);
    versions.tell(guid, copy);
    return true;
  });
}

/**
 * The one way in which a copy of the service's is merged into a stored report. The copy may not know of anything
 * after the revision `confirmed`, so the pieces edited since are left out of it. Resolves once the result is on
 * disk, with how much of the copy was taken.
 */
export function takeServiceCopy(
  guid: string,
  confirmed: number,
  copy: Report,
): Promise<'all' | 'part' | 'nothing'> {
  const held = heldReport(guid);
  return held.whenRead(async () => {
    const local = held.report;
    const usable = local && withoutPieces(copy, local, held.piecesAfter(confirmed));
    if (!local || !usable) return 'nothing';
    held.pulled = Math.max(held.pulled, confirmed);
    const merged = MergeInspectionTemplateData(local, usable);
    const { report, pieces } = stampEdit(merged, mergeAnswers(local, usable)(merged), '');
    if (report !== local) {
      held.change(report, pieces);
      versions.tell(guid, report);
    }
    await held.save();
    return usable === copy ? 'all' : 'part';
  });
}
