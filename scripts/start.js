// `npm start`: the local services with seeded data and the web app, until Ctrl-C.
const { networkInterfaces } = require('node:os');
const { answering, installPackages, start, stop } = require('./setup.js');

/**
 * The value is the word after the flag: `--port 8090` gives '8090', as a string. Without the flag
 * the default applies.
 */
const argument = (name, otherwise) => {
  const at = process.argv.indexOf(`--${name}`);
  return at < 0 ? otherwise : process.argv[at + 1];
};
const forPhone = process.argv.includes('--phone');
const appPort = argument('port', '8081');
const servicesPort = argument('services-port', '4010');
const lan = Object.values(networkInterfaces())
  .flat()
  .find((address) => address?.family === 'IPv4' && !address.internal)?.address;
/**
 * Falls back to localhost when the machine has no external IPv4 address, even with `--phone`.
 */
const host = forPhone && lan ? lan : 'localhost';
const services = `http://${host}:${servicesPort}`;
const app = `http://localhost:${appPort}`;

const children = [];
let ending = false;
/**
 * Only the first call counts. The flag is set before the children are stopped, so that their exits
 * are not reported as unexpected. Setting the exit code instead of exiting lets this process run
 * until the children have gone.
 */
const end = (code) => {
  if (ending) return;
  ending = true;
  children.forEach(stop);
  process.exitCode = code;
};
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) process.on(signal, () => end(0));

/** Starts a process and keeps the last lines of its output, to show them when it ends unexpectedly. */
const launch = (name, script, args, env) => {
  const child = start(script, { args, env });
  let last = '';
  for (const stream of [child.stdout, child.stderr])
    stream.on('data', (chunk) => {
      // Keeps the last 4000 characters, enough to show what led up to an unexpected end without
      // growing for as long as the process runs.
      last = (last + chunk).slice(-4000);
      if (/error|warn/i.test(String(chunk))) process.stderr.write(chunk);
    });
  // When one process ends by itself, the other is stopped too and the exit code is 1.
  child.on('exit', () => {
    if (!ending) console.error(`\n${name} ended:\n${last}`);
    end(ending ? 0 : 1);
  });
  children.push(child);
  return child;
};

(async () => {
  installPackages();
  console.log('Starting …');
  const office = launch('The local services', 'services', [
    '--port',
    servicesPort,
    ...(forPhone ? ['--host', '0.0.0.0', '--base', services] : []),
  ]);
  // The web app gets the services' address through its environment, so with `--phone` it holds the
  // network address, which a phone can reach, and not localhost.
  const web = launch('The web app', 'metro', [forPhone ? '--lan' : '--localhost', '--port', appPort], {
    EXPO_PUBLIC_SERVICES: services,
  });
  // Waits for both at once. If either process ends before it answers, this rejects and the handler
  // at the bottom stops the other.
  await Promise.all([answering(`${services}/ping`, office), answering(app, web)]);
  // The first bundle takes some seconds: better here than on a white page.
  const page = await (await fetch(app)).text();
  // The address comes from an HTML attribute, where `&` is written as `&amp;`, so it is decoded
  // before use. A page without such a script skips the wait.
  const bundle = /<script src="([^"]+)"/.exec(page)?.[1];
  if (bundle) await answering(new URL(bundle.replaceAll('&amp;', '&'), app), web);
  console.log(`
  QAV               ${app}
  What it talks to  ${services}/dev

  Sign in as        owner@example.com    everything, two companies
                    anna@example.com     an inspector
                    office@example.com   office staff
                    solo@example.com     a company without data
  Password          password
${forPhone ? `\n  On a phone in the same network, open the app's development build and connect to ${host}:${appPort}\n` : ''}
  Ctrl-C ends everything.
`);
})().catch((error) => {
  // A rejection after Ctrl-C is only a result of the stopped children, so it is not printed.
  if (!ending) console.error(error.message);
  end(1);
});
