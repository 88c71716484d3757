import { expect, test } from 'vitest';
import {
  category,
  comment,
  control,
  line,
  OLD_STAMP,
  reportOf,
  template,
} from '../../../tests/support/sampleReport';
import type { PDFElementSpec } from '../types';
import { templateDataExtractor, withoutHiddenDetails } from './templateDataExtractor';

const NOW = '2026-01-01 10:00:00';
const photos = [{ id: 'p' }];
const option = { uuid: 'o', value: 'Slate', is_selected: true, updated_at: OLD_STAMP };
const plate = { modelNumber: 'M', serialNumber: 'S', image: photos[0] };
const ANSWERS = {
  Media: photos,
  Nameplate: plate,
  Temperature: { value: '70', type: '°F' },
  TextBox: 'North',
  Description: ['Slate'],
  CheckBox: ['Slate'],
  Rating: [{ Name: 'Good' }],
};
const cleared = {
  Temperature: { value: '', type: '' },
  TextBox: '',
  Description: [],
  CheckBox: [],
  Rating: [],
};

const controls = [
  control('Media', { uuid: 'first', data: photos }),
  ...Object.entries(ANSWERS).map(([type, data]) =>
    control(type, { data, values: type === 'Description' || type === 'CheckBox' ? [option] : [] }),
  ),
];
const leak = comment('Leak', {
  is_selected: 1,
  comment_input_controls: [control('Media', { data: photos }), control('Location', { data: ['Rear'] })],
});
const flags = { inspector_flagging_guids: ['f'] };
const standard = template('Home', [
  category('Roof', [line('Shingles', { ...flags, line_input_controls: controls, comments: [leak] })], {
    ...flags,
    introductory_text: 'Seen from the ladder',
    introductory_text_media: photos,
  }),
]);
const form = template('Form', [], {
  is_pdf_template: 1,
  pdf_data: ['Input', 'Signature/Any', 'MediaUploader'].map((type) => ({ merge_id: type, type })),
});

test.each([
  [true, true, ANSWERS, 'Input,MediaUploader'],
  [true, false, { ...ANSWERS, Media: [], Nameplate: { ...plate, image: null } }, 'Input'],
  [
    false,
    true,
    { ...cleared, Media: photos, Nameplate: { ...plate, modelNumber: '', serialNumber: '' } },
    'MediaUploader',
  ],
  [false, false, { ...cleared, Media: [], Nameplate: {} }, ''],
])('keep data %s, keep media %s', (persistData, persistMedia, answers, formValues) => {
  const switches = { persistData, persistMedia };
  const copy = templateDataExtractor(standard, switches, NOW);
  const roof = copy.categories![0]!;
  const shingles = roof.lines![0]!;
  const [first, ...others] = shingles.line_input_controls!;
  const keptPhotos = persistMedia ? photos : [];

  expect(Object.fromEntries(others.map(({ type, data }) => [type, data]))).toEqual(answers);
  expect(first?.data).toEqual(keptPhotos);
  expect(others.flatMap(({ values }) => values?.map(({ is_selected }) => is_selected))).toEqual([
    persistData,
    true,
  ]);
  expect(shingles.inspector_flagging_guids).toEqual(persistData && persistMedia ? ['f'] : []);
  expect(shingles.comments![0]).toMatchObject({
    is_selected: persistData ? 1 : false,
    comment_input_controls: [{ data: keptPhotos }, { data: persistData ? ['Rear'] : [] }],
  });
  expect(roof).toMatchObject({
    introductory_text: persistData ? 'Seen from the ladder' : '',
    introductory_text_media: keptPhotos,
    inspector_flagging_guids: persistData ? ['f'] : [],
  });
  expect(JSON.stringify(copy)).not.toContain(OLD_STAMP);
  expect(String(templateDataExtractor(form, switches, NOW).pdf_data?.map(({ type }) => type))).toBe(
    formValues,
  );
});

test.each([true, false])(
  'the fields of a narrative comment, and what was marked complete (keep data %s)',
  (persistData) => {
    const built = (value: string) =>
      `<p>Built in [textbox id:y;value:${value};label:Year;class:n], [dropdown d]</p>`;
    const dropdown = (selected_value: string | null) => [
      { dropdown_uuid: 'd', selected_value, dropdowns_values: ['leaking', 'dry'] },
    ];
    const fields = (value: string, selected: string | null) => ({
      comment: built(value),
      comment_text: built(value),
      comment_dropdowns: dropdown(selected),
      summary_comment_text: built(value),
      summary_comment_dropdowns: dropdown(selected),
    });
    const heater = line('Heater', {
      is_completed: true,
      comments: [comment('Tank', fields('1987', 'leaking'))],
    });
    const story = template('Story', [category('Water', [heater], { is_completed: true })]);
    const copy = templateDataExtractor(story, { persistData, persistMedia: false }, NOW);
    expect(copy.categories).toMatchObject([
      {
        is_completed: persistData,
        lines: [
          {
            is_completed: persistData,
            comments: [persistData ? fields('1987', 'leaking') : fields('', null)],
          },
        ],
      },
    ]);
  },
);

test('a date goes with the signature beside it', () => {
  const part = (uuid: string, ...elements: PDFElementSpec[]) => ({ ...category(uuid), elements });
  const field = (merge_id: string, type = 'Input/Date'): PDFElementSpec => ({ type, merge_id });
  const group: PDFElementSpec = { type: 'Layout/Group', elements: [field('client', 'Signature/Any')] };
  const signed = template('Form', [], {
    is_pdf_template: 1,
    pdf_categories: [
      part('Visit', field('visited')),
      part('End', group, field('signed'), field('by', 'Input/Text')),
    ],
    pdf_data: [
      field('visited'),
      field('signed'),
      field('by', 'Input/Text'),
      field('client', 'Signature/Any'),
    ].map(({ merge_id = '', type }) => ({ merge_id, type: String(type), value: 'x' })),
  });
  const copy = templateDataExtractor(signed, { persistData: true, persistMedia: true }, NOW);
  expect(copy.pdf_data?.map(({ merge_id }) => merge_id)).toEqual(['visited', 'by']);
});

test('an import brings no answers of "Inspection Details" that the report would hide', () => {
  const house = (guid: string) => {
    const weather = line('Weather', { line_input_controls: [control('TextBox', { data: 'Rain' })] });
    const roof = line('Age', { line_input_controls: [control('TextBox', { data: 'Rain' })] });
    const details = { is_inspection_details: 1, prompt: 'Inspection Details' };
    return template(guid, [category('D', [weather], details), category('Roof', [roof])]);
  };
  const answersAfter = (...before: string[]) =>
    withoutHiddenDetails([house('A'), house('B')], reportOf(before.map(house)), NOW).map(({ categories }) =>
      categories?.map(({ lines }) => lines?.[0]?.line_input_controls?.[0]?.data),
    );
  expect(answersAfter()).toEqual([
    ['Rain', 'Rain'],
    ['', 'Rain'],
  ]);
  // The set-up's blank copy has the guid of the import that replaces it.
  expect(answersAfter('A')).toEqual(answersAfter());
  expect(answersAfter('Home')[0]).toEqual(['', 'Rain']);
});
