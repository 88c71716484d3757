import { expect, it } from 'vitest';
import type { Record_ } from '../../contract.ts';
import { mergeReport } from './merge.ts';
import { emptyReport } from './setUp.ts';

const [early, stamp, late, now] = ['08', '09', '10', '11'].map((hour) => `2026-05-14 ${hour}:00:00`) as [
  string,
  string,
  string,
  string,
];
const inTemplate = (fields: Record_) => ({ inspectiontemplates: [{ template_guid: 't', ...fields }] });
const inCategory = (fields: Record_) => inTemplate({ categories: [{ uuid: 'c', ...fields }] });
const inLine = (fields: Record_) => inCategory({ lines: [{ uuid: 'l', ...fields }] });
const options = (values: Record_[]) => inLine({ line_input_controls: [{ uuid: 'd', values }] });

const line = {
  uuid: 'l',
  prompt: 'Flashing',
  updated_at: stamp,
  line_input_controls: [{ uuid: 'd', type: 'Description', updated_at: stamp, values: [{ uuid: 'lead' }] }],
};
const held: Record_ = {
  ...emptyReport('g', 7),
  status: 6,
  qav_report_published_on: stamp,
  cover_photo: { id: 'front', description: 'Front', updated_at: stamp },
  deletedInspectionTemplates: [{ template_guid: 'gone' }],
  ...inTemplate({
    ...{ template_id: 7001, name: 'Home', order: 1, location_data: ['Attic'], updated_at: stamp },
    categories: [{ uuid: 'c', prompt: 'Roof', order: 0, updated_at: stamp, lines: [line] }],
  }),
};

it.each<[string, Record_, Record_]>([
  [
    'an equal stamp wins, and absent fields stay',
    inLine({ is_completed: true, updated_at: stamp }),
    inLine({ is_completed: true, prompt: 'Flashing' }),
  ],
  [
    'an older owner still brings its newer child',
    inCategory({ prompt: 'Old', updated_at: early, lines: [{ uuid: 'l', prompt: 'New', updated_at: late }] }),
    inCategory({ prompt: 'Roof', updated_at: stamp, lines: [{ prompt: 'New' }] }),
  ],
  [
    'a change without a stamp gets one',
    inLine({ prompt: 'New' }),
    inLine({ prompt: 'New', updated_at: now }),
  ],
  ['options are joined', options([{ uuid: 'tin' }]), options([{ uuid: 'lead' }, { uuid: 'tin' }])],
  [
    'a name counts only as a rename',
    inTemplate({ name: 'Stale', template_id: 1, location_data: [], updated_at: late }),
    inTemplate({ name: 'Home', template_id: 7001, location_data: [] }),
  ],
  [
    'a rename by id alone',
    { inspectiontemplates: [{ template_id: '7001', name: 'House', isTemplateNameChanged: true }] },
    inTemplate({ name: 'House', updated_at: now }),
  ],
  [
    'a template built offline brings only its content',
    inTemplate({ location_data: [], categories: [{ uuid: 'c', prompt: 'New', updated_at: late }] }),
    inTemplate({ location_data: ['Attic'], updated_at: stamp, categories: [{ prompt: 'New' }] }),
  ],
  [
    'a new template gets its own id and place, a removed one stays away',
    { inspectiontemplates: [{ template_guid: 'new', template_id: 7001 }, { template_guid: 'gone' }] },
    { inspectiontemplates: [{ name: 'Home' }, { template_guid: 'new', template_id: 7003, order: 2 }] },
  ],
  [
    'categories are kept in their order',
    inTemplate({
      categories: [
        { uuid: 'c', order: 1, updated_at: late },
        { uuid: 'first', order: 0 },
      ],
    }),
    inTemplate({ categories: [{ uuid: 'first' }, { uuid: 'c' }] }),
  ],
  [
    "the service's fields, nulls and a lower status are ignored",
    { inspection_id: 1, status: 3, cover_photo: null, qav_report_published_on: null, unknown: 1 },
    { inspection_id: 7, status: 6, cover_photo: { id: 'front' }, qav_report_published_on: stamp, unknown: 1 },
  ],
])('%s', (_name, sent, expected) => {
  const merged = mergeReport(held, sent, now);
  expect(merged).toMatchObject(expected);
  expect(mergeReport(merged, structuredClone(sent), '2026-05-14 12:00:00')).toBe(merged);
});

it('replaces a photo whole, and only by one that is not older', () => {
  const cover = (updated_at: string) =>
    mergeReport(held, { cover_photo: { id: 'back', updated_at } }, now).cover_photo;
  expect(cover(late)).toEqual({ id: 'back', updated_at: late });
  expect(cover(early)).toBe(held.cover_photo);
});
