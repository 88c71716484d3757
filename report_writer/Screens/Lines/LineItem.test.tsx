/*
 * Drives the category and line screens through their accessible roles and compares the outcome
 * with the report on disk, the drawn dialogs and the navigation state. Edits from elsewhere are
 * imitated by calling editDocument directly while the screens stay mounted. Opening the choices,
 * reading the stored answer and showing the roof category are shared helpers.
 */
import { act, fireEvent, screen, within } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { showReportScreens } from '../../../tests/support/reportScreen';
import { GUID, SHINGLES } from '../../../tests/support/sampleReport';
import { reportOnDisk } from '../../../tests/support/storedReport';
import { setFields } from '../../document/categories/changes';
import { findControl } from '../../document/find';
import { lineCard } from '../../document/lines/lineCard';
import { AddDescription, addOption } from '../../document/lines/options';
import { editDocument } from '../../reports/documents';
import { LineItemDetails } from '../LineDetails/LineItemDetails';
import { LineItem } from './LineItem';

// Spy mode keeps the real lineCard working and records its calls, from which the first test tells
// which cards were drawn.
vi.mock('../../document/lines/lineCard', { spy: true });

const DESCRIPTION = { type: 'Description' };
const press = (role: string, name: string | RegExp) => fireEvent.click(screen.getByRole(role, { name }));
const showRoof = () =>
  showReportScreens(
    { LineItem, LineItemDetails },
    { params: { at: { template: 'Home', category: 'Roof' } } },
  );
/**
 * The group is the card's frame, labelled with the line's name. The button's label grows to
 * "Description: Slate" once there is an answer, so the pattern is anchored at its start alone.
 */
const openChoices = () =>
  fireEvent.click(
    within(screen.getByRole('group', { name: 'Shingles' })).getByRole('button', { name: /^Description/ }),
  );
/**
 * Reads the disk, not the store, so a tap shows up here after it has been saved; that is why the
 * tests poll it.
 */
const stored = async () => findControl((await reportOnDisk(GUID)).report, SHINGLES, DESCRIPTION)?.data;

test('the choices write only what was tapped, over what came meanwhile; one card draws again', async () => {
  await showRoof();
  openChoices();
  press('button', 'Close');
  expect((await reportOnDisk(GUID)).isEdited).toBe(false);

  // Forgets the draws made so far, so the later check sees just those caused by the answer.
  vi.mocked(lineCard).mockClear();
  openChoices();
  press('checkbox', 'Slate');
  expect(screen.queryByRole('dialog')).toBeNull();
  await expect.poll(stored).toEqual(['Slate']);
  expect(vi.mocked(lineCard).mock.calls.map(([line]) => line.uuid)).toEqual(['Shingles']);

  // Asphalt is ticked but not yet written when Tile arrives from outside, so the disk holds Slate
  // and Tile. Closing must add Asphalt to that newer list, not write back the list as it stood at
  // opening.
  openChoices();
  press('checkbox', 'Asphalt');
  await act(() => editDocument(GUID, AddDescription(SHINGLES, DESCRIPTION, [addOption('Tile')])));
  expect(await stored()).toEqual(['Slate', 'Tile']);
  press('button', 'Close');
  await expect.poll(stored).toEqual(['Slate', 'Tile', 'Asphalt']);
});

test('a request for a new comment is served once, and the crumb leads back to the one line list', async () => {
  const { navigation } = await showRoof();
  act(() => navigation.navigate('LineItemDetails', { at: SHINGLES, action: 'new' }));
  expect(screen.getByRole('dialog', { name: 'Add comment' })).toBeTruthy();
  press('button', 'Close');
  // Ticking a comment changes the line and draws the screen again, which must not serve the "new"
  // request a second time.
  press('checkbox', 'Moss');
  await screen.findByText('Add a comment rating');
  expect(screen.queryByRole('dialog')).toBeNull();

  press('button', 'Next: Gutters');
  press('button', 'Roof');
  // One route proves that the crumb went back to the existing list and didn't push a second one.
  expect(navigation.getRootState()?.routes.map(({ name }) => name)).toEqual(['LineItem']);
});

test('a line that a colleague deletes says so while it is open', async () => {
  const { navigation } = await showRoof();
  act(() => navigation.navigate('LineItemDetails', { at: SHINGLES }));
  const note = () => screen.queryByText(/^This line was deleted/);
  expect(note()).toBeNull();
  await act(() => editDocument(GUID, setFields(SHINGLES, { is_deleted: 1 })));
  expect(note()).toBeTruthy();
});
