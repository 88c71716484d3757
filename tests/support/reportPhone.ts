/*
 * Gives a test file a phone and a service that hold the same report, with the means to change
 * either side, inject faults and look at the requests between them. `reportPhone` registers the
 * Vitest hooks and returns one shared object. The hooks fill in its `services` and `guid`, and its
 * methods read both at the moment of the call, so they work only once the hooks have run.
 * `completeOffline` and `takeReport` deal with a report of any guid, and the setup before each
 * test uses the latter too.
 */
import { afterAll, afterEach, beforeAll, beforeEach, onTestFinished, vi } from 'vitest';
import { recordCompanyOfLocalCopy } from '@/foundation/storage/companyOfLocalCopy';
import { getCompanyKey } from '@/foundation/storage/sessionGetters';
import { files } from '@/platform/files';
import { newUuid } from '@/platform/uuid';
import { exchangeToken } from '../../report_writer/api/token';
import { changeControl, changeLine } from '../../report_writer/document/change';
import { findLine, listOf, type Place } from '../../report_writer/document/find';
import type { MediaItem, Report } from '../../report_writer/document/types';
import { setWorkMode } from '../../report_writer/foundation/workMode';
import { rowOf } from '../../report_writer/media/rowOf';
import { queueUpload } from '../../report_writer/media/uploadQueue';
import { createDocument, editDocument, readDocument } from '../../report_writer/reports/documents';
import { queueCompletion } from '../../report_writer/reports/outboxes';
import { ClearAllLocalDb, stopReportSync } from '../../report_writer/sync';
import { loadReport } from '../../report_writer/sync/pull';
import { quiet } from './phone';
import { photo, SHINGLES, sampleReport } from './sampleReport';
import { signIn, startServices, type TestServices } from './services';

export const UPDATE = 'V3/update_inspection_templates_data';
export const PULL = 'V3/get_inspection_templates_data';
export const SET_UP = 'V3/setup_inspection_template';
export const UPLOAD = 'V1/upload_media_for_inspection_template';
export const COMPLETE = 'mark-qav-complete';

/**
 * Only builds the change; nothing happens until it is passed to something like `phone.edit`.
 */
export const rename = (at: Place, prompt: string) => changeLine(at, (line) => ({ ...line, prompt }));

/** Gives the phone a report that was written and marked complete offline. It is gone after the test. */
export async function completeOffline(guid: string): Promise<void> {
  // Registered before the report is made, so that the clean-up also runs when the creation fails.
  // It must be called inside a running test.
  onTestFinished(async () => void (await ClearAllLocalDb()));
  await createDocument(sampleReport({ guid }), [queueCompletion(guid, true)]);
}

/** Gives the service a report, and the phone the service's copy. */
export async function takeReport(services: TestServices, guid: string): Promise<void> {
  // The service has to hold the report first, since the phone then loads it by its guid.
  await services.actOnReports(UPDATE, sampleReport({ guid }));
  await loadReport(guid);
}

/**
 * A request as `asked` returns it: `path` is decoded and has no leading slash, so it can be
 * compared with constants such as `UPDATE`.
 */
interface Asked {
  path: string;
  body: Report & Record<string, unknown>;
}

