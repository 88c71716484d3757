/*
 * Tests the sender against a simulated service, from an edit on the phone to what the service then
 * holds. The cases fix when a report goes as a patch and when whole, that set-ups go before the
 * report and completions after it, and which rows survive a failure. Most of them spoil or hold an
 * answer, call `SyncSelectedOrder`, and then compare the requests made with the state on disk.
 */
import { describe, expect, it, vi } from 'vitest';
import { newUuid } from '@/platform/uuid';
import { COMPLETE, rename, reportPhone, SET_UP, UPDATE } from '../../../tests/support/reportPhone';
import { GUTTERS, INSULATION, SHINGLES } from '../../../tests/support/sampleReport';
import { reportOnDisk } from '../../../tests/support/storedReport';
import { runStatements } from '../../database/db';
import { newReport } from '../../document/newReport';
import type { MasterTemplate } from '../../document/types';
import { setWorkMode } from '../../foundation/workMode';
import { GetAllTemplates, readMasterTemplate } from '../../library/masterTemplates';
import { createDocument } from '../../reports/documents';
import { forgetDocuments } from '../../reports/heldReports';
import { queueCompletion, queueSetUp, readSetUps } from '../../reports/outboxes';
import { storeFirstCopy } from '../../reports/serviceCopy';
import { countUnsentReports } from '..';
import { DownloadTemplates } from '../downloads';
import { pullReport } from '../pull';
import { postSetUp } from './postSetUp';
import { SyncSelectedOrder } from './sender';

/**
 * One phone serves all cases. `phone.asked()` gives the requests since it was last read, so each
 * `sent()` below covers only the steps after the previous one.
 */
const phone = reportPhone();
const isEdited = async () => (await reportOnDisk(phone.guid)).isEdited;
/** A patch goes to the address with a time. */
const sent = async () =>
  (await phone.asked()).map(({ path }) =>
    path === UPDATE ? 'whole' : path.startsWith(UPDATE) ? 'patch' : path,
  );

describe('the report', () => {
  it('goes by itself in online mode, as the one category that changed', async () => {
    await phone.edit(rename(SHINGLES, 'Tiles'));
    // Nothing calls `SyncSelectedOrder` here: storing the edit has to start the run, so the test
    // can only wait for the result.
    await vi.waitFor(async () => expect(await isEdited()).toBe(false));
    // `toMatchObject` also compares the length of arrays, so this allows one request with one
    // template and one category.
    expect(await phone.asked()).toMatchObject([
      { body: { inspectiontemplates: [{ categories: [{ uuid: 'Roof' }] }] } },
    ]);
    expect(await phone.nameThere(SHINGLES)).toBe('Tiles');
  });

  it('stays edited when the inspector edits during its upload, and that edit goes next', async () => {
    // Holding the answer keeps the first upload open while the second edit is made.
    const first = phone.holdAnswer(UPDATE);
    await phone.edit(rename(SHINGLES, 'Tiles'));
    await first.arrived;
    await phone.edit(rename(INSULATION, 'Wool'));
    // Set before the first answer is released; otherwise the next upload could be answered before
    // the test looks at the state in between.
    const second = phone.holdAnswer(UPDATE);
    first.release();
    await second.arrived;
    // The first answer confirms only the revision that was sent, so the report must still count as
    // edited.
    expect(await isEdited()).toBe(true);
    second.release();
    expect(await SyncSelectedOrder(phone.guid)).toBe(true);
    expect([await sent(), await isEdited(), await phone.nameThere(INSULATION)]).toEqual([
      ['patch', 'patch'],
      false,
      'Wool',
    ]);
  });

  it.each<[string, () => unknown]>([
    ['status 200 without success', () => phone.refuse(UPDATE, 200)],
    ['a lost answer', () => phone.fault(UPDATE, 'lost-answer')],
  ])('goes whole after %s, and no patch goes before it', async (_, spoil) => {
    await spoil();
    // Not awaited: the sync asked for next has to flush this edit itself before it reads what is
    // unsent.
    void phone.edit(rename(SHINGLES, 'Tiles'));
    expect(await SyncSelectedOrder(phone.guid)).toBe(false);
    // The failed send has made the report due as a whole. An online edit then starts no run of its
    // own, which is why the report is still edited below.
    await phone.edit(rename(GUTTERS, 'Drains'));
    expect(await isEdited()).toBe(true);
    expect(await SyncSelectedOrder(phone.guid)).toBe(true);
    expect([await sent(), await isEdited()]).toEqual([['patch', 'whole'], false]);
  });

  it('goes whole with the next edit, and not before, when the service has lost it', async () => {
    const report = await phone.here();
    // Under a new guid the report exists on this phone only, stored as if it had once come from
    // the service.
    phone.guid = newUuid();
    await storeFirstCopy(phone.guid, { ...report, guid: phone.guid });
    // The pull finds no report. The sync still gives true, because without an edit there is
    // nothing unsent.
    expect([await pullReport(phone.guid), await SyncSelectedOrder(phone.guid)]).toEqual(['none', true]);
    expect(await phone.asked(UPDATE)).toEqual([]);
    // The first edit goes whole, and its delivery ends the missing state; the second can then go
    // as a patch.
    for (const name of ['Tiles', 'Slate']) {
      await phone.edit(rename(SHINGLES, name));
      await SyncSelectedOrder(phone.guid);
    }
    // Insulation was not edited, so the service can know its name only from the whole report.
    expect([await sent(), await phone.nameThere(INSULATION)]).toEqual([['whole', 'patch'], 'Insulation']);
  });

  it('waits in offline mode, and goes whole with its line counts after a restart', async () => {
    setWorkMode(false);
    await phone.edit(rename(SHINGLES, 'Tiles'));
    // Drops the documents held in memory, so the sync has to work from what is on disk.
    await forgetDocuments();
    expect(await sent()).toEqual([]);
    // An explicit sync sends in offline mode too; only the runs that an edit starts are held back
    // there.
    expect(await SyncSelectedOrder(phone.guid)).toBe(true);
    expect(await phone.asked()).toMatchObject([
      { path: UPDATE, body: { incomplete_line_input_controls: 5 } },
    ]);
  });
});

