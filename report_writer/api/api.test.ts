/*
 * Tests the request layer against a local test service, from the sealed token up to `APICall`.
 * Most cases either order a fault for one path and look at the result, the crash log and the
 * recorded request, or replace `fetch` or `transfer.sendForm` where headers, timing or silence
 * must be controlled. Every test starts signed in, with a fresh token exchange and an empty log.
 * The time limit cases share `started`, which fakes the timers before the request sets its own.
 */
import { existsSync, readdirSync } from 'node:fs';
import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { setData } from '@/foundation/storage/keyValueStorage';
import { COMPANY_KEY } from '@/foundation/storage/storageKeys';
import { files } from '@/platform/files';
import { keyValue } from '@/platform/keyValue';
import { crash } from '@/platform/telemetry';
import { transfer } from '@/platform/transfer';
import { signIn, startServices, type TestServices } from '../../tests/support/services';
import { rwStorage } from '../foundation/rwStorage';
import { setWorkMode } from '../foundation/workMode';
import { APICall, askService } from './apiCall';
import { Caller, CatchErrorHandler } from './caller';
import { rwApiSettings } from './settings';
import { exchangeToken, holdsOtherCompany } from './token';

const url = 'check-inspections-exist';
const body = { guids: [] };
let services: TestServices;
let logged: string[];

beforeAll(async () => {
  services = await startServices({ scenario: 'empty' });
});
// Stored keys of an earlier test go first, then the sign-in and the exchange run again. The log
// spy comes last, so `logged[0]` is the first line of the test itself and not of this preparation.
beforeEach(async () => {
  await keyValue.remove(['accessToken', 'rwQAVuserData']);
  await signIn();
  await exchangeToken('Main Office');
  await services.control('DELETE', '/faults');
  logged = [];
  vi.spyOn(crash, 'log').mockImplementation((line) => void logged.push(line));
});
afterEach(() => void vi.useRealTimers());
afterAll(() => services.close());

/**
 * `order` is spread last, so a caller can replace the default kind of fault, as the 'no-answer'
 * case does.
 */
const fault = (path: string, order: object) =>
  services.control('POST', '/faults', { match: { path: `/${path}` }, fault: 'status', ...order });
const lastRequest = async (path: string) =>
  (await services.control<{ headers: object; body: object }[]>('GET', `/requests?path=/${path}`)).at(-1);

// A status of 500 with `success: true` still gives its payload. Data of 0 is falsy, so `APICall`
// returns `success` in its place, which is true. A refusal gives false even when it carries data.
it.each([
  [200, { success: true, data: [1] }, [1]],
  [500, { success: true, data: 'x' }, 'x'],
  [200, { success: true, data: 0 }, true],
  [200, { success: false, data: [1] }, false],
])('APICall reads status %i with %j by `success` alone', async (status, answer, payload) => {
  await fault(url, { status, body: answer });
  expect(await APICall({ url, body })).toEqual(payload);
});

it('Caller goes by the status, and its error holds nothing of the request', async () => {
  await fault(url, { status: 200, body: { success: false } });
  expect(await Caller('POST', url, body)).toMatchObject({ status: 200, data: { success: false } });

  await fault(url, { status: 404, body: { success: false, message: 'None' } });
  const error = await Caller('POST', url, body).catch((reason) => reason);
  // The spread copies the error's own enumerable fields, and `toEqual` allows no others, so a
  // request body or header kept on the error would fail here. That is why `CatchErrorHandler` is
  // handed `body` separately.
  expect({ ...error }).toEqual({
    name: 'RequestError',
    status: 404,
    answer: { success: false, message: 'None' },
  });
  await CatchErrorHandler(url, error, body);
  expect(JSON.parse(logged[0] ?? '')).toMatchObject({ api_endpoint: url, input_param: '{"guids":[]}' });
});

it('rejects a page that is no JSON, and sends nothing without a base address', async () => {
  const fetched = vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response('<html>', { status: 404 }));
  await expect(APICall({ url, body })).rejects.toMatchObject({ status: 404, answer: undefined });
  vi.spyOn(rwApiSettings, 'getReportWriterBaseUrl').mockReturnValue('');
  await expect(APICall({ url, body })).rejects.toThrow('address');
  // One call in total shows that the second request was stopped before `fetch`.
  expect(fetched).toHaveBeenCalledOnce();
});

