import { expect, test } from 'vitest';
import { category, comment, control, line, OLD_STAMP, template } from '../../../tests/support/sampleReport';
import { templateDataExtractor } from './templateDataExtractor';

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
