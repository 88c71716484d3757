import { logError } from '@/foundation/logger';
import { jobQueue } from '@/platform/jobQueue';
import type { StoredRow } from './copiedTable';
import { insertUpdateRecords, ROWS_AT_ONCE } from './copyOfOffice';
import type { Page, PullRun } from './pull';

interface ReadPage {
  page: Page;
  rows: StoredRow[];
}

/**
 * Buffers pages and stores them in batches, in order of arrival. A page that can't be stored goes to
 * `run.addError`. After an abort nothing more is stored, and both calls reject.
 */
export function pageWriter(run: PullRun) {
  let gathered: ReadPage[] = [];
  let count = 0;
  const inOrder = jobQueue();

  const storeOneByOne = async (pages: readonly ReadPage[]) => {
    for (const { page, rows } of pages)
      await insertUpdateRecords(page.copy, rows, run.pull, run.signal).catch((error) => {
        run.signal.throwIfAborted();
        logError(`A page of ${page.table.name} can't be stored: ${error}`);
        run.addError(page.url, page.table.name);
      });
  };

  const storeAll = async (pages: readonly ReadPage[]) => {
    run.signal.throwIfAborted();
    for (const copy of new Set(pages.map(({ page }) => page.copy))) {
      const ofTable = pages.filter(({ page }) => page.copy === copy);
      const rows = ofTable.flatMap((each) => each.rows);
      await insertUpdateRecords(copy, rows, run.pull, run.signal).catch(() => storeOneByOne(ofTable));
    }
  };

  const flush = (): Promise<void> => {
    const pages = gathered;
    gathered = [];
    count = 0;
    return inOrder(() => storeAll(pages));
  };

  return {
    /** Back-pressure: when the buffer is full, resolves only after it has been written. */
    async take(rows: StoredRow[], page: Page): Promise<void> {
      gathered.push({ page, rows });
      count += rows.length;
      if (count >= ROWS_AT_ONCE) await flush();
    },
    end: flush,
  };
}