/** Call it once in a test file. Each test starts in online mode, with a `sampleReport` on the phone and at the service. */
export function reportPhone() {
  // The hooks assign to this same object later. Keep the object and read `phone.guid` inside a
  // test; a copy taken at the top of the file would still be the initial value.
  const phone = {
    services: undefined as unknown as TestServices,
    guid: '',
    // Takes its parameter types from `editDocument`, less the guid, so the two signatures cannot
    // drift apart.
    edit: (...args: [Parameters<typeof editDocument>[1], Parameters<typeof editDocument>[2]?]) =>
      editDocument(phone.guid, ...args),
    here: async () => (await readDocument(phone.guid)) as Report,
    there: async () => (await phone.services.report(phone.guid)) as Report,
    nameHere: async (at: Place) => findLine(await phone.here(), at)?.prompt,
    nameThere: async (at: Place) => findLine(await phone.there(), at)?.prompt,

    /** A colleague renames a line. */
    async renameThere(at: Place, prompt: string) {
      // The stamp lies far after the `OLD_STAMP` of the sample's lines, so the renamed line bears
      // the later time.
      const change = changeLine(at, (line) => ({ ...line, prompt, updated_at: '2099-01-01 10:00:00' }));
      await phone.services.actOnReports(UPDATE, change(await phone.there()));
    },

    /** Puts a photo on a line, or another file in the place of one, and queues it. */
    async addPhoto(id: string, name = `${id}.jpg`): Promise<MediaItem> {
      // The file's content is its own name, so another file put in the place of a photo also
      // differs in content.
      const newUrl = `file://${files.documents}/${phone.guid}/${name}`;
      await files.writeText(newUrl, name);
      const item = photo(id, { name, newUrl, url: newUrl });
      // An item with the same id is dropped before the new one goes to the end: adding `a` twice
      // leaves one `a`. A missing control counts as having no media.
      const addition = changeControl(SHINGLES, { type: 'Media' }, (old) => ({
        data: [...listOf<MediaItem>(old?.data).filter((other) => other.id !== id), item],
      }));
      // The arguments are evaluated first, so `rowOf` sees the report as it was before the photo
      // was added. The upload is queued in the same call as the edit.
      await phone.edit(addition, [
        queueUpload(rowOf(await phone.here(), { type: 'details', at: SHINGLES }, item)),
      ]);
      return item;
    },

    fault: (path: string, fault: string, more: object = {}) =>
      phone.services.control('POST', '/faults', {
        match: { service: 'rw', path: `/${path}` },
        fault,
        ...more,
      }),
    // Refuses one request unless `times` says otherwise.
    refuse: (path: string, status: number, times = 1) =>
      phone.fault(path, 'status', { status, times, body: { success: false, message: 'Not now' } }),

    /** The requests since the last look. */
    async asked(path = ''): Promise<Asked[]> {
      const all = await phone.services.control<Asked[]>('GET', `/requests?service=rw&path=/${path}`);
      // Empties the whole list, whatever `path` was. Requests to other paths that are not in this
      // answer cannot be looked up afterwards.
      await phone.services.control('DELETE', '/requests');
      return all.map((request) => ({ ...request, path: decodeURIComponent(request.path.slice(1)) }));
    },

    /** The service carries out the next such request, but its answer waits for `release`. */
    holdAnswer(path: string) {
      const [arrived, released] = [Promise.withResolvers<void>(), Promise.withResolvers<void>()];
      // Kept before the spy is set; calling `globalThis.fetch` from inside the spy would call the
      // spy again.
      const passOn = globalThis.fetch;
      const spy = vi.spyOn(globalThis, 'fetch').mockImplementation(async (input, init) => {
        if (!String(input).includes(path)) return passOn(input, init);
        // Restored before the request goes on, so just the first match is held and a repeat of it
        // passes straight through.
        spy.mockRestore();
        const answer = await passOn(input, init);
        // Comes after the service's answer, so a test that awaits `arrived` knows that the request
        // has been dealt with. The caller then waits until `release` is called.
        arrived.resolve();
        await released.promise;
        return answer;
      });
      return { arrived: arrived.promise, release: released.resolve };
    },
  };

  beforeAll(async () => {
    phone.services = await startServices();
  });
  beforeEach(async () => {
    quiet();
    // `signIn` stores the company key that the next line reads, so these two cannot change places.
    await signIn();
    recordCompanyOfLocalCopy(await getCompanyKey());
    await ClearAllLocalDb();
    await exchangeToken('Main Office');
    setWorkMode(true);
    // The services live as long as the test file, so a new guid keeps each test apart from the
    // reports that earlier ones left there.
    phone.guid = newUuid();
    await takeReport(phone.services, phone.guid);
    // Discards the requests of this setup, so that the test's first look shows only what came
    // after it.
    await phone.asked();
  });
  afterEach(async () => {
    // The real clock returns first, so that stopping the sync does not depend on faked timers.
    vi.useRealTimers();
    await stopReportSync();
    // Faults are held by the shared services; one that was not used up would hit the next test.
    await phone.services.control('DELETE', '/faults');
  });
  afterAll(() => phone.services.close());
  return phone;
}
