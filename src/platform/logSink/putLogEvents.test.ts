import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { startServices, type TestServices } from '../../../tests/support/services';
import { putLogEvents } from './putLogEvents';

const URL_OF_LOGS = 'http://localhost/logs';
const options = {
  group: 'qav-mobile-app',
  stream: 'general',
  region: 'us-west-2',
  accessKeyId: 'local',
  secretAccessKey: 'local-log-secret',
  periodMs: 10_000,
};
const event = (text: string, ageMs = 0) => ({ message: JSON.stringify(text), timestamp: Date.now() - ageMs });

let services: TestServices;
let warn: ReturnType<typeof vi.spyOn>;
beforeEach(async () => {
  services = await startServices();
  warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
});
afterEach(() => services.close());

const arrived = async () => (await fetch('/dev')).text();
const requests = async () => (await services.requests()).filter((line) => line === 'POST /logs').length;

it('sends signed lines in requests of a size and order that the service takes', async () => {
  const long = 'ü'.repeat(40_000);
  const lines = Array.from({ length: 20 }, (_, index) => event(`${long}${index}`, index));
  await putLogEvents(URL_OF_LOGS, options, [event('Größe “5”', 0), event('earlier', 5), ...lines]);
  expect(warn).not.toHaveBeenCalled();
  expect(await arrived()).toContain('Größe “5”');
  expect(await requests()).toBe(3);
});

it.each([
  [{ secretAccessKey: 'wrong-secret' }, 0, '400 InvalidSignatureException'],
  [{ stream: 'unknown' }, 0, '400 ResourceNotFoundException'],
  [{}, 15 * 24 * 3_600_000, '200 {"rejected":1}'],
])('tells on the console of lines that are refused, and no secret: %j', async (change, ageMs, reason) => {
  await putLogEvents(URL_OF_LOGS, { ...options, ...change }, [event('line', ageMs)]);
  expect(warn.mock.calls).toEqual([[`The log service has refused lines: ${reason}`]]);
});
