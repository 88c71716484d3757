/** `node dev_server/src/main.ts`: the local services on a port, until Ctrl-C. */
import { parseArgs } from 'node:util';
import { listen } from './http.ts';
import { scenarios } from './seed/index.ts';
import { createServices } from './server.ts';

const { values } = parseArgs({
  options: {
    port: { type: 'string', default: '4010' },
    host: { type: 'string', default: '127.0.0.1' },
    data: { type: 'string' },
    scenario: { type: 'string', default: 'standard' },
    app: { type: 'string' },
    base: { type: 'string' },
  },
});

const scenario = scenarios.find((name) => name === values.scenario);
if (!scenario) {
  console.error(`--scenario is one of ${scenarios.join(', ')}`);
  process.exit(2);
}
const { data, app, host } = values;
const base = values.base?.replace(/\/+$/, '');
const services = createServices({ data, app, base, scenario });
const { port } = await listen(services, Number(values.port), host);
console.log(
  `ready ${base ?? `http://${/^(0\.0\.0\.0|127\.0\.0\.1|::1?)$/.test(host) ? 'localhost' : host}:${port}`}`,
);
