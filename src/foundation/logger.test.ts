import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { COMPANY_KEY, USER_ID } from '@/foundation/storage/storageKeys';
import { keyValue } from '@/platform/keyValue';
import { loggedLines } from '@/platform/logSink/index.node';
import { remoteSettings } from '@/platform/remoteSettings';
import { logError, logInfo } from './logger';

const printed = (kind: 'info' | 'error') =>
  vi.mocked(console[kind]).mock.calls.map(([line]) => line as string);

beforeEach(() => {
  vi.spyOn(console, 'info').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {});
});
afterEach(() => keyValue.clear());

it('names the company, the user and the time', async () => {
  await logInfo('Landing', 'screen name: ');
  await keyValue.set(COMPANY_KEY, 'acme');
  await keyValue.set(USER_ID, 'u-1');
  await logInfo('started');
  expect(printed('info')).toEqual([
    expect.stringMatching(
      /^##==> INFO: CK:undefined::userId:undefined::Date:\d{4}-\d\d-\d\d \d\d:\d\d:\d\d screen name: {2}- Landing$/,
    ),
    expect.stringMatching(/^##==> INFO: CK:acme::userId:u-1::Date:.{19} started$/),
  ]);
});

it('writes to the console when the store or the log service fails', async () => {
  vi.spyOn(keyValue, 'get').mockRejectedValue(new Error('disk'));
  await logError('failed');
  await logError('Error while getting clients inspection details 5', 'fetchClientById');
  await logError('failed too', 'fetchClientById');
  expect(printed('error')).toEqual([
    expect.stringMatching(/^##===> ERROR: CK:undefined::userId:undefined::.* failed$/),
    expect.stringMatching(/ fetchClientById - failed too$/),
  ]);
});

it('sends failures always and milestones only when told to', async () => {
  const before = loggedLines.length;
  const values: Record<string, string> = { LOGGER_ACCESS_KEY_ID: 'id', LOGGER_SECRET_ACCESS_KEY: 'key' };
  vi.spyOn(remoteSettings, 'text').mockImplementation((key) => values[key] ?? '');
  await logInfo('one');
  await logError('two');
  values.INFO_LOGGING = 'true';
  await logInfo('three');
  expect(loggedLines.slice(before)).toEqual([
    expect.stringMatching(/^##===> ERROR: .* two$/),
    expect.stringMatching(/^##==> INFO: .* three$/),
  ]);
});
