// `npm run bench`: each figure beside the bare minimum of the same work, in Node and in the browser.
// A word picks the figures whose name holds it; `--json FILE` also writes them to a file.
import { mkdtempSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { parseArgs } from 'node:util';
import { runnerImport, type UserConfig } from 'vite';
import { launchPersistent } from '../e2e/support/browser.ts';
import { serveFolder } from '../e2e/support/servers.ts';
import config from '../vitest.config.mts';
import type { Figures } from '../workbench/figures';
import { figuresOf, type Measured, measure } from './figure.ts';

declare const figures: Figures;

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: { json: { type: 'string' }, app: { type: 'string', default: 'dist-workbench' } },
});
const wanted = positionals.join(' ').toLowerCase();
const figuresFolder = fileURLToPath(new URL('figures/', import.meta.url));
const folder = mkdtempSync(join(tmpdir(), 'bench-'));
const measured: Measured[] = [];

const show = (place: string, figure: Measured) => {
  const number = (value: number) => value.toLocaleString('en', { maximumSignificantDigits: 3 }).padStart(8);
  console.log(
    `${place.padEnd(9)}${figure.name.padEnd(45)}${number(figure.ms)} ms   bare ${number(figure.bareMs)} ms   ratio ${figure.ratio.toFixed(2)}`,
  );
  measured.push({ ...figure, name: `${figure.name} (${place})` });
};

async function measureInNode() {
  // The app's own imports, resolved as its tests resolve them.
  const { plugins, define, resolve, test } = config as UserConfig & { test: { projects: UserConfig[] } };
  process.env.DEVICE_FOLDER = join(folder, 'device');
  for (const file of readdirSync(figuresFolder)) {
    const { module } = await runnerImport<object>(join(figuresFolder, file), {
      configFile: false,
      logLevel: 'error',
      plugins,
      define,
      resolve: { ...resolve, ...test.projects[0]?.resolve },
    });
    for (const figure of figuresOf(module, wanted)) show('Node', await measure(figure));
  }
}

async function measureInBrowser() {
  const app = await serveFolder(values.app);
  const browser = await launchPersistent(join(folder, 'browser'));
  try {
    const page = await browser.newPage();
    await page.goto(app.url);
    for (const name of await page.evaluate((word) => figures.names(word), wanted))
      show('Browser', await page.evaluate((one) => figures.measure(one), name));
  } finally {
    await browser.close();
    await app.stop();
  }
}

try {
  await measureInNode();
  await measureInBrowser();
} finally {
  rmSync(folder, { recursive: true, force: true });
}
if (values.json) writeFileSync(values.json, `${JSON.stringify(measured, null, 2)}\n`);
