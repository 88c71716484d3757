/*
 * Runs imports against a simulated phone and service, and compares the report as each of them
 * holds it afterwards. The cases cover an import online, offline, after a refusal and after an
 * answer that got lost, along with photos still waiting on the device and set-ups that queue up.
 * Most follow one path: take a finished report's template under a new guid, import it, poll until
 * the sync reports true, then read the result.
 */
import { expect, test } from 'vitest';
import { newUuid } from '@/platform/uuid';
import { reportPhone, SET_UP, UPDATE } from '../../../tests/support/reportPhone';
import { photo, SHINGLES } from '../../../tests/support/sampleReport';
import { isInspectionDetails } from '../../document/categories/listing';
import { live } from '../../document/find';
import { answerControl, valueCovert } from '../../document/lines/detailAnswers';
import { mediaOf } from '../../document/media/items';
import type { MediaTarget } from '../../document/media/targets';
import type { Report } from '../../document/types';
import { setWorkMode } from '../../foundation/workMode';
import { GetAllTemplates } from '../../library/masterTemplates';
import { readDocument } from '../../reports/documents';
import { readSetUps } from '../../reports/outboxes';
import { DownloadTemplates } from '../../sync/downloads';
import { loadReport } from '../../sync/pull';
import { mediaSync } from '../../sync/send/drain';
import { SyncSelectedOrder } from '../../sync/send/sender';
import { SubmitTemplateChanges } from '../ManageTemplates/SubmitTemplateChanges';
import { saveTemplatesToRW, withOwnIdentity } from './saveTemplatesToRW';

const phone = reportPhone();
const SOURCE = { guid: '00001018-874e-4001-8000-5eed00000000' };
const KEEP_DATA = { persistData: true, persistMedia: false };

/** The answered "Residential" of a finished order. */
async function earlier() {
  const source = (await phone.services.report(SOURCE.guid)) as Report;
  return withOwnIdentity(source.inspectiontemplates[0]!);
}

/**
 * Counts the selected values of a template. Comparing two counts shows whether answers survived
 * without comparing ids, which differ between copies.
 */
const ticks = ({ categories }: Report['inspectiontemplates'][0]) =>
  live(categories)
    .flatMap(({ lines }) => live(lines))
    .flatMap(({ line_input_controls }) => live(line_input_controls))
    .flatMap(({ values }) => live(values))
    .filter(({ is_selected }) => is_selected).length;

/** The "Inspection Details" say whom the other inspector met, and in which weather. */
const detailAnswers = ({ categories }: Report['inspectiontemplates'][0]) =>
  live(categories)
    .filter(isInspectionDetails)
    .flatMap(({ lines }) => live(lines).map((line) => valueCovert(answerControl(line)?.data)));

test('an import keeps an unsent cover, takes this report’s ids, and its ticks outlive the blank copy', async () => {
  const copy = await earlier();
  // The refused update is what leaves the cover unsent, so the import meets a report with a local
  // change.
  await phone.refuse(UPDATE, 500);
  await phone.edit((report) => ({ ...report, cover_photo: photo('cover') }));
  await saveTemplatesToRW(phone.guid, SOURCE, [copy], KEEP_DATA);
  await expect.poll(() => SyncSelectedOrder(phone.guid)).toBe(true);
  await loadReport(phone.guid);

  const [here, there] = [await phone.here(), await phone.there()];
  expect(here.cover_photo?.id).toBe('cover');
  expect(here.inspectiontemplates.map(({ name }) => name)).toEqual(['Home', 'Story', 'Form', 'Residential']);
  // The ids must be those of the service: withOwnIdentity had put the new guid into template_id,
  // and the set-up answer has to replace it.
  expect(here.inspectiontemplates[3]).toMatchObject({
    inspection_id: there.inspection_id,
    template_id: there.inspectiontemplates[3]?.template_id,
  });
  // Without this check the next comparison would also pass with zero ticks on both sides.
  expect(ticks(copy)).toBeGreaterThan(0);
  expect(ticks(here.inspectiontemplates[3]!)).toBe(ticks(copy));
  // The source must have such answers to begin with, or their absence from the imported copy would
  // prove nothing.
  expect(detailAnswers(copy).join('')).not.toBe('');
  expect(detailAnswers(there.inspectiontemplates[3]!).join('')).toBe('');
});