describe('a set-up', () => {
  // The guid also serves as order id, and each template named in `guids` is made from the same
  // master.
  const requestOf = (guid: string, master: string, ...guids: string[]) => ({
    guid,
    order_id: guid,
    inspection_from: 'QAV',
    templates: guids.map((template_guid) => ({ template_guid, master_template_guid: master })),
  });
  const rowOf = (setupInspection: ReturnType<typeof requestOf>) =>
    queueSetUp({
      setupInspection,
      updateInspection: {
        company_id: '',
        user_id: '',
        role_id: '',
        inspection_id: setupInspection.guid,
        order_templates: [],
      },
    });
  async function someMaster() {
    await DownloadTemplates();
    const [row] = await GetAllTemplates();
    return (await readMasterTemplate({ uuid: row?.uuid })) as MasterTemplate;
  }
  /** Two templates of one name. */
  async function setUpOffline(masterGuid?: string) {
    const master = await someMaster();
    // Offline from here on, so that creating the report starts no request before the test asks for
    // one.
    setWorkMode(false);
    phone.guid = newUuid();
    const report = newReport(phone.guid, [
      { ...master, guid: 'one' },
      { ...master, guid: 'two' },
    ]);
    await createDocument(report, [rowOf(requestOf(phone.guid, masterGuid ?? master.guid, 'one', 'two'))]);
    // Reads away the requests made so far, so that later expectations begin with an empty list.
    await phone.asked();
    return master;
  }

  it('holds the report back while it has no answer, then gives each template its id and keeps newer edits', async () => {
    await setUpOffline();
    await phone.fault(SET_UP, 'lost-answer');
    expect(await SyncSelectedOrder(phone.guid)).toBe(false);
    // No "whole" follows: without an answer the set-up may have been done, and the report has to
    // wait for the template ids.
    expect(await sent()).toEqual(['update_inspection_data', SET_UP]);

    const setUp = phone.holdAnswer(SET_UP);
    const isSent = SyncSelectedOrder(phone.guid);
    await setUp.arrived;
    // Falls between the set-up's request and its answer, so storing the ids must not undo this
    // status.
    await phone.edit((report) => ({ ...report, status: 6 }));
    setUp.release();
    expect(await isSent).toBe(true);
    const [here, there] = [await phone.here(), await phone.there()];
    const ids = there.inspectiontemplates.map(({ template_id }) => template_id);
    // Both templates have the same name, so matching them by name would give one id twice. Two
    // distinct ids among two templates show that each got its own.
    expect([new Set(ids).size, ids.length, here.status, there.status]).toEqual([2, 2, 6, 6]);
    expect(here.inspectiontemplates.map(({ template_id }) => template_id)).toEqual(ids);
    expect(await countUnsentReports()).toBe(0);
  });

  it('that was replaced during its request is sent as well, before the report', async () => {
    const master = await setUpOffline();
    const setUp = phone.holdAnswer(SET_UP);
    const isSent = SyncSelectedOrder(phone.guid);
    await setUp.arrived;
    // The edit changes nothing in the report; it only brings a new row. The row differs from the
    // one already posted, so the sender's loop finds it and posts again.
    await phone.edit((report) => report, [rowOf(requestOf(phone.guid, master.guid, 'three'))]);
    setUp.release();
    await isSent;
    // Each set-up posts `update_inspection_data` first, and that request is left out of the
    // comparison.
    expect((await sent()).filter((path) => path !== 'update_inspection_data')).toEqual([
      SET_UP,
      SET_UP,
      'whole',
    ]);
  });

  it('never keeps the report from going: it stays after a failure, and goes after a refusal once the report is there', async () => {
    await setUpOffline('a removed master');
    await phone.refuse(UPDATE, 500);
    // The set-up is refused here too, but its row is dropped only after the report has been
    // delivered, which the 500 prevents.
    expect([await SyncSelectedOrder(phone.guid), (await readSetUps(phone.guid)).length]).toEqual([false, 1]);
    await phone.refuse(SET_UP, 503);
    // With a 503 the set-up counts as failed: the report goes whole all the same, the row stays,
    // and the result is false because not everything was sent.
    expect([await SyncSelectedOrder(phone.guid), (await readSetUps(phone.guid)).length]).toEqual([false, 1]);
    expect((await phone.there()).inspectiontemplates).toHaveLength(2);
    // A status of 200 without `success` is not a refusal either, so the row has to stay.
    await phone.fault(SET_UP, 'status', { status: 200, body: { message: 'login' } });
    expect([await SyncSelectedOrder(phone.guid), (await readSetUps(phone.guid)).length]).toEqual([false, 1]);
    // No fault is set this time. The service itself refuses the unknown master, the report is
    // delivered, and the row goes.
    expect([await SyncSelectedOrder(phone.guid), await readSetUps(phone.guid)]).toEqual([true, []]);
  });

  it('made online stores the answer, or says why it was refused', async () => {
    const master = await someMaster();
    phone.guid = newUuid();
    await expect(postSetUp(requestOf(phone.guid, 'removed', 'one'))).rejects.toThrow('no longer available');
    await phone.fault(SET_UP, 'no-answer');
    await expect(postSetUp(requestOf(phone.guid, master.guid, 'one'))).rejects.toThrow('did not answer');
    // Neither the refusal nor the missing answer may leave a report on the device.
    expect(await phone.here()).toBeUndefined();
    const report = await postSetUp(requestOf(phone.guid, master.guid, 'one'));
    // The stored report is the service's own answer, so there is nothing to send back.
    expect(await reportOnDisk(phone.guid)).toEqual({ report, isEdited: false });
  });
});

