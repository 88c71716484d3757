/*
 * Checks what saving does to input and to the report: typed input survives a failed write, an edit
 * from elsewhere is kept beside the user's own, and SAVE without input changes nothing. The tests
 * show the screens over a stored sample report, drive them by their visible texts and labels, and
 * read the report back from storage. A failure is brought about by making the database call reject
 * for the length of one press.
 */
import { act, fireEvent, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { showReportScreens } from '../../../tests/support/reportScreen';
import { GUID, SHINGLES } from '../../../tests/support/sampleReport';
import { reportOnDisk } from '../../../tests/support/storedReport';
import * as db from '../../database/db';
import { findControl, findLine, live } from '../../document/find';
import { AddDescription, chooseOption, optionKey } from '../../document/lines/options';
import { editDocument } from '../../reports/documents';
import { AddComment } from '../LineDetails/AddComment';
import { CommentDetails } from './CommentDetails';
import { EditMaterial } from './EditMaterial';
import { InformationEditor } from './InformationEditor';
import { LocationSelection } from './LocationSelection';
import { Nameplate } from './Nameplate';

vi.mock('@/platform/WebPage', () => ({ WebPage: () => null }));
// Brings the database call back even if a test stops before failToSave restores it.
afterEach(() => void vi.restoreAllMocks());

/**
 * The screen that the editors return to; only its route name matters.
 */
const LineItemDetails = () => null;
const which = { type: 'Description' };
const params = { at: SHINGLES };
/**
 * If the text occurs more than once, the last match in document order is pressed.
 */
const press = (name: string) => fireEvent.click(screen.getAllByText(name).at(-1)!);
const field = (name: string) => screen.getByRole<HTMLInputElement>('textbox', { name });
const type = (name: string, value: string) => fireEvent.change(field(name), { target: { value } });
const stored = async () => (await reportOnDisk(GUID)).report;

/** Presses SAVE while the disk is full, and waits until it can be pressed again. */
async function failToSave() {
  // Has to be in place before the press, which may start the write at once.
  const write = vi.spyOn(db, 'runStatements').mockRejectedValue(new Error('The disk is full'));
  press('SAVE');
  await vi.waitFor(() => expect(write).toHaveBeenCalled());
  // One turn of the event loop inside act lets the rejected save settle and the button leave its
  // loading state.
  await act(() => new Promise((resolve) => setTimeout(resolve)));
  write.mockRestore();
}

test('the options’ editor keeps its input after a failed write, and a colleague’s tick that came meanwhile', async () => {
  const { navigation } = await showReportScreens({ LineItemDetails, EditMaterial }, { params });
  const route = () => navigation.getCurrentRoute()?.name;
  act(() => navigation.navigate('EditMaterial', { ...params, which }));
  press('Add new');
  type('Description', 'Tile');
  press('DONE');
  // Read before the outside edit, which needs the option's key to tick it.
  const slate = findControl(await stored(), SHINGLES, which)!.values!.find(({ value }) => value === 'Slate')!;
  await act(() =>
    editDocument(GUID, AddDescription(SHINGLES, which, [chooseOption(optionKey(slate), true)])),
  );

  await failToSave();
  expect(route()).toBe('EditMaterial');
  press('SAVE');
  await expect.poll(route).toBe('LineItemDetails');
  const { values, data } = findControl(await stored(), SHINGLES, which)!;
  // Slate was ticked by the edit made outside the open editor and Tile was added inside it. Both
  // must be chosen, so neither write may replace the other's result.
  expect(data).toEqual(['Slate', 'Tile']);
  expect(live(values).map(({ value }) => value)).toEqual(['Asphalt', 'Slate', 'Tile']);
}, 30_000);

test('SAVE without input only leaves: an empty answer would replace a colleague’s', async () => {
  const editors = { LocationSelection, InformationEditor, Nameplate, CommentDetails };
  const { navigation } = await showReportScreens({ LineItemDetails, ...editors }, { params });
  const route = () => navigation.getCurrentRoute()?.name;
  const before = await stored();
  const comment = { at: { ...SHINGLES, comment: 'Moss' } };
  for (const name of ['LocationSelection', 'InformationEditor', 'Nameplate', 'CommentDetails'] as const) {
    act(() => navigation.navigate(name, name === 'CommentDetails' ? comment : params));
    press('SAVE');
    // Waits until the editor has left before the next one is opened.
    await expect.poll(route).toBe('LineItemDetails');
  }
  // Compares the whole report, so a stray write to another field would fail the test too.
  expect(await stored()).toEqual(before);
}, 30_000);

const onClose = vi.fn();
const NewComment = () => <AddComment at={SHINGLES} onAdded={vi.fn()} onClose={onClose} />;

test('a new comment stays in its sheet after a failed write; then the report has it once', async () => {
  await showReportScreens({ LineItemDetails: NewComment });
  type('Title', 'Loose');
  await failToSave();
  expect(onClose).not.toHaveBeenCalled();

  // Builds on what the sheet still holds: only if "Loose" survived the failure does the title
  // become "Loose ridge".
  type('Title', `${field('Title').value} ridge`);
  press('SAVE');
  await vi.waitFor(() => expect(onClose).toHaveBeenCalled());
  const titles = live(findLine(await stored(), SHINGLES)?.comments).map(({ prompt }) => prompt);
  // The prefix would also catch a "Loose" left behind by the failed attempt, so a single match
  // shows that there is no duplicate.
  expect(titles.filter((title) => title?.startsWith('Loose'))).toEqual(['Loose ridge']);
}, 30_000);
