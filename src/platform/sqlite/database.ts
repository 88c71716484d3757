import { jobQueue } from '../jobQueue';
import { listeners } from '../listeners';
import type { Driver, Result, Value } from './driver';

export interface Tx {
  run(sql: string, args?: readonly Value[]): Promise<Result>;
}

/** SQLite's words for its codes 11 and 26, which alone reach the app on every platform. */
const DAMAGED = /database disk image is malformed|malformed database schema|file is not a database/;
export const isDamaged = (error: unknown): boolean => DAMAGED.test(String(error));

const damage = listeners<[error: unknown]>();
/** Called whenever work fails because a database is damaged. */
export const onDamage = damage.add;

/** One connection. Its work runs one after the other, in the order of the calls. */
export class Database implements Tx {
  private readonly queue = jobQueue();

  private readonly driver: Driver;

  constructor(driver: Driver) {
    this.driver = driver;
  }

  private inOrder<T>(job: () => Promise<T>): Promise<T> {
    const result = this.queue(job);
    result.catch((error) => isDamaged(error) && damage.tell(error));
    return result;
  }

  run(sql: string, args?: readonly Value[]): Promise<Result> {
    return this.inOrder(() => this.driver.run(sql, args));
  }

  /** `work` must use only `tx`: a call on the database itself waits for this transaction to end. */
  write<T>(work: (tx: Tx) => Promise<T>): Promise<T> {
    return this.inOrder(() => this.transaction(work, 'BEGIN IMMEDIATE'));
  }

  read<T>(work: (tx: Tx) => Promise<T>): Promise<T> {
    return this.inOrder(() =>
      this.transaction(work, 'BEGIN; PRAGMA query_only = ON', 'PRAGMA query_only = OFF; '),
    );
  }

  /** Gives `work` the connection without a transaction, for schema steps and VACUUM. `work` must use only `driver`. */
  alone<T>(work: (driver: Driver) => Promise<T>): Promise<T> {
    return this.inOrder(() => work(this.driver));
  }

  /** `beforeEnd` runs however the work ends. */
  private async transaction<T>(work: (tx: Tx) => Promise<T>, begin: string, beforeEnd = ''): Promise<T> {
    let open = true;
    const tx: Tx = {
      run: (sql, args) =>
        open ? this.driver.run(sql, args) : Promise.reject(new Error('This transaction has ended')),
    };
    await this.driver.exec(begin);
    try {
      const result = await work(tx);
      open = false;
      await this.driver.exec(`${beforeEnd}COMMIT`);
      return result;
    } catch (error) {
      open = false;
      // SQLite may have rolled back by itself (disk full); the first error is the one to report
      await this.driver.exec(`${beforeEnd}ROLLBACK`).catch(() => undefined);
      throw error;
    }
  }
}

/** All callers share one connection per file: two could interleave their transactions. */
export function oneConnectionAFile(openDriver: (fileName: string) => Promise<Driver>): Sqlite {
  const opened = new Map<string, Promise<Database>>();
  return {
    open(fileName) {
      const known = opened.get(fileName);
      if (known) return known;
      const opening = openDriver(fileName).then((driver) => new Database(driver));
      opened.set(fileName, opening);
      opening.catch(() => opened.delete(fileName));
      return opening;
    },
  };
}

export interface Sqlite {
  open(fileName: string): Promise<Database>;
}
