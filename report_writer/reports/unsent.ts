import type { Piece } from '../document/pieces';
import type { Report } from '../document/types';
import { piecesAfter, storedEdits } from './HeldReport';
import { heldReport, heldReports } from './heldReports';
import { editedGuids } from './reportRows';

export interface Unsent {
  report: Report;
  revision: number;
  pieces: Piece[];
}

/** An edit, or an outbox row beside it, has reached the disk. */
export const onEditStored = storedEdits.add;

/** Waits for the saves made so far. False when they could not be written. */
export const flushDocument = (guid: string): Promise<boolean> => {
  const held = heldReport(guid);
  return held.whenRead(() =>
    held.save().then(
      () => true,
      () => false,
    ),
  );
};

/**
 * The newest version on disk and its unconfirmed pieces; `undefined` when the service has it all. A version that
 * is only in memory must not be sent: after a kill the service would hold a photo that has no queue row.
 */
export function readUnsent(guid: string): Promise<Unsent | undefined> {
  const held = heldReport(guid);
  return held.whenRead(() => {
    const { stored, confirmed } = held;
    if (!stored || stored.revision <= confirmed) return undefined;
    return {
      report: stored.report,
      revision: stored.revision,
      pieces: piecesAfter(stored.edited, confirmed),
    };
  });
}

/** The service has everything up to that revision. `isEdited` is cleared only when nothing was saved since. */
export function markSent(guid: string, revision: number): Promise<void> {
  const held = heldReport(guid);
  return held.whenRead(() => {
    held.confirmed = Math.max(held.confirmed, revision);
    return held.save();
  });
}

/** The guids of the reports with unsent edits, also of edits whose write has not ended. */
export async function getUnsyncedRWs(): Promise<string[]> {
  const stored = await editedGuids();
  const inMemory = heldReports().filter((held) => held.isEdited);
  return [...new Set([...stored, ...inMemory.map(({ guid }) => guid)])];
}

/**
 * Reports of which something was sent since their last pull. Of a list that a colleague has ticked too, the service then
 * publishes only what came last, until a pull brings both together.
 */
export const sentSincePull = (): string[] =>
  heldReports().flatMap(({ guid, confirmed, pulled }) => (confirmed > pulled ? [guid] : []));

/** Reports whose edits are in memory only, so that no count of rows finds them. */
export const countUnwritten = (): number => heldReports().filter((held) => held.hasUnwrittenEdits).length;