test('an import spares a colleague’s copy of the same master; after a lost answer it sets up nothing twice', async () => {
  const copy = await earlier();
  // Her copy uses the master's guid as its template_guid, which is the clash that withOwnIdentity
  // avoids. It goes straight to the service, so the phone has not seen it yet.
  const hers = { ...copy, template_guid: copy.master_template_guid!, template_id: 77 };
  await phone.services.actOnReports(UPDATE, { guid: phone.guid, inspectiontemplates: [hers] });
  const importBlank = () =>
    saveTemplatesToRW(phone.guid, SOURCE, [copy], { ...KEEP_DATA, persistData: false });
  await phone.fault(SET_UP, 'lost-answer');
  await expect(importBlank()).rejects.toThrow();
  // The same copy object goes in again, so its guid matches the set-up that the service carried
  // out before its answer was lost.
  await importBlank();
  await expect.poll(() => SyncSelectedOrder(phone.guid)).toBe(true);
  await loadReport(phone.guid);

  for (const { inspectiontemplates } of [await phone.here(), await phone.there()]) {
    const copies = inspectiontemplates.filter(({ name }) => name === 'Residential');
    // One is hers and one is the import; a third would mean that the second try had set the
    // template up again.
    expect(copies).toHaveLength(2);
    // The import went in without its data, so had it landed on her copy, her ticks would be gone.
    expect(ticks(copies.find(({ template_guid }) => template_guid === hers.template_guid)!)).toBe(
      ticks(copy),
    );
  }
});

test('an import that the service refuses saves nothing; offline it starts the report and waits', async () => {
  const guid = newUuid();
  const copy = await earlier();
  await phone.refuse(SET_UP, 422);
  await expect(saveTemplatesToRW(guid, SOURCE, [copy], KEEP_DATA)).rejects.toThrow('Not now');
  // The post comes before any write to the device, so its rejection leaves no report behind under
  // the new guid.
  expect(await readDocument(guid)).toBeUndefined();

  // The same call now succeeds, because offline the set-up goes into the queue instead of to the
  // service.
  setWorkMode(false);
  await saveTemplatesToRW(guid, SOURCE, [copy], KEEP_DATA);
  expect(await readSetUps(guid)).toHaveLength(1);
  expect(await SyncSelectedOrder(guid)).toBe(true);
  expect(((await phone.services.report(guid)) as Report).inspectiontemplates.map(ticks)).toEqual([
    ticks(copy),
  ]);
});

test.each([true, false])(
  'photos that wait on this device are uploaded for the import, too (online: %s)',
  async (isOnline) => {
    setWorkMode(false);
    await phone.addPhoto('waiting');
    const source = await phone.here();
    // The service sets up only templates that the company has.
    const { master_template_guid } = await earlier();
    // The master guid has to come after the spread, since withOwnIdentity sets that field itself.
    const home = { ...withOwnIdentity(source.inspectiontemplates[0]!), master_template_guid };
    const guid = newUuid();
    // Only the import runs in the mode under test. The photo was added offline, so it is still
    // waiting in both cases.
    setWorkMode(isOnline);
    await saveTemplatesToRW(guid, source, [home], { persistData: true, persistMedia: true });
    setWorkMode(true);
    await expect.poll(() => SyncSelectedOrder(guid)).toBe(true);
    await mediaSync('live');

    // The photo is looked up under the copy's new template guid; the rest of its position is the
    // same as in the source.
    const target: MediaTarget = { type: 'details', at: { ...SHINGLES, template: home.template_guid } };
    const [item] = mediaOf((await phone.services.report(guid)) as Report, target);
    expect(item).toMatchObject({ name: 'waiting.jpg', online: 'online' });
  },
);

test('a template added online while the service fails waits beside one that was added offline', async () => {
  await DownloadTemplates();
  const [first, second] = (await GetAllTemplates()).map(({ uuid }) => uuid);
  setWorkMode(false);
  await SubmitTemplateChanges(phone.guid, [first!]);
  setWorkMode(true);
  await phone.refuse(SET_UP, 503, 99);
  await SubmitTemplateChanges(phone.guid, [second!]);
  expect(await SyncSelectedOrder(phone.guid)).toBe(false);

  const [row] = await readSetUps(phone.guid);
  // Both guids stand in one queued row, the offline one first, so the later set-up joined the
  // waiting one and did not replace it.
  expect(row?.setupInspection).toMatch(new RegExp(`${first}.*${second}`));
});
