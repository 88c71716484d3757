/*
 * Serves the workbench and opens it in a browser whose storage lies in a temporary folder, which
 * all pages of one call share. A page is handed out only once `ports` exists in it.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { launchPersistent } from './browser';
import { serveFolder } from './servers';

/** The workbench, whose pages have the platform's `ports`, in a browser that keeps its storage. */
export async function openPorts() {
  const folder = mkdtempSync(join(tmpdir(), 'browser-'));
  const app = await serveFolder(process.env.WORKBENCH_FOLDER ?? 'dist-workbench');
  const browser = await launchPersistent(folder);
  return {
    url: app.url,
    async openPage() {
      const page = await browser.newPage();
      await page.goto(app.url);
      await page.waitForFunction(() => 'ports' in globalThis);
      return page;
    },
    async close() {
      // The browser keeps its storage in the folder, so it closes before that is removed.
      await browser.close();
      await app.stop();
      rmSync(folder, { recursive: true, force: true });
    },
  };
}
