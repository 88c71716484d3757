// `npm run bench`: each figure beside the bare minimum of the same work, in Node and in the browser.
// Then the first sync and the taps in the built app. A word picks the figures and taps whose name holds it;
// `--only-taps` leaves the figures out; `--json FILE` also writes them to a file.
import { spawnSync } from 'node:child_process';
import { existsSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { launchPersistent } from '../e2e/support/browser.ts';
import { project, serveFolder } from '../e2e/support/servers.ts';
import { measureInApp } from './app/measureInApp.ts';
import { type Figures, lineOf, type Measured } from './figure.ts';

declare const figures: Figures;

const { values, positionals } = parseArgs({
  allowPositionals: true,
  options: {
    json: { type: 'string' },
    workbench: { type: 'string', default: 'dist-workbench' },
    app: { type: 'string', default: 'dist' },
    'only-taps': { type: 'boolean' },
  },
});
const wanted = positionals.join(' ').toLowerCase();
const folder = mkdtempSync(join(tmpdir(), 'bench-'));
const measured: { name: string }[] = [];
const keep = (environment: string, figure: Measured) =>
  measured.push({ ...figure, name: `${figure.name} (${environment})` });

/** Through Vitest, which resolves the app's imports. */
function measureInNode() {
  const results = join(folder, 'results');
  const { status } = spawnSync(
    process.execPath,
    [
      'node_modules/vitest/vitest.mjs',
      'run',
      '--project',
      'logic',
      '--reporter',
      'dot',
      'bench/inNode.test.ts',
    ],
    {
      cwd: project,
      stdio: 'inherit',
      env: {
        ...process.env,
        DEVICE_FOLDER: join(folder, 'device'),
        BENCH_RESULTS: results,
        BENCH_WANTED: wanted,
      },
    },
  );
  if (status !== 0) process.exitCode = 1;
  if (!existsSync(results)) return;
  for (const line of readFileSync(results, 'utf8').trim().split('\n')) keep('Node', JSON.parse(line));
}

async function measureInBrowser() {
  const app = await serveFolder(values.workbench);
  const browser = await launchPersistent(join(folder, 'browser'));
  try {
    const page = await browser.newPage();
    await page.goto(app.url);
    for (const name of await page.evaluate((word) => figures.names(word), wanted)) {
      const figure = await page.evaluate((one) => figures.measure(one), name);
      process.stdout.write(lineOf('Browser', figure));
      keep('Browser', figure);
    }
  } finally {
    await browser.close();
    await app.stop();
  }
}

try {
  if (!values['only-taps']) {
    measureInNode();
    await measureInBrowser();
  }
  measured.push(...(await measureInApp(wanted, { app: values.app, folder })));
} finally {
  rmSync(folder, { recursive: true, force: true });
}
if (values.json) writeFileSync(values.json, `${JSON.stringify(measured, null, 2)}\n`);
