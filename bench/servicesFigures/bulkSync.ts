/*
 * Times the report writer's first bulk sync beside fetching the same pages and inserting them with
 * one statement each. Preparation runs a whole sync against the local services and records its
 * page requests, which the bare side then sends again. Tables are emptied between syncs so that
 * each one is a first sync.
 */
import { runTasks } from '@/foundation/runTasks';
import { runStatements } from '../../report_writer/database/db';
import { emptyTables } from '../../report_writer/database/maintenance';
import { BulkSync } from '../../report_writer/sync';
import { signIn, startServices } from '../../tests/support/services';
import { figure } from '../figure';

const bulkSync = () => BulkSync(() => undefined, 'Main Office', []);

export const firstBulkSync = figure({
  name: 'First bulk sync of the report writer',
  /** Gives the requests for the pages. */
  async prepare() {
    await startServices({ scenario: 'large' });
    await signIn();
    await emptyTables();
    const pages: [url: string, init: RequestInit][] = [];
    const realFetch = globalThis.fetch;
    globalThis.fetch = (url, init) => {
      // Only requests that name GET as their method are kept; others still go out but are not
      // repeated.
      if (init?.method === 'GET') pages.push([String(url), { headers: init.headers }]);
      return realFetch(url, init);
    };
    await bulkSync();
    globalThis.fetch = realFetch;
    return pages;
  },
  reset: emptyTables,
  work: bulkSync,
  async bare(pages) {
    // Failures are collected in the result, not thrown, so they must be checked below or a broken
    // download would pass as a fast one.
    const { failed } = await runTasks(pages, 5, async ([url, init]) => {
      const table = url.includes('template') ? 'Templates' : 'Comments';
      const sql = `INSERT INTO ${table} (uuid, data) SELECT value ->> 'uuid', json(value) FROM jsonb_each(?, '$.data.data')`;
      await runStatements([{ sql, args: [await (await fetch(url, init)).text()] }]);
    });
    if (failed.length > 0) throw failed[0]?.error;
  },
});
