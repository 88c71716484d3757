/*
 * Drives the category screens through their real sheets and checks the resulting report document.
 * Most steps press a control by its accessible name, then read the document with `now`. Edits made
 * by `meanwhile` reach the document while a sheet is open, to show that a sheet does not overwrite
 * what changed under it. The cases cover redrawing, renaming, deleting, colour indicators, closing
 * by the backdrop and the switches of a line.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { currentNotices, notices } from '@/platform/notices';
import { showReportScreens } from '../../../tests/support/reportScreen';
import { GUID, GUTTERS, sampleReport } from '../../../tests/support/sampleReport';
import { useNodeActions } from '../../Components/actions/useNodeActions';
import { Touchable } from '../../Components/buttons/Touchable';
import { cardLooks } from '../../document/categories/cardLooks';
import { setFields, setSwitch } from '../../document/categories/changes';
import type { Change } from '../../document/change';
import { findCategory, findLine, findPdfCategory } from '../../document/find';
import { editDocument, peekDocument } from '../../reports/documents';
import { CategoryList } from './CategoryList';
import { EditCategory } from './EditCategory';
import { EditLines } from './EditLines';

// With `spy` the real function still runs and its calls are recorded, so the cards look as usual
// while their draws can be counted.
vi.mock('../../document/categories/cardLooks', { spy: true });

const ROOF = { template: 'Home', category: 'Roof' };
/**
 * Waits for the control to appear, so it can follow directly on a press that opens a sheet. A
 * string name must match in full: "Delete" does not find "Delete Roofing".
 */
const press = async (name: string, role = 'button') =>
  fireEvent.click(await screen.findByRole(role, { name }));
const type = (label: string, value: string) =>
  fireEvent.change(screen.getByLabelText(label), { target: { value } });
/**
 * Edits the document directly, past the screen, as a change from elsewhere would. The `act` lets
 * the components settle before the test goes on.
 */
const meanwhile = (change: Change) => act(() => editDocument(GUID, change));
/**
 * Sheets count as closed once no element is marked as modal.
 */
const closed = () => waitFor(() => expect(document.querySelector('[aria-modal]')).toBeNull());
/**
 * Reads the document afresh on each call; a value kept from an earlier call would not show later
 * edits.
 */
const now = () => peekDocument(GUID)!;

test('an edit draws only the card of its category again', async () => {
  await showReportScreens({ CategoryList });
  // Forgets the calls of the first drawing, so that only those caused by the edit are counted.
  vi.mocked(cardLooks).mockClear();
  await meanwhile(setSwitch(GUTTERS, 'is_completed', true));
  // One call, for Roof, means that the other cards kept their memoised result.
  expect(vi.mocked(cardLooks).mock.calls.map(([{ prompt }]) => prompt)).toEqual(['Roof']);
  // Roof has two lines, Shingles and Gutters, and completing Gutters brings it to 50.
  expect(screen.getByLabelText('Roof completion').getAttribute('aria-valuenow')).toBe('50');
});

test('a blank name is refused, and SAVE does not bring back a category that was deleted meanwhile', async () => {
  await showReportScreens({ CategoryList });
  await press('Options for Roof');
  await press('Edit category name');
  type('Category name', '  ');
  await press('SAVE');
  screen.getByText('Please fill the field');

  // Deletes the category while its name sheet is still open, so the following SAVE comes too late.
  await meanwhile(setFields(ROOF, { is_deleted: 1 }));
  type('Category name', 'Roofing');
  await press('SAVE');
  await closed();
  // SAVE closes the sheet but leaves the deletion in place.
  expect(findCategory(now(), ROOF)?.is_deleted).toBe(1);
});

test("a form's category takes indicators in the order of ticking, beside one that came meanwhile", async () => {
  const inspectorFlagList = ['Ann', 'Bo', 'Cy'].map((name) => ({ guid: name, name, color_code: '#000000' }));
  await showReportScreens({ CategoryList }, { report: sampleReport({ inspectorFlagList }) });
  const at = { template: 'Form', category: 'General' };
  await press('Options for General');
  await press('Assign color');
  // Cy is ticked before Ann, against the order of the list, so the result can tell the two orders
  // apart.
  await press('Cy', 'checkbox');
  await press('Ann', 'checkbox');
  // Bo arrives after the ticks but before DONE, so the sheet never showed him as ticked.
  await meanwhile(setFields(at, { inspector_flagging_guids: ['Bo'] }));
  await press('DONE');
  // Bo was in the document first and stays; the ticks follow as made, Cy then Ann. Saving the
  // sheet's own list would have lost Bo.
  expect(findPdfCategory(now(), at)?.inspector_flagging_guids).toEqual(['Bo', 'Cy', 'Ann']);
});

