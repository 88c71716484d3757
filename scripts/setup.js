// Runs on any Node from version 20. Everything after it runs on the project's own Node, through `npm run`.
const { spawn, spawnSync } = require('node:child_process');
const { createHash } = require('node:crypto');
const { existsSync, readFileSync, writeFileSync } = require('node:fs');
const { join } = require('node:path');

const root = join(__dirname, '..');
const npm = process.platform === 'win32' ? 'npm.cmd' : 'npm';
const shell = process.platform === 'win32';

/** Installs the packages when they are missing or older than the lockfile. */
exports.installPackages = () => {
  const wanted = createHash('sha256')
    .update(readFileSync(join(root, 'package-lock.json')))
    .digest('hex');
  const mark = join(root, 'node_modules', '.installed-lock');
  if (existsSync(mark) && readFileSync(mark, 'utf8') === wanted) return;
  console.log('Installing packages (about a minute) …');
  const done = spawnSync(npm, ['ci', '--loglevel=error'], { cwd: root, stdio: 'inherit', shell });
  if (done.status !== 0) {
    console.error('The packages could not be installed. Is the npm registry reachable?');
    process.exit(1);
  }
  writeFileSync(mark, wanted);
};

/** One `npm run` step; `watch` sees its output, which is shown as well unless `quiet`. Resolves with its exit code. */
exports.run = (script, { args = [], env = {}, watch, quiet = false } = {}) =>
  new Promise((resolve) => {
    const child = exports.start(script, { args, env });
    for (const stream of ['stdout', 'stderr'])
      child[stream].on('data', (chunk) => {
        if (!quiet) process[stream].write(chunk);
        watch?.(String(chunk));
      });
    child.on('exit', (code) => resolve(code ?? 1));
  });

/** Starts an `npm run` step that keeps running, such as a server. */
exports.start = (script, { args = [], env = {} } = {}) =>
  spawn(npm, ['run', '--silent', script, ...(args.length ? ['--', ...args] : [])], {
    cwd: root,
    env: { ...process.env, ...env },
    stdio: ['ignore', 'pipe', 'pipe'],
    // A process group of its own, so that `stop` also ends the processes that it has started.
    detached: process.platform !== 'win32',
    shell,
  });

/** Ends a process of `start` with all that it started. */
exports.stop = (child) => {
  if (child.exitCode !== null || child.pid === undefined) return;
  try {
    if (process.platform === 'win32') spawnSync('taskkill', ['/pid', String(child.pid), '/t', '/f']);
    else process.kill(-child.pid, 'SIGTERM');
  } catch {
    // It has ended in the meantime.
  }
};

/** Resolves when the address answers; rejects when the process behind it has ended. */
exports.answering = async (url, child, minutes = 3) => {
  const end = Date.now() + minutes * 60_000;
  while (Date.now() < end) {
    if (child.exitCode !== null) throw new Error(`what should answer at ${url} has ended`);
    try {
      if ((await fetch(url, { signal: AbortSignal.timeout(60_000) })).ok) return;
    } catch {
      // Not yet.
    }
    await new Promise((resolve) => setTimeout(resolve, 200));
  }
  throw new Error(`${url} does not answer`);
};

exports.root = root;