describe('a completion', () => {
  // Each call prepares the answer to one request, so a case with two completions calls it twice.
  const accept = (data: object = {}) =>
    phone.fault(COMPLETE, 'status', { status: 200, body: { success: true, data } });

  it('waits for its report, is repeated until it is confirmed, and is followed by the repair list', async () => {
    setWorkMode(false);
    await phone.edit((report) => ({ ...report, status: 6 }), [queueCompletion(phone.guid, false)]);
    await phone.refuse(UPDATE, 500);
    // The completion is not even asked for while its report has not been delivered.
    expect([await SyncSelectedOrder(phone.guid), await sent()]).toEqual([false, ['whole']]);

    await phone.refuse(COMPLETE, 200);
    // The report goes through now, but a completion answered without `success` keeps its row and
    // is sent again by the next sync.
    expect([await SyncSelectedOrder(phone.guid), await sent()]).toEqual([false, ['whole', COMPLETE]]);

    await accept({ red_sync_enable: true });
    // The repair list fails after the completion was confirmed. That must neither make the sync
    // fail nor bring the completion back.
    await phone.refuse('send-repair-request-list', 500);
    expect(await SyncSelectedOrder(phone.guid)).toBe(true);
    expect([await sent(), await countUnsentReports()]).toEqual([[COMPLETE, 'send-repair-request-list'], 0]);
  });

  it('asked for again during its request is not lost, and follows the edit made with it', async () => {
    setWorkMode(false);
    // Queued twice before any sync, yet the expected requests show only one completion for both.
    await runStatements([queueCompletion(phone.guid, true), queueCompletion(phone.guid, true)]);
    await accept();
    await accept();
    const completion = phone.holdAnswer(COMPLETE);
    const first = SyncSelectedOrder(phone.guid);
    await completion.arrived;
    // The running sync read its completions before this one was queued. Confirming the first must
    // not remove the second, which has to wait for the new edit.
    await phone.edit(rename(SHINGLES, 'Tiles'), [queueCompletion(phone.guid, true)]);
    completion.release();
    await first;
    expect([await SyncSelectedOrder(phone.guid), await sent()]).toEqual([
      true,
      [COMPLETE, 'whole', COMPLETE],
    ]);
  });
});