test('a press beside a sheet saves its ticks, and asks before a typed text is lost', async () => {
  const inspectorFlagList = [{ guid: 'Ann', name: 'Ann', color_code: '#000000' }];
  await showReportScreens({ CategoryList }, { report: sampleReport({ inspectorFlagList }) });
  const pressBeside = async () => fireEvent.click(await screen.findByTestId('backdrop'));
  await press('Options for Roof');
  await press('Assign color');
  await press('Ann', 'checkbox');
  // No DONE here: the press on the backdrop is what saves the tick.
  await pressBeside();
  await closed();
  expect(findCategory(now(), ROOF)?.inspector_flagging_guids).toEqual(['Ann']);

  const rename = async () => {
    await press('Options for Roof');
    await press('Edit category name');
  };
  // First round with the name untouched: there is nothing to lose, so the sheet closes without an
  // alert.
  await rename();
  await pressBeside();
  await closed();
  expect(currentNotices().alert).toBeNull();
  await rename();
  type('Category name', 'Roofing');
  await pressBeside();
  // Second round with a changed name: the warning comes up, and the sheet behind it still holds
  // the typed text.
  expect(currentNotices().alert?.title).toBe('Warning');
  expect(screen.getByLabelText<HTMLInputElement>('Category name').value).toBe('Roofing');
});

/**
 * A bare host for the node actions, which opens the menu of the Gutters line without a whole
 * screen around it.
 */
function LineItem() {
  const { openMenu, sheets } = useNodeActions();
  return (
    <>
      <Touchable aria-label="Menu" onPress={() => openMenu(GUTTERS)} />
      {sheets}
    </>
  );
}

test("a line's switches do not move against its category's", async () => {
  const toast = vi.spyOn(notices, 'toast');
  // setFields returns a change, a function from report to report, so it can be applied to the
  // sample before anything is shown.
  const report = setFields(ROOF, { is_completed: true, is_printable: false })(sampleReport());
  await showReportScreens({ LineItem }, { report });
  const before = now();
  await press('Menu');
  await press('Mark line complete', 'switch');
  await press('Print in report', 'switch');
  expect(toast.mock.calls.map(([text]) => text)).toEqual([
    'Lines inside of a completed category cannot be marked as incomplete.',
    'Lines inside of a non printable category cannot be made printable.',
  ]);
  // Compares identity, not content: a refused switch must leave the very same document object,
  // with no edit made.
  expect(now()).toBe(before);

  // With the category printable again, the same press is accepted and turns off the line's own
  // flag.
  await meanwhile(setFields(ROOF, { is_printable: true }));
  await press('Print in report', 'switch');
  expect(findLine(now(), GUTTERS)?.is_printable).toBe(false);
});

test('the edit list renames and deletes', async () => {
  await showReportScreens({ EditCategory });
  await press('Edit Roof');
  type('Category name', 'Roofing');
  await press('SAVE');
  await closed();
  // The button carries the new name, so finding it also shows that the rename was drawn.
  await press('Delete Roofing');
  await press('Delete');
  // Deletion only marks the category: it stays in the document with its new name and `is_deleted`
  // 1.
  expect(findCategory(now(), ROOF)).toMatchObject({ prompt: 'Roofing', is_deleted: 1 });
  expect(screen.queryByText('Roofing')).toBeNull();
});

test('the lines of a category are renamed and deleted in one place', async () => {
  await showReportScreens({ EditLines }, { params: { at: ROOF } });
  // A function, so each check reads the lines as they are at that moment, deleted ones included.
  const names = () => findCategory(now(), ROOF)?.lines?.map((line) => [line.prompt, line.is_deleted]);
  expect(names()).toEqual([
    ['Shingles', 0],
    ['Gutters', 0],
  ]);
  await press('Edit Gutters');
  type('Line name', 'Gutters and downspouts');
  await press('SAVE');
  await closed();
  await press('Delete Shingles');
  await press('Delete');
  await closed();
  // The deleted line keeps its place in the document, and it is the screen that leaves it out.
  expect(names()).toEqual([
    ['Shingles', 1],
    ['Gutters and downspouts', 0],
  ]);
  expect(screen.queryByText('Shingles')).toBeNull();
});
