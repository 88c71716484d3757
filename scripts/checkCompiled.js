// Names the components and hooks that the React Compiler leaves as they are; the build does not say so. Also those
// that read the clock while rendering: they would go on showing the time of their first rendering. The hashes of
// files that passed are kept, for every clone on the machine, so only changed files are compiled again.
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

/** The compiler knows `Date.now()` as a read of the clock. This writes it in place of `dayjs()` and `new Date()`. */
const showClockReads = ({ types }) => {
  const rewrite = (path, name) => {
    if (path.node.arguments.length > 0 || !path.get('callee').isIdentifier({ name })) return;
    const clock = types.memberExpression(types.identifier('Date'), types.identifier('now'));
    path.replaceWith(types.inherits(types.callExpression(clock, []), path.node));
  };
  const visitor = {
    CallExpression: (path) => rewrite(path, 'dayjs'),
    NewExpression: (path) => rewrite(path, 'Date'),
  };
  // At once, since the compiler works when the program is entered.
  return { visitor: { Program: (program) => program.traverse(visitor) } };
};

/** The reasons why the compiler skips something in this file, one line each. */
function findPassedOver(path, code) {
  const { transformSync } = require('@babel/core');
  const causes = new Set();
  const logEvent = (_, { kind, detail, fnLoc }) => {
    if (kind !== 'CompileError' && kind !== 'PipelineError') return;
    const { start } = detail.primaryLocation?.() ?? detail.loc ?? fnLoc ?? {};
    const readsClock = detail.description?.includes('Date.now');
    const reason = readsClock ? 'Reads the clock while rendering; use `useNow`' : (detail.reason ?? detail);
    causes.add(`${path}:${start?.line ?? 1}  ${reason}`);
  };
  const environment = { validateNoImpureFunctionsInRender: true };
  const options = { noEmit: true, environment, logger: { logEvent } };
  try {
    transformSync(code, {
      filename: join(project, path),
      babelrc: false,
      configFile: false,
      code: false,
      parserOpts: { plugins: path.endsWith('x') ? ['typescript', 'jsx'] : ['typescript'] },
      plugins: [showClockReads, ['babel-plugin-react-compiler', options]],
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
  const checker = read('node_modules/babel-plugin-react-compiler/package.json') + readFileSync(__filename);
  const hashes = new Map();
  for (const path of globSync('{src,report_writer}/**/*.{ts,tsx}', { cwd: project })) {
    const code = read(path);
    const isCompiled = !/node_modules|\.(test|node)\.tsx?$/.test(path) && /\buse[A-Z]|\/>|<\//.test(code);
    if (isCompiled) hashes.set(path, createHash('sha256').update(checker).update(code).digest('base64'));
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
