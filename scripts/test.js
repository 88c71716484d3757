// `npm test`: everything that tells whether the system works, on a machine that has nothing but Node and npm.
const { installPackages, run } = require('./setup.js');
const { ensureChromium, ensureWebKit } = require('./browsers.js');

const count = { passed: 0, failed: 0, skipped: 0 };

/** Runs a step. A failure counts as one failed test, unless the step's own tests have reported theirs. */
const step = async (name, script, env) => {
  console.log(`\n── ${name}`);
  let told = 0;
  let output = '';
  const code = await run(script, {
    env,
    watch: (text) => {
      output += text;
    },
  });
  for (const [, passed, failed, skipped] of output.matchAll(/^(\d+) passed, (\d+) failed, (\d+) skipped/gm)) {
    count.passed += Number(passed);
    count.failed += Number(failed);
    count.skipped += Number(skipped);
    told += Number(failed);
  }
  if (code !== 0 && told === 0) {
    count.failed += 1;
    console.error(`${name} failed`);
  }
  return code === 0;
};

void (async () => {
  installPackages();
  const browser = ensureChromium();
  ensureWebKit();
  await step('Types', 'typecheck');
  await step('Lint', 'lint');
  await step('Unit tests', 'unit');
  await step('Sync under random faults', 'faults');
  const built = (await step('Web build', 'build:web')) && (await step('Workbench', 'build:workbench'));
  if (!browser) {
    count.failed += 1;
    console.error('The browser journeys need Chromium.');
  } else if (built) await step('Browser journeys', 'journeys', { CHROMIUM_PATH: browser });
  if (await step('Phone bundles', 'build:phones'))
    await step('Phone journeys', 'phones', browser ? { CHROMIUM_PATH: browser } : {});
  console.log(`\n${count.passed} passed, ${count.failed} failed, ${count.skipped} skipped`);
  process.exitCode = count.failed === 0 && count.passed > 0 ? 0 : 1;
})();
