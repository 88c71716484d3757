/*
 * Plays a phone and a colleague who edit the same report through the service, and checks what a
 * pull merges, what it leaves alone and from which time the next one asks. `here` reads the
 * phone's report and `there` the service's. Answers are held, refused or lost to put edits and
 * pulls in a chosen order. Reading `asked` also starts the request list afresh, so a bare call to
 * it discards what came before.
 */
import { expect, it, vi } from 'vitest';
import { newUuid } from '@/platform/uuid';
import { PULL, rename, reportPhone, UPDATE } from '../../tests/support/reportPhone';
import { GUTTERS, INSULATION, photo, SHINGLES } from '../../tests/support/sampleReport';
import { reportOnDisk } from '../../tests/support/storedReport';
import { type Change, changeControl, changePdfCategory, changeTemplate } from '../document/change';
import { findControl, findPdfCategory, findTemplate } from '../document/find';
import { AddDescription, chooseOption } from '../document/lines/options';
import { stampEdit } from '../document/stampEdit';
import type { Report } from '../document/types';
import { setWorkMode } from '../foundation/workMode';
import { startLiveSync } from './liveSync';
import { endOpening, loadReport, pullReport } from './pull';
import { readPullTime, writePullTime } from './reportTimes';
import { SyncSelectedOrder } from './send/sender';

const phone = reportPhone();
const LONG_AGO = '2020-05-01 10:00:05';
const FORM = { template: 'Form', category: 'General' };
const DESCRIPTION = { type: 'Description' };

// Each row gives an edit, the part of the report it touches, and whether the first pull still
// takes in the colleague's rename of another template. Where it does not, that rename has to wait
// for the second pull.
it.each<[string, Change, (report: Report) => unknown, boolean]>([
  [
    'a new option',
    changeControl(SHINGLES, DESCRIPTION, (old) => ({
      values: [...(old?.values ?? []), { uuid: 'Tin', value: 'Tin' }],
    })),
    (report) => findControl(report, SHINGLES, DESCRIPTION)?.values,
    true,
  ],
  [
    "a form's colour marks",
    changePdfCategory(FORM, (old) => ({ ...old, inspector_flagging_guids: ['red'] })),
    (report) => findPdfCategory(report, FORM),
    true,
  ],
  [
    'locations',
    changeTemplate(SHINGLES, (old) => ({
      ...old,
      location_data: [{ value: 'North', col: '1', order: '0' }],
    })),
    (report) => findTemplate(report, SHINGLES)?.location_data,
    false,
  ],
  ['the status', (report) => ({ ...report, status: 6 }), (report) => report.status, false],
])(
  'keeps %s, saved and even confirmed while a pull is on its way, and asks again',
  async (_, change, read, showsColleague) => {
    await writePullTime(phone.guid, LONG_AGO);
    await phone.renameThere(INSULATION, 'Wool');
    const pull = phone.holdAnswer(PULL);
    const pulled = pullReport(phone.guid);
    // From here the request is at the service and its answer held back, so the edit below is newer
    // than what the pull will bring.
    await pull.arrived;
    await phone.edit(change);
    const edited = read(await phone.here());
    // Once sent, the edit no longer counts as waiting, yet the older answer must still not undo
    // it.
    await SyncSelectedOrder(phone.guid);
    pull.release();
    await pulled;
    expect(read(await phone.here())).toEqual(edited);
    expect(await phone.nameHere(INSULATION)).toBe(showsColleague ? 'Wool' : 'Insulation');
    // The time stays put even when the rename was taken, so the next pull asks for the same span
    // again and loses nothing.
    expect(await readPullTime(phone.guid)).toBe(LONG_AGO);

    await pullReport(phone.guid);
    expect([await phone.nameHere(INSULATION), read(await phone.here())]).toEqual(['Wool', edited]);
    expect(await readPullTime(phone.guid)).not.toBe(LONG_AGO);
  },
);

it('asks for the changes since the last taken pull, however many have failed since', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2020-05-01T10:00:05Z') });
  await pullReport(phone.guid);
  vi.useRealTimers();
  await phone.asked();
  await phone.refuse(PULL, 200);
  await phone.refuse(PULL, 500);
  await phone.fault(PULL, 'lost-answer');
  // Each prepared failure is used up by one pull, in turn; the fourth pull gets a normal answer.
  for (const result of ['failed', 'failed', 'failed', 'merged'])
    expect(await pullReport(phone.guid)).toBe(result);
  // The only pull taken began at 10:00:05, and the time asked from lies ten seconds before it. A
  // failure that moved the time would show as a different path.
  expect((await phone.asked(PULL)).map(({ path }) => path)).toEqual(
    Array(4).fill(`${PULL}/2020-05-01 09:59:55`),
  );
});

