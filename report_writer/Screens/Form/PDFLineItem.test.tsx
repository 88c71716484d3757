import { act, fireEvent, screen } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { testDevice } from '@/platform/device/index.node';
import { showReportScreens } from '../../../tests/support/reportScreen';
import { GUID, sampleReport } from '../../../tests/support/sampleReport';
import { type Change, changePdfCategory, changeTemplate, inTurn } from '../../document/change';
import { findPdfCategory, findPdfValue } from '../../document/find';
import { setPDFArray } from '../../document/forms/values';
import type { PDFElementSpec, Report } from '../../document/types';
import { editDocument, peekDocument } from '../../reports/documents';
import { PDFLineItem } from './PDFLineItem';

const drawn = vi.hoisted(() => vi.fn());
vi.mock('../../Components/inputs/CheckBox', async (original) => {
  const { CheckBox } = await original<typeof import('../../Components/inputs/CheckBox')>();
  return {
    CheckBox(props: Parameters<typeof CheckBox>[0]) {
      drawn(props.name ?? props['aria-label']);
      return <CheckBox {...props} />;
    },
  };
});
vi.setConfig({ testTimeout: 60_000 });

const at = { template: 'Form', category: 'General' };
const element = (type: string, label: string, more?: Partial<PDFElementSpec>): PDFElementSpec => ({
  uuid: label,
  merge_id: label,
  type,
  label,
  ...more,
});
const note = element('Input/Text', 'Note');
const year = element('Input/Year', 'Year');
const area = element('Input/Number', 'Area');
const box = element('Layout/ExpandingCheckBox', 'Seen', { value: true, elements: [note] });

const show = (elements: PDFElementSpec[], ...changes: Change[]) =>
  showReportScreens(
    { PDFLineItem, CategoryList: () => null },
    {
      params: { at },
      report: inTurn(
        changePdfCategory(at, (category) => ({ ...category, elements })),
        ...changes,
      )(sampleReport()),
    },
  );
const now = () => peekDocument(GUID) as Report;
const entry = (id: string) => findPdfValue(now(), 'Form', id);
const field = (name: string) => screen.getByRole<HTMLInputElement>('textbox', { name });
const tick = (name: string) => fireEvent.click(screen.getByRole('checkbox', { name }));
function type(name: string, value: string) {
  fireEvent.focus(field(name));
  fireEvent.change(field(name), { target: { value } });
}
const arrives = (change: Change) => act(() => editDocument(GUID, change));

type Shown = Awaited<ReturnType<typeof show>>;

test.each<[string, (shown: Shown) => unknown]>([
  ['the screen is covered', ({ navigation }) => navigation.navigate('CategoryList')],
  ['the screen is closed', ({ unmount }) => unmount()],
  ['the app goes to the background', () => testDevice.setActive(false)],
  ['a colleague closes the box', () => editDocument(GUID, setPDFArray('Form', box, false))],
])('a typed text is saved without a blur when %s; an unfinished year is not', async (_, leave) => {
  const shown = await show([box, year], setPDFArray('Form', year, '1998'));
  const stored = entry('Year');
  type('Note', 'Mud tubes');
  type('Year', '19');
  await act(async () => leave(shown));
  expect(entry('Note')?.value).toBe('Mud tubes');
  expect(entry('Year')).toBe(stored);
});

test('a text that a box closes over is kept, and is not printed', async () => {
  await show([box]);
  type('Note', 'Mud tubes');
  tick('Seen');
  expect(entry('Note')).toMatchObject({ value: 'Mud tubes', show_in_pdf: 0 });
});

test('a newer value stays unless something was typed, and never replaces what is being typed', async () => {
  await show([note, area], setPDFArray('Form', area, '7'));
  fireEvent.focus(field('Note'));
  await arrives(setPDFArray('Form', note, 'Theirs'));
  fireEvent.blur(field('Note'));
  expect([field('Note').value, entry('Note')?.value]).toEqual(['Theirs', 'Theirs']);

  type('Note', 'Mine');
  await arrives(setPDFArray('Form', note, 'Newer'));
  fireEvent.blur(field('Note'));
  expect(entry('Note')?.value).toBe('Mine');

  type('Area', '-');
  type('Area', '-,');
  expect(field('Area').value).toBe('-');
  fireEvent.blur(field('Area'));
  expect([field('Area').value, entry('Area')?.value]).toEqual(['7', '7']);
});

test('a tick draws one cell and is written into the values only', async () => {
  const cell = (row: number, more: object) => [
    { type: 1, row, col: 0, title: `R${row}` },
    { type: 4, row, col: 1, merge_id: `R${row}`, input_type: 'CheckBox', ...more },
  ];
  const cells = [...cell(2, { value: '0' }), ...cell(3, { val: 1 })];
  const elements = [
    element('Layout/Table', 'table_v1', { elements: cells }),
    element('CheckBox', 'Other'),
    box,
  ];
  await show(elements);
  drawn.mockClear();
  tick('R2');
  expect(drawn.mock.calls).toEqual([['R2']]);
  expect(entry('R2')).toMatchObject({ type: 'CheckBox', value: true });
  expect(findPdfCategory(now(), at)?.elements).toEqual(elements);

  tick('R3');
  await act(async () => {});
  tick('R3');
  expect(entry('R3')?.value).toBe(false);
  expect(screen.getByRole('checkbox', { name: 'R3' }).getAttribute('aria-checked')).toBe('true');
});

test('an unknown kind shows its children, HTML runs nothing, and a removed form says that it is empty', async () => {
  const value = '<script>alert(1)</script><img src="x" onerror="alert(1)"><b>Limits</b>';
  await show([
    element('Layout/Novel', 'Novel', { elements: [element('InformationText/Html', 'Html', { value })] }),
    { ...year, is_deleted: 1 },
  ]);
  screen.getByText('Limits');
  expect(document.querySelector('script, img, input:not([role=switch])')).toBeNull();
  await arrives(changeTemplate(at, (form) => ({ ...form, is_deleted: 1 })));
  screen.getByText('No element found.');
});
