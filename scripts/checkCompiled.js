// Names the components and hooks that the React Compiler leaves as they are; the build does not say so. The hashes
// of files that passed are kept, for every clone on the machine, so only changed files are compiled again.
const { createHash } = require('node:crypto');
const { appendFileSync, existsSync, globSync, readFileSync } = require('node:fs');
const { availableParallelism, tmpdir } = require('node:os');
const { join } = require('node:path');
const { parentPort, Worker, workerData } = require('node:worker_threads');

const project = join(__dirname, '..');
const PASSED = join(tmpdir(), 'compiled-components.txt');
/** Below this a worker's start takes longer than its share. */
const FILES_PER_WORKER = 30;

const read = (path) => readFileSync(join(project, path), 'utf8');

/** The reasons why the compiler skips something in this file, one line each. */
function findPassedOver(path, code) {
  const { transformSync } = require('@babel/core');
  const causes = new Set();
  const logEvent = (_, { kind, detail, fnLoc }) => {
    if (kind !== 'CompileError' && kind !== 'PipelineError') return;
    const { start } = detail.primaryLocation?.() ?? detail.loc ?? fnLoc ?? {};
    causes.add(`${path}:${start?.line ?? 1}  ${detail.reason ?? detail}`);
  };
  try {
    transformSync(code, {
      filename: join(project, path),
      babelrc: false,
      configFile: false,
      code: false,
      parserOpts: { plugins: path.endsWith('x') ? ['typescript', 'jsx'] : ['typescript'] },
      plugins: [['babel-plugin-react-compiler', { noEmit: true, logger: { logEvent } }]],
    });
  } catch (error) {
    causes.add(error.message);
  }
  return [...causes];
}

const check = (paths) => paths.map((path) => [path, findPassedOver(path, read(path))]);

const checkInWorker = (paths) =>
  new Promise((resolve, reject) => {
    new Worker(__filename, { workerData: { toCompile: paths } })
      .once('message', resolve)
      .once('error', reject);
  });

async function main() {
  const compiler = read('node_modules/babel-plugin-react-compiler/package.json');
  const hashes = new Map();
  for (const path of globSync('{src,report_writer}/**/*.{ts,tsx}', { cwd: project })) {
    const code = read(path);
    const isCompiled = !/node_modules|\.(test|node)\.tsx?$/.test(path) && /\buse[A-Z]|\/>|<\//.test(code);
    if (isCompiled) hashes.set(path, createHash('sha256').update(compiler).update(code).digest('base64'));
  }
  const passed = new Set(existsSync(PASSED) ? readFileSync(PASSED, 'utf8').split('\n') : []);
  const changed = [...hashes.keys()].filter((path) => !passed.has(hashes.get(path)));

  const workers = Math.min(availableParallelism(), Math.floor(changed.length / FILES_PER_WORKER));
  const shares = Array.from({ length: workers }, (_, own) => changed.filter((_, at) => at % workers === own));
  const results = workers > 1 ? (await Promise.all(shares.map(checkInWorker))).flat() : check(changed);

  const clean = results.filter(([, causes]) => causes.length === 0);
  appendFileSync(PASSED, clean.map(([path]) => `${hashes.get(path)}\n`).join(''));
  if (clean.length === results.length) return;
  console.error('The React Compiler passes over the components and hooks around these lines:');
  for (const [, causes] of results) if (causes.length > 0) console.error(causes.join('\n'));
  process.exitCode = 1;
}

if (workerData?.toCompile) parentPort.postMessage(check(workerData.toCompile));
else if (require.main === module) void main();

module.exports = { findPassedOver };
