import { jobQueue } from '@/platform/jobQueue';
import { listeners } from '@/platform/listeners';
import { runStatements } from '../database/db';
import { deleteStatement, type Statement } from '../database/statements';
import { type Piece, pieceKey, REST } from '../document/pieces';
import type { Report } from '../document/types';
import { logFailure } from '../foundation/errorLog';
import { readReportRow, storeChanges, storeEditedFlag, storeReport } from './reportRows';

const RETRY_MS = 5000;

/** The change stays in memory, and is written again with the next save or after a few seconds. */
export class NotStoredError extends Error {
  constructor(cause: unknown) {
    super('This change could not be stored on the device.', { cause });
  }
}

/** A write with an edit or an outbox row in it has ended. */
export const storedEdits = listeners<[guid: string]>();

interface EditedPiece {
  piece: Piece;
  /** Of its last edit. */
  revision: number;
}

interface Version {
  report: Report;
  revision: number;
  edited: EditedPiece[];
}

export const piecesAfter = (edited: Iterable<EditedPiece>, revision: number): Piece[] =>
  [...edited].filter((entry) => entry.revision > revision).map(({ piece }) => piece);

/** One report in memory: its newest version, what of it is on disk, and what the service has confirmed. */
export class HeldReport {
  readonly guid: string;
  /** Missing until it is read, when the device has none, and after `release`. */
  report?: Report;
  /** Rises with every edit that has to be sent. Revisions start again when the app does. */
  revision = 0;
  confirmed = 0;
  /** The value of `confirmed` when the last merged pull left. */
  pulled = 0;
  /** The version whose write ended last. */
  stored?: Version;

  private readonly edited = new Map<string, EditedPiece>();
  private isStoredAsEdited = false;
  /** The row may then hold something other than `stored`, so the next write replaces all of it. */
  private hasWriteFailed = false;
  private statements: Statement[] = [];
  private running?: Promise<void>;
  private next?: Promise<void>;
  private retry?: ReturnType<typeof setTimeout>;
  private readonly inTurn = jobQueue();
  private waitingTurns = 0;
  private isForgotten = false;

  constructor(guid: string) {
    this.guid = guid;
  }

  get isEdited(): boolean {
    return this.revision > this.confirmed;
  }

  /** Whether memory holds something that is not on disk. */
  get isUnwritten(): boolean {
    return (
      this.report !== this.stored?.report ||
      this.statements.length > 0 ||
      this.isEdited !== this.isStoredAsEdited
    );
  }

  get hasUnwrittenEdits(): boolean {
    return (this.isEdited && !this.isStoredAsEdited) || this.statements.length > 0;
  }

  /** Whether an edit or an outbox row would be lost if the app ended now. */
  get isWritingEdits(): boolean {
    return (this.stored !== undefined && this.revision > this.stored.revision) || this.statements.length > 0;
  }

  piecesAfter(revision: number): Piece[] {
    return piecesAfter(this.edited.values(), revision);
  }

  private version(report: Report): Version {
    return { report, revision: this.revision, edited: [...this.edited.values()] };
  }

  /**
   * Runs `work` with the report read: at once when it is in memory, else in the order of the calls. The next
   * turn does not wait for a promise that `work` returns.
   */
  async whenRead<T>(work: () => T | Promise<T>): Promise<T> {
    if (this.report && this.waitingTurns === 0) return work();
    const { result } = await this.alone(async () => ({ result: work() }));
    return result;
  }

  /** Like `whenRead`, but all later work waits until this has ended. */
  alone<T>(work: () => Promise<T>): Promise<T> {
    this.waitingTurns++;
    return this.inTurn(async () => {
      try {
        if (!this.report) await this.read();
        this.checkNotForgotten();
        return await work();
      } finally {
        this.waitingTurns--;
      }
    });
  }

  private async read(): Promise<void> {
    const row = await readReportRow(this.guid);
    if (!row) return;
    // Edited before the app was started: it is no longer known which pieces, so the whole report is sent.
    this.change(row.report, row.isEdited && !this.isEdited ? [REST] : []);
    this.stored = this.version(row.report);
    this.isStoredAsEdited = row.isEdited;
  }

  change(report: Report, pieces: readonly Piece[], alongside: readonly Statement[] = []): void {
    this.report = report;
    if (pieces.length > 0) this.revision++;
    for (const piece of pieces) this.edited.set(pieceKey(piece), { piece, revision: this.revision });
    this.statements.push(...alongside);
  }

  /** A first version. Memory follows the commit, so a failure leaves nothing behind. Call it inside `alone`. */
  async create(report: Report, isEdited: boolean, alongside: readonly Statement[]): Promise<void> {
    await runStatements([storeReport(this.guid, report, isEdited), ...alongside]);
    this.change(report, isEdited ? [REST] : []);
    this.stored = this.version(report);
    this.isStoredAsEdited = isEdited;
  }

  /** Resolves when all that memory holds now is on disk. Saves made during a write share the next one. */
  save(): Promise<void> {
    if (this.running !== undefined) {
      const again = () => {
        this.next = undefined;
        return this.save();
      };
      this.next ??= this.running.then(again, again);
      return this.next;
    }
    if (!this.isUnwritten) return Promise.resolve();
    this.running = this.write().finally(() => {
      this.running = undefined;
    });
    return this.running;
  }

  private rowStatement(report: Report, isEdited: boolean): Statement {
    const { guid, stored } = this;
    if (!stored || this.hasWriteFailed) return storeReport(guid, report, isEdited);
    if (report === stored.report) return storeEditedFlag(guid, isEdited);
    return storeChanges(guid, stored.report, report, isEdited);
  }

  private async write(): Promise<void> {
    this.checkNotForgotten();
    clearTimeout(this.retry);
    const { guid, report, revision, isEdited, stored } = this;
    if (!report) return;
    const version = this.version(report);
    const alongside = [...this.statements];
    try {
      await runStatements([this.rowStatement(report, isEdited), ...alongside]);
    } catch (error) {
      this.hasWriteFailed = true;
      logFailure(error, '(RW) UpdateTemplateData', 'UpdateTemplateData()');
      if (!this.isForgotten) this.retry = setTimeout(() => this.save().catch(() => {}), RETRY_MS);
      throw new NotStoredError(error);
    }
    this.hasWriteFailed = false;
    this.statements.splice(0, alongside.length);
    this.stored = version;
    this.isStoredAsEdited = isEdited;
    if (revision !== stored?.revision || alongside.length > 0) storedEdits.tell(guid);
  }

  /**
   * Removes the report from memory, unless it is in use. The revisions stay: a pull that is on its way relies on
   * them.
   */
  release(): void {
    if (this.running || this.next || this.waitingTurns > 0 || this.isUnwritten) return;
    this.report = undefined;
    this.stored = undefined;
  }

  /** Takes a report that the service has whole off the device. Call it inside `alone`. */
  async drop(): Promise<void> {
    await runStatements([deleteStatement('InspectionReportWriter', { guid: this.guid })]);
    this.report = undefined;
    this.stored = undefined;
  }

  /** Drops the writes that wait. Resolves when the running one has ended. */
  async forget(): Promise<void> {
    this.isForgotten = true;
    clearTimeout(this.retry);
    await Promise.allSettled([this.running, this.inTurn(async () => {})]);
  }

  private checkNotForgotten(): void {
    if (this.isForgotten) throw new Error('The reports on this device were cleared');
  }
}
