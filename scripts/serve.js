// `npm run serve -- --port 8090`: the built web app and the local services from one process on one port.
const { existsSync, readdirSync, statSync } = require('node:fs');
const { join } = require('node:path');
const { installPackages, root, run, start, stop } = require('./setup.js');

/**
 * The latest modification time in milliseconds of a file, or of the files below a folder. A
 * folder's own time is not counted, and an empty one gives 0.
 */
const newest = (path) => {
  const found = statSync(path);
  if (!found.isDirectory()) return found.mtimeMs;
  return Math.max(0, ...readdirSync(path).map((name) => newest(join(path, name))));
};

const isOld = () => {
  const page = join(root, 'dist', 'index.html');
  if (!existsSync(page)) return true;
  const sources = [
    'src',
    'report_writer',
    'public',
    'assets',
    'index.ts',
    'app.config.ts',
    'package-lock.json',
  ];
  return Math.max(...sources.map((name) => newest(join(root, name)))) > statSync(page).mtimeMs;
};

// Packages come first, since the build runs on them. A failed build ends the process with its
// code, so no server starts on an older build.
void (async () => {
  installPackages();
  if (isOld()) {
    console.log('Building the web app …');
    const code = await run('build:web');
    if (code !== 0) process.exit(code);
  }
  const server = start('services', { args: ['--app', join(root, 'dist'), ...process.argv.slice(2)] });
  server.stdout.pipe(process.stdout);
  server.stderr.pipe(process.stderr);
  server.on('exit', (code) => process.exit(code ?? 1));
  // Outside Windows the server has a process group of its own, so Ctrl-C in the terminal does not
  // reach it. Stopping it triggers the exit handler above, which then ends this process.
  for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => stop(server));
})();
