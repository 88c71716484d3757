/**
 * Finds a Chromium binary and, on a Debian system running as root, installs one through apt-get
 * when the search finds none. The search runs again after the install, so the caller gets a path
 * from the same lookup either way, or undefined.
 */
const { spawnSync } = require('node:child_process');
const { existsSync } = require('node:fs');
const { delimiter, join } = require('node:path');

const find = () => {
  // Taken as it stands, with no check that the file exists.
  if (process.env.CHROMIUM_PATH) return process.env.CHROMIUM_PATH;
  for (const folder of (process.env.PATH ?? '').split(delimiter))
    for (const name of ['chromium', 'chromium-browser', 'google-chrome'])
      if (existsSync(join(folder, name))) return join(folder, name);
  return undefined;
};

/** The browser for the journeys, installed first where that is possible; undefined when there is none. */
exports.ensureChromium = () => {
  const found = find();
  if (found) return found;
  if (!existsSync('/etc/debian_version') || process.getuid?.() !== 0) {
    console.error('No Chromium on PATH. Install it, or name one in CHROMIUM_PATH, and try again.');
    return undefined;
  }
  console.log('Installing Chromium …');
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
  for (const args of [
    ['update'],
    ['install', '-y', '--no-install-recommends', 'chromium', 'fonts-liberation'],
  ]) {
    const done = spawnSync('apt-get', ['-q', ...args], { stdio: ['ignore', 'ignore', 'inherit'], env });
    // The status is null when apt-get could not be started or a signal ended it, so that counts as
    // failure too.
    if (done.status !== 0) {
      console.error(`apt-get ${args[0]} failed: Chromium could not be installed.`);
      return undefined;
    }
  }
  return find();
};