it('sends the list of options once more when a colleague has ticked another one, and then rests', async () => {
  const tick = (text: string) => AddDescription(SHINGLES, DESCRIPTION, [chooseOption(text, true)]);
  setWorkMode(false);
  await phone.edit(tick('Asphalt'));
  const theirs = await phone.there();
  // Stamped far in the future, the colleague's tick is newer than the phone's, so the phone's list
  // loses when it is first sent.
  await phone.services.actOnReports(
    UPDATE,
    stampEdit(theirs, tick('Slate')(theirs), '2099-01-01 10:00:00').report,
  );
  setWorkMode(true);
  await SyncSelectedOrder(phone.guid);
  const published = async () => findControl(await phone.there(), SHINGLES, DESCRIPTION)?.data;
  expect(await published()).toEqual(['Slate']);

  // The merge adds the phone's own tick to the colleague's list, which makes a new edit for the
  // next send.
  await pullReport(phone.guid);
  await SyncSelectedOrder(phone.guid);
  expect(await published()).toEqual(['Slate', 'Asphalt']);
  await phone.asked();
  await pullReport(phone.guid);
  await SyncSelectedOrder(phone.guid);
  // A second round must find nothing to send, or two phones could go on answering each other.
  expect(await phone.asked(UPDATE)).toEqual([]);
  expect(findControl(await phone.here(), SHINGLES, DESCRIPTION)?.data).toEqual(['Slate', 'Asphalt']);
});

it("takes a colleague's cover without sending anything back, and stores nothing when nothing changed", async () => {
  await phone.services.actOnReports(UPDATE, { guid: phone.guid, cover_photo: photo('front') });
  await pullReport(phone.guid);
  expect(await reportOnDisk(phone.guid)).toMatchObject({
    isEdited: false,
    report: { cover_photo: { id: 'front' } },
  });
  const before = await phone.here();
  await pullReport(phone.guid, { opening: { hasWhole: false } });
  // `toBe` compares identity: a pull without news leaves the very same object in place.
  expect(await phone.here()).toBe(before);
});

it('says "none" only when the service does, and asks for the whole of a report that the phone lacks', async () => {
  const guid = newUuid();
  expect(await loadReport(guid)).toBe('none');
  // Three answers that must not pass for "none": a 404 that is not the service's own, a refusal,
  // and a success that carries another order's report.
  await phone.fault(PULL, 'status', { status: 404, body: { message: 'A proxy' } });
  await phone.refuse(PULL, 200);
  await phone.fault(PULL, 'status', { status: 200, body: { success: true, data: await phone.there() } });
  for (let failure = 0; failure < 3; failure++) expect(await loadReport(guid)).toBe('failed');

  // A pull time without a report on the phone must be ignored; asking from 2099 would bring none
  // of the three templates.
  await writePullTime(guid, '2099-01-01 10:00:00');
  await phone.services.actOnReports(UPDATE, { ...(await phone.there()), guid });
  await pullReport(guid);
  expect((await reportOnDisk(guid)).report.inspectiontemplates).toHaveLength(3);
});

it('runs one cycle at a time while the inspector is online and active: it sends, then pulls', async () => {
  // Only the interval is faked, so the requests themselves still run in real time.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  const paths = async () => (await phone.asked('V3')).map(({ path }) => path.replace(/\/\d.*/, '/since'));
  const tick = async () => {
    // Ten seconds is the default period; `wake` then waits for the cycle that the timer started.
    vi.advanceTimersByTime(10_000);
    await live.wake();
  };
  setWorkMode(false);
  endOpening(phone.guid);
  await phone.renameThere(GUTTERS, 'Drains');
  await phone.edit(rename(SHINGLES, 'Tiles'));
  await phone.asked();
  let isActive = true;
  const live = startLiveSync(phone.guid, { isActive: () => isActive });
  await tick();
  expect(await paths()).toEqual([]);

  setWorkMode(true);
  // A failed send ends the cycle before its pull, so only the update is seen.
  await phone.refuse(UPDATE, 500);
  await tick();
  expect(await paths()).toEqual([UPDATE]);

  const pull = phone.holdAnswer(PULL);
  vi.advanceTimersByTime(10_000);
  await pull.arrived;
  // Three more periods pass while the pull is held; each tick finds a cycle running and starts
  // none.
  vi.advanceTimersByTime(30_000);
  pull.release();
  await live.wake();
  expect([await paths(), await phone.nameHere(GUTTERS)]).toEqual([[UPDATE, PULL], 'Drains']);

  isActive = false;
  await tick();
  expect(await paths()).toEqual([]);
  isActive = true;
  // The tick skipped while idle was noted, so this starts a cycle without waiting for the timer.
  // With nothing left to send, it only pulls.
  await live.wake();
  expect(await paths()).toEqual([`${PULL}/since`]);

  live.stop();
  await tick();
  expect(await paths()).toEqual([]);
});
