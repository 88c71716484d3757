const { spawnSync } = require('node:child_process');
const { existsSync } = require('node:fs');
const { delimiter, join } = require('node:path');

const findOnPath = (...names) => {
  for (const folder of (process.env.PATH ?? '').split(delimiter))
    for (const name of names) if (existsSync(join(folder, name))) return join(folder, name);
  return undefined;
};

/** Installs Debian packages. False where that is not possible. */
const install = (name, ...packages) => {
  if (!existsSync('/etc/debian_version') || process.getuid?.() !== 0) return false;
  console.log(`Installing ${name} …`);
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
  for (const args of [['update'], ['install', '-y', '--no-install-recommends', ...packages]]) {
    const done = spawnSync('apt-get', ['-q', ...args], { stdio: ['ignore', 'ignore', 'inherit'], env });
    if (done.status !== 0) {
      console.error(`apt-get ${args[0]} failed: ${name} could not be installed.`);
      return false;
    }
  }
  return true;
};

const findChromium = () =>
  process.env.CHROMIUM_PATH || findOnPath('chromium', 'chromium-browser', 'google-chrome');

/** The browser for the journeys, installed first where that is possible; undefined when there is none. */
exports.ensureChromium = () => {
  const found = findChromium() ?? (install('Chromium', 'chromium', 'fonts-liberation') && findChromium());
  if (found) return found;
  console.error('No Chromium on PATH. Install it, or name one in CHROMIUM_PATH, and try again.');
  return undefined;
};

/** The iPhone's engine, for the journeys in `e2e/webkit/`. Without it they are skipped. */
exports.ensureWebKit = () => {
  const has = () => Boolean(findOnPath('WebKitWebDriver') && findOnPath('Xvfb'));
  if (!has() && !(install('WebKit', 'webkit2gtk-driver', 'xvfb') && has()))
    console.log('No WebKit here: the journeys in it are skipped.');
};