// The mock lets 7 seconds pass between request and answer. From the service's 10:00:30 those 7 and
// a further 10 seconds are taken off, which gives 10:00:13. Without a date header the device's own
// start time counts, 12:00:00 less ten minutes, so 11:50:00.
it.each([
  ["by the service's clock", 'Wed, 01 May 2024 10:00:30 GMT', '2024-05-01 10:00:13'],
  ['ten minutes early where that may not be read', undefined, '2024-05-01 11:50:00'],
])('tells from when on to ask for changes: %s', async (_, date, nextSince) => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2024-05-01T12:00:00Z') });
  vi.spyOn(globalThis, 'fetch').mockImplementation(async () => {
    vi.setSystemTime(new Date('2024-05-01T12:00:07Z'));
    return Response.json({ success: true }, { headers: date ? { date } : {} });
  });
  expect(await askService({ url, body })).toMatchObject({ nextSince });
  vi.useRealTimers();
});

it('names the company, the user and the work mode', async () => {
  await rwStorage.storeItem('USER_DATA_ID', 7);
  setWorkMode(false);
  // An empty array is truthy, so it comes back as the payload and not as true.
  expect(await APICall({ url, body })).toEqual([]);
  expect((await lastRequest(url))?.headers).toMatchObject({
    'api-key': 'harborview',
    'associate-company': 'QAV',
    'x-user-id': '7',
    mode: 'offline',
  });
});

describe('the token', () => {
  it('is sealed, and is not used for another company', async () => {
    const { Authorization } = await rwApiSettings.getTokens();
    expect(await keyValue.get('accessToken')).not.toContain(Authorization);

    // From here on the stored token belongs to a company other than the current one. `getTokens`
    // must then give nulls, although the token is still stored, as `holdsOtherCompany` confirms.
    setData(COMPANY_KEY, 'another');
    expect(await exchangeToken('Another Office')).toBe(false);
    expect(await rwApiSettings.getTokens()).toMatchObject({ Authorization: null, apikey: null });
    expect(await holdsOtherCompany()).toBe(true);
  });

  it('exchange shows no token in a crash report or in the list of requests', async () => {
    await fault('get-access-token', { status: 401, body: { success: false } });
    expect(await exchangeToken()).toBe(false);
    const shown = { company_key: 'harborview', company_name: 'Main Office', expiry_date: '' };
    // Parsed twice, because the log line is JSON and its `input_param` is a JSON string within it.
    // The exact match proves that the token fields are left out altogether, while the list of
    // requests keeps them as '(hidden)'.
    expect(JSON.parse(JSON.parse(logged[0] ?? '').input_param)).toEqual(shown);
    expect((await lastRequest('get-access-token'))?.body).toEqual({
      ...shown,
      parent_company_token: '(hidden)',
      qav_access_token: '(hidden)',
      qav_refresh_token: '(hidden)',
    });
    // A failed exchange leaves the earlier token in use, so an ordinary request still succeeds.
    expect(await APICall({ url, body })).toEqual([]);
  });
});

// The first upload succeeds and its link is logged; the second fails. Neither may leave a file
// behind. The third request gets no answer at all, so its report has a null `input_param` and the
// count of uploads stays at two.
it('uploads a refused long body as a file and keeps none; without an answer it makes none', async () => {
  const uploads = vi
    .spyOn(transfer, 'sendForm')
    .mockResolvedValueOnce({ status: 200, text: '{"success":true,"data":{"online_url":"https://log"}}' })
    .mockRejectedValue(new Error('No connection'));
  const long = { text: 'x'.repeat(1_000_000) };
  await fault(url, { status: 422, body: { success: false }, times: 2 });
  await APICall({ url, body: long });
  await APICall({ url, body: long });
  expect(logged).toContain('Error log file created and uploaded at: https://log');

  await fault(url, { fault: 'no-answer' });
  await expect(APICall({ url, body: long })).rejects.toThrow();
  expect(JSON.parse(logged.at(-1) ?? '')).toMatchObject({ api_endpoint: url, input_param: null });
  expect(uploads).toHaveBeenCalledTimes(2);
  // The folder may not exist, and `readdirSync` would throw then.
  expect(existsSync(files.documents) ? readdirSync(files.documents) : []).toEqual([]);
});

