// Bundles the text editor's page into a module that exports the script as a string, since Metro cannot import a
// script as text. metro.config.js and vitest.config.mts run it when they load.
const { existsSync, readFileSync, renameSync, writeFileSync } = require('node:fs');
const { join } = require('node:path');
const { buildSync } = require('esbuild');

const folder = join(__dirname, '../report_writer/Components/HtmlEditor');
const target = join(folder, 'pageScript.js');

const [bundle] = buildSync({
  entryPoints: [join(folder, 'page/main.ts')],
  bundle: true,
  minify: true,
  format: 'iife',
  target: ['chrome90', 'safari15'],
  // The page is a browser page on phones too.
  resolveExtensions: ['.web.ts', '.ts', '.js'],
  write: false,
}).outputFiles;

// Either of them would end the page's <script> element early, or keep it from ending.
const script = bundle.text.replace(/<(?=\/script|!--)/gi, '\\x3C');
const source = `export const pageScript = ${JSON.stringify(script)};\n`;

if (!existsSync(target) || readFileSync(target, 'utf8') !== source) {
  // Written to another file and renamed, so that a build running at the same time never reads half a file.
  const draft = `${target}.${process.pid}`;
  writeFileSync(draft, source);
  renameSync(draft, target);
}
