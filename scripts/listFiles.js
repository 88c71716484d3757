// The last step of the web build: tells the service worker which files the app consists of.
const { createHash } = require('node:crypto');
const { readFileSync, readdirSync, writeFileSync } = require('node:fs');
const { join, relative, sep } = require('node:path');

const dist = join(__dirname, '..', process.argv[2] ?? 'dist');
/**
 * Paths become absolute URLs with forward slashes: `assets/a.png` in the build folder gives
 * `/assets/a.png`. The index page is left out here and listed as `/` below.
 */
const files = readdirSync(dist, { recursive: true, withFileTypes: true })
  .filter((entry) => entry.isFile())
  .map(
    (entry) =>
      `/${relative(dist, join(entry.parentPath ?? entry.path, entry.name))
        .split(sep)
        .join('/')}`,
  )
  .filter((path) => !/^\/(index\.html|metadata\.json|sw\.js)$|\.map$/.test(path))
  .sort();
/**
 * Covers the content of the index page but only the names of the other files. The sorting above
 * keeps the result independent of the order in which folders are read.
 */
const hash = createHash('sha256').update(readFileSync(join(dist, 'index.html')));
for (const file of files) hash.update(file);

const worker = join(dist, 'sw.js');
writeFileSync(
  worker,
  readFileSync(worker, 'utf8')
    .replace('const files = [];', `const files = ${JSON.stringify(['/', ...files], null, 2)};`)
    .replace("'development'", `'${hash.digest('hex').slice(0, 12)}'`),
);