describe('the time limit is on silence', () => {
  /** Starts a request, and waits until it has left. */
  async function started(send: () => Promise<unknown>, hasLeft: () => boolean) {
    // Only these two timers are faked. `setImmediate` stays real, so the loop below can let the
    // request get under way; advancing the clock before it has left could miss its time limit.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    const state = { outcome: 'waiting' };
    const ended = send().then(
      () => Object.assign(state, { outcome: 'answered' }),
      () => Object.assign(state, { outcome: 'failed' }),
    );
    while (!hasLeft()) await new Promise(setImmediate);
    return { state, ended };
  }

  // Two million characters at 20,000 bytes a second take 100 seconds. Waiting at 114 and failed at
  // 116 means that about 15 seconds come on top of that.
  it('gives a body a second for each 20 KB', async () => {
    const fetched = vi.spyOn(globalThis, 'fetch').mockReturnValue(new Promise(() => {}));
    const send = () => Caller('POST', url, { text: 'x'.repeat(2_000_000) });
    const { state } = await started(send, () => fetched.mock.calls.length > 0);
    await vi.advanceTimersByTimeAsync(114_000);
    expect(state.outcome).toBe('waiting');
    await vi.advanceTimersByTimeAsync(2_000);
    expect(state.outcome).toBe('failed');
  });

  it('reads an answer for as long as pieces come, also a character cut in two', async () => {
    // The text has 12 characters but 13 bytes, as é takes two. Sent one by one, its halves arrive
    // in separate pieces, and decoding each piece alone would spoil the letter.
    const bytes = [...new TextEncoder().encode('{"data":"é"}')];
    const stream = new ReadableStream(
      {
        // One byte comes every 50 seconds, and one more pull closes the stream: 14 pulls, 700
        // seconds in all, within the 1,000 advanced below. With a high-water mark of 0 nothing is
        // made ahead, so the reader waits the full 50 seconds each time.
        async pull(pieces) {
          await new Promise((resolve) => setTimeout(resolve, 50_000));
          if (bytes.length > 0) pieces.enqueue(Uint8Array.from(bytes.splice(0, 1)));
          else pieces.close();
        },
      },
      { highWaterMark: 0 },
    );
    const fetched = vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response(stream));
    // The check sits inside `send`, so wrong data turns the outcome into 'failed' as well.
    const send = async () => expect((await Caller('POST', url, body)).data).toEqual({ data: 'é' });
    const { ended } = await started(send, () => fetched.mock.calls.length > 0);
    await vi.advanceTimersByTimeAsync(1_000_000);
    expect((await ended).outcome).toBe('answered');
  });

  it('ends an upload a minute after its last progress, but gives the service ten minutes to store it', async () => {
    const uploads = vi.spyOn(transfer, 'sendForm').mockReturnValue(new Promise(() => {}));
    const send = () => APICall({ url, form: [['file', { url: 'file:///a', name: 'a', type: 'image/jpg' }]] });
    const { state, ended } = await started(send, () => uploads.mock.calls.length > 0);
    // Five waits of 59 seconds add up to 295, far over a minute, but progress after each one
    // starts the limit again. The 61 silent seconds that follow are too long.
    for (let piece = 0; piece < 5; piece++) {
      await vi.advanceTimersByTimeAsync(59_000);
      uploads.mock.calls[0]?.[0].onProgress?.(piece, 5);
    }
    expect(state.outcome).toBe('waiting');
    expect(uploads.mock.calls[0]?.[0].signal?.aborted).toBe(false);
    await vi.advanceTimersByTimeAsync(61_000);
    expect((await ended).outcome).toBe('failed');

    const answer = Promise.withResolvers<{ status: number; text: string }>();
    uploads.mockReturnValue(answer.promise);
    const stored = await started(send, () => uploads.mock.calls.length > 1);
    // Progress of 5 out of 5 says that everything is sent, which starts the longer wait for the
    // service. 590 seconds stay just under its 600.
    uploads.mock.calls[1]?.[0].onProgress?.(5, 5);
    await vi.advanceTimersByTimeAsync(590_000);
    answer.resolve({ status: 200, text: '{"success":true}' });
    expect((await stored.ended).outcome).toBe('answered');
  });
});
