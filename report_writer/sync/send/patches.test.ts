/*
 * Applies a long series of edits to a report and sends each as the patches that `patchOf` builds
 * from the pieces of `stampEdit`. A twin report on the service gets the same end state in one
 * whole upload, and a colleague's copy merges what the service holds after each step. All three
 * must end with the same content. The services and the sign-in are shared by the tests, so each
 * seed works on guids of its own.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import {
  comment,
  DECK,
  GUTTERS,
  line,
  photo,
  SHINGLES,
  sampleReport,
  WEATHER,
} from '../../../tests/support/sampleReport';
import { signIn, startServices, type TestServices } from '../../../tests/support/services';
import { APICall } from '../../api/apiCall';
import { exchangeToken } from '../../api/token';
import {
  type Change,
  changeCategory,
  changeComment,
  changeControl,
  changeLine,
  changePdfCategory,
  changePdfValue,
  changeTemplate,
} from '../../document/change';
import { listOf } from '../../document/find';
import { MergeInspectionTemplateData } from '../../document/merge';
import { stampEdit } from '../../document/stampEdit';
import { addSeconds, stampNow } from '../../document/stamps';
import type { Report } from '../../document/types';
import { patchOf } from './patches';

let services: TestServices;
beforeAll(async () => {
  services = await startServices({ scenario: 'empty' });
  await signIn();
  await exchangeToken('Main Office');
});
afterAll(() => services.close());

const appended = (list: unknown, node: object) => [...listOf<never>(list), node as never];
/**
 * The change replaces one top-level list by a longer copy; the report passed in stays as it was.
 */
const toReport =
  (list: keyof Report, node: object): Change =>
  (report) => ({ ...report, [list]: appended(report[list], node) });

/** One or more for every kind of piece. */
const EDITS: ((text: string) => Change)[] = [
  (prompt) => changeLine(GUTTERS, (old) => ({ ...old, prompt, is_completed: !old.is_completed })),
  (prompt) =>
    changeCategory(SHINGLES, (old) => ({
      ...old,
      lines: appended(old.lines, line(prompt, { order: old.lines?.length })),
    })),
  (uuid) =>
    changeLine(SHINGLES, (old) => ({
      ...old,
      comments: appended(old.comments, comment(uuid, { order: 1 + (old.comments?.length ?? 0) })),
    })),
  (title) => changeComment({ ...DECK, comment: 'Rot' }, (old) => ({ ...old, title })),
  (id) => changeControl(SHINGLES, { type: 'Media' }, (old) => ({ data: appended(old?.data, photo(id)) })),
  (value) =>
    changeControl(WEATHER, { type: 'CheckBox' }, (old) => ({
      data: [value],
      values: appended(old?.values, { uuid: value, value }),
    })),
  (guid) =>
    changePdfCategory({ template: 'Form', category: 'General' }, (old) => ({
      ...old,
      inspector_flagging_guids: [guid],
    })),
  (value) => changePdfValue('Form', 'owner', () => ({ merge_id: 'owner', value })),
  (value) =>
    changeTemplate(SHINGLES, (old) => ({ ...old, location_data: [{ value, col: '1', order: '0' }] })),
  (guid) => toReport('inspectorFlagList', { guid, name: guid }),
  (id) => toReport('attachments', photo(id)),
  (id) => toReport('report_media_library_files', photo(id)),
  (id) => (report) => ({ ...report, cover_photo: photo(id) }),
];

/**
 * `APICall` gives false when a call fails, so a refused patch stops the test here and not later as
 * an unexplained difference in content.
 */
const send = async (body: object | undefined) =>
  expect(await APICall({ url: 'V3/update_inspection_templates_data', body })).not.toBe(false);
const held = async (guid: string) =>
  (await APICall<Report>({ url: 'V3/get_inspection_templates_data', body: { guid } })) as Report;
/** Without what the service gives each report for itself. */
const content = ({
  guid,
  completed_line_input_controls,
  incomplete_line_input_controls,
  ...report
}: Report) =>
  JSON.parse(
    JSON.stringify(report, (key, value) => (/^(inspection|template)_id$/.test(key) ? undefined : value)),
  );

it.each([1, 2, 3])(
  'patches leave the service and a colleague as one whole upload does (seed %i)',
  async (seed) => {
    // The first report gets patches only after its start; the second is left untouched until the
    // final whole upload.
    const [guid, twin] = [`patched-${seed}`, `whole-${seed}`];
    await send(sampleReport({ guid }));
    await send(sampleReport({ guid: twin }));
    let report = await held(guid);
    let colleagues = report;
    const kinds = new Set<string>();
    for (let step = 0, random = seed; step < 60; step++) {
      // A seeded generator makes a failing run repeatable: seed 1 gives 48271 first. The product
      // stays below 2^53, so the arithmetic is exact.
      random = (random * 48271) % 2147483647;
      // Steps 0 to 12 take the 13 edits in turn, so each runs at least once; from step 13 on the
      // random number picks one. The step number in the text keeps the values of different steps
      // apart.
      const change = EDITS[step < EDITS.length ? step : random % EDITS.length]?.(`edit ${step}`) as Change;
      // Steps can run within the same second. Adding the step number gives later edits later
      // stamps, so step 5 is stamped five seconds ahead of the clock.
      const edit = stampEdit(report, change(report), addSeconds(stampNow(), step));
      report = edit.report;
      for (const piece of edit.pieces) {
        kinds.add(piece.kind);
        // The patch is built from the report after the edit, since a piece only names a place and
        // holds no content.
        await send(patchOf(report, piece));
      }
      // Merging after each step, not just once at the end, also tests the merge on a copy that is
      // already partly up to date.
      colleagues = MergeInspectionTemplateData(colleagues, await held(guid));
    }
    // `BODIES` in `patches.ts` has nine kinds. These eight are the ones with a body, so "rest"
    // must not have come up and no other kind may go untested.
    expect(kinds.size).toBe(8);
    // The twin gets all sixty edits at once, under its own guid.
    await send({ ...report, guid: twin });
    // Compares patches with the whole upload on the service; the next line compares the
    // colleague's merged copy with the editor's own report.
    expect(content(await held(guid))).toEqual(content(await held(twin)));
    expect(content(colleagues)).toEqual(content(report));
  },
);

// The counts 1 and 4 cover the lines of the whole report, although the patch holds a single
// category.
it("sends one category with the report's counts, and no patch for the rest or for what is gone", () => {
  const report = changeLine(GUTTERS, (old) => ({ ...old, is_completed: true }))(sampleReport());
  expect(patchOf(report, { kind: 'category', template: 'Home', category: 'Attic' })).toMatchObject({
    inspectiontemplates: [{ template_guid: 'Home', name: 'Home', categories: [{ uuid: 'Attic' }] }],
    completed_line_input_controls: 1,
    incomplete_line_input_controls: 4,
  });
  const form = patchOf(report, { kind: 'formCategory', template: 'Form', category: 'General' });
  expect(form?.inspectiontemplates?.[0]?.pdf_categories?.[0]).not.toHaveProperty('elements');
  expect(patchOf(report, { kind: 'rest' })).toBeUndefined();
  expect(patchOf(report, { kind: 'locations', template: 'Gone' })).toBeUndefined();
});
