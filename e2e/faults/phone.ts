import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { DatabaseSync } from 'node:sqlite';
import { vi } from 'vitest';
import { Life, lives } from './traffic';

/** Something that the user could see or that went into the log, and the number of the step in which it did. */
interface Line {
  step: number;
  text: string;
}

class Killed extends Error {
  override message = 'The app was killed';
}

export class DiskFailure extends Error {
  override message = 'disk I/O error';
}

/** Counts the statements of the phones' apps, so that one can be killed between any two of them. */
export function countStatements(): () => void {
  const { prepare, exec, close } = DatabaseSync.prototype;
  const spend = (sql: string) => {
    const life = lives.getStore();
    if (!life) return;
    life.statementsLeft -= 1;
    if (life.statementsLeft < 0) life.end();
    if (life.isOver) throw new Killed();
    if (/^ROLLBACK/i.test(sql) || life.statementsUntilFailure-- > 0) return;
    life.statementsUntilFailure = Number.POSITIVE_INFINITY;
    throw new DiskFailure();
  };
  DatabaseSync.prototype.prepare = function (this: DatabaseSync, ...args) {
    spend(args[0]);
    return prepare.apply(this, args);
  };
  DatabaseSync.prototype.exec = function (this: DatabaseSync, ...args) {
    spend(args[0]);
    return exec.apply(this, args);
  };
  // A killed app's timers still fire here. If it then opened a file, it would close its successor's connection.
  DatabaseSync.prototype.close = function (this: DatabaseSync) {
    if (lives.getStore()?.isOver) throw new Killed();
    close.call(this);
  };
  return () => void Object.assign(DatabaseSync.prototype, { prepare, exec, close });
}

/** Ignores the unhandled rejections of killed apps. All others still fail the run. */
export function forgetKilledWork(): () => void {
  const others = process.listeners('unhandledRejection');
  const hear = (error: unknown, promise: Promise<unknown>) => {
    // A getter that catches `Killed` gives nothing, and its caller then fails in other words.
    const isOfKilledApp = error instanceof Killed || lives.getStore()?.isOver;
    if (!isOfKilledApp) for (const other of others) other(error, promise);
  };
  process.removeAllListeners('unhandledRejection').on('unhandledRejection', hear);
  return () => {
    process.off('unhandledRejection', hear);
    for (const other of others) process.on('unhandledRejection', other);
  };
}

/** A phone with its files, and the app that runs on it. */
export class Phone<App = typeof import('./app')> {
  readonly name: string;
  readonly email: string;
  isOnline = true;
  life = new Life('');
  /** What its user waits for. */
  userWaits: Promise<unknown> | undefined;
  /** UUID of the order of which an edit has begun. */
  openEdit: string | undefined;
  /** How its syncs have ended. */
  readonly shown: Line[] = [];
  readonly log: Line[] = [];
  private app: App | undefined;
  private readonly folder: string;
  private readonly importApp: () => Promise<App>;

  constructor(name: string, email: string, importApp: () => Promise<App>) {
    this.importApp = importApp;
    this.name = name;
    this.email = email;
    this.life.end();
    this.folder = mkdtempSync(join(tmpdir(), `phone-${name}-`));
  }

  /** Runs something of the app. Gives nothing when the app is killed meanwhile. */
  async run<T>(work: (app: App) => Promise<T>): Promise<T | undefined> {
    const { life, app } = this;
    if (!app) return undefined;
    try {
      const result = await Promise.race([lives.run(life, () => work(app)), life.ended]);
      return life.isOver ? undefined : result;
    } catch (error) {
      if (life.isOver) return undefined;
      throw error;
    }
  }

  /** Ends the app, if it still runs, and loads it again on the same files; it is then to be started. */
  async load(): Promise<void> {
    this.kill();
    this.life = new Life(this.name);
    this.userWaits = undefined;
    this.openEdit = undefined;
    process.env.DEVICE_FOLDER = this.folder;
    vi.resetModules();
    this.app = await lives.run(this.life, this.importApp);
    delete process.env.DEVICE_FOLDER;
  }

  kill(): void {
    this.life.end();
  }

  remove(): void {
    this.kill();
    const { openDatabaseFiles } = globalThis as { openDatabaseFiles?: Map<string, DatabaseSync> };
    for (const [path, file] of openDatabaseFiles ?? [])
      if (path.startsWith(this.folder)) {
        file.close();
        openDatabaseFiles?.delete(path);
      }
    rmSync(this.folder, { recursive: true, force: true });
  }
}

export const twoPhones = <App>(importApp: () => Promise<App>): Phone<App>[] => [
  new Phone('A', 'owner@example.com', importApp),
  new Phone('B', 'anna@example.com', importApp),
];
