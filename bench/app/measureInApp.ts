import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { launchPersistent, phone } from '../../e2e/support/browser.ts';
import { startServices } from '../../e2e/support/servers.ts';
import { signInOn } from '../../e2e/support/signIn.ts';
import { FIRST_SYNC, lineOfSync, measureFirstSync, noteSync } from './firstSync.ts';
import { countWork } from './inPage.ts';
import { lineOfTap, measureTap, type TapFile, type Timed } from './tap.ts';

/** The first download of `large` takes minutes on a busy machine. */
const FIRST_SYNC_MS = 600_000;

interface Servers {
  /** The built app. */
  app: string;
  /** For the browser's storage. */
  folder: string;
}

async function readTapFiles(wanted: string): Promise<TapFile[]> {
  const files: TapFile[] = [];
  for (const name of readdirSync(join(import.meta.dirname, 'taps'))) {
    const file: TapFile = await import(`./taps/${name}`);
    const taps = file.taps.filter((tap) => tap.name.toLowerCase().includes(wanted));
    if (taps.length > 0) files.push({ arrange: file.arrange, taps });
  }
  return files;
}

/** Runs `work` as soon as the owner's first sync has ended. */
async function signedIn(
  scenario: 'standard' | 'large',
  files: TapFile[],
  { app, folder }: Servers,
  work: (page: Page, url: string) => Promise<void>,
): Promise<void> {
  // a private window would keep the database in memory, behind a much slower interface
  const browser = await launchPersistent(join(folder, scenario), phone);
  const services = await startServices({ scenario, app });
  try {
    for (const { arrange } of files) await arrange?.(services);
    await browser.addInitScript(countWork);
    await browser.addInitScript(noteSync);
    const page = await browser.newPage();
    await page.goto(services.url);
    await signInOn(page, undefined, undefined, FIRST_SYNC_MS);
    await work(page, services.url);
  } finally {
    await browser.close();
    await services.stop();
  }
}

/** A measurement that fails says so and sets the exit code; the others go on. */
async function attempt(name: string, measure: () => Promise<void>): Promise<void> {
  await measure().catch((error) => {
    process.stdout.write(`${'Failed'.padEnd(9)}${name}: ${error}\n`);
    process.exitCode = 1;
  });
}

/**
 * Measures the first sync of `large` and the taps, as far as their names contain `wanted`, and prints each result.
 */
export async function measureInApp(wanted: string, servers: Servers): Promise<{ name: string }[]> {
  const files = await readTapFiles(wanted);
  const taps = files.flatMap((file) => file.taps);
  const isSyncWanted = FIRST_SYNC.toLowerCase().includes(wanted);
  const measured: { name: string }[] = [];
  const keep = <Result extends { name: string }>(result: Result, lineOf: (result: Result) => string) => {
    process.stdout.write(lineOf(result));
    measured.push(result);
  };

  const inStandard = new Map<string, Timed | undefined>();
  if (taps.length > 0)
    await signedIn('standard', files, servers, async (page, url) => {
      for (const tap of taps)
        await attempt(`${tap.name} (standard)`, async () => {
          inStandard.set(tap.name, (await measureTap(page, url, tap, [1]))[0]);
        });
    });

  if (taps.length > 0 || isSyncWanted)
    await signedIn('large', files, servers, async (page, url) => {
      if (isSyncWanted) await attempt(FIRST_SYNC, async () => keep(await measureFirstSync(page), lineOfSync));
      for (const tap of taps) {
        const standard = inStandard.get(tap.name);
        if (!standard) continue;
        await attempt(`${tap.name} (large)`, async () => {
          const [large, slowed] = (await measureTap(page, url, tap, [1, 4])) as [Timed, Timed];
          keep({ name: tap.name, standard, large, slowed }, lineOfTap);
        });
      }
    });
  return measured;
}
