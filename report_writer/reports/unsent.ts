import type { Piece } from '../document/pieces';
import { storedEdits, type Version } from './HeldReport';
import { heldReport, heldReports } from './heldReports';
import { editedGuids } from './reportRows';

export interface Unsent extends Version {
  pieces: Piece[];
}

/** An edit, or an outbox row beside it, has reached the disk. */
export const onEditStored = storedEdits.add;

/**
 * The newest version on disk and its unconfirmed pieces; `undefined` when the service has it all. A version that
 * is only in memory must not be sent: after a kill the service would hold a photo that has no queue row.
 */
export function readUnsent(guid: string): Promise<Unsent | undefined> {
  const held = heldReport(guid);
  return held.whenRead(async () => {
    await held.save();
    const { stored, confirmed } = held;
    if (!held.isEdited) return undefined;
    // Released while it waited.
    if (!stored) return readUnsent(guid);
    return stored.revision > confirmed ? { ...stored, pieces: held.piecesAfter(confirmed) } : undefined;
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
