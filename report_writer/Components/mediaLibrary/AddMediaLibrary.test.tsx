/*
 * Drives the mounted library dialog by role and label, the way a user or a screen reader would.
 * One long test builds a report whose photos differ in file, place and upload state, then picks,
 * saves and reopens. The steps depend on each other: the photo chosen in the first is saved in the
 * second, and the third opens the library again over the changed report. Results are read from the
 * notices, the document in memory and the upload table.
 */
import { configure, fireEvent, screen, waitFor } from '@testing-library/react';
import type { ReactElement } from 'react';
import { expect, test, vi } from 'vitest';
import { files } from '@/platform/files';
import { currentNotices } from '@/platform/notices';
import { showReportScreens } from '../../../tests/support/reportScreen';
import { GUID, GUTTERS, photo, SHINGLES, sampleReport } from '../../../tests/support/sampleReport';
import { runStatements } from '../../database/db';
import { inTurn } from '../../document/change';
import { mediaOf, placeMedia } from '../../document/media/items';
import type { MediaTarget } from '../../document/media/targets';
import type { Report } from '../../document/types';
import { orderFile } from '../../media/folders';
import { LIBRARY } from '../../media/placeNew';
import { queueUpload, readUploads } from '../../media/uploadQueue';
import { peekDocument } from '../../reports/documents';
import { AddMediaButtons } from '../media/AddMediaButtons';

// Nothing has a size here, so the real list would draw no cell and no menu would open.
vi.mock('../modals/useAnchor', () => ({
  useAnchor: (isOpen: boolean) => ({
    box: isOpen ? { x: 0, y: 0, width: 200, height: 45 } : undefined,
    window: { width: 390, height: 844 },
    keyboardHeight: 0,
  }),
}));
// Draws all the items at once and passes on just `item` and `index`, the two values that
// `renderCell` reads.
vi.mock('@shopify/flash-list', () => ({
  FlashList: (list: { data: { key: string }[]; renderItem(cell: object): ReactElement }) =>
    list.data.map((item, index) => <div key={item.key}>{list.renderItem({ item, index })}</div>),
}));
// One wait may take 15 seconds, well under the 60 of the whole test, so a stuck query fails with
// its own message first.
configure({ asyncUtilTimeout: 15_000 });
vi.setConfig({ testTimeout: 60_000 });

const LINE: MediaTarget = { type: 'details', at: SHINGLES };
const Reportwriter = () => <AddMediaButtons target={LINE} />;
const press = async (role: string, name: string | RegExp) =>
  fireEvent.click(await screen.findByRole(role, { name }));
const toasted = (text: string) => waitFor(() => expect(JSON.stringify(currentNotices())).toContain(text));

test('a photo that waits is placed with its own file and row; one that is missing, or there already, is not', async () => {
  const newUrl = orderFile(GUID, 'waits.jpg');
  // This file does exist on disk, yet picking the photo that points to it must end in 'File Not
  // found'.
  const outside = `${files.documents}/secret.db`;
  await Promise.all([files.writeText(newUrl, 'photo'), files.writeText(outside, 'secret')]);
  const named = (id: string, more = {}) => photo(id, { description: id, ...more });
  // The filled `onlineUrl` is there to be cleared: the placed copy must come out with an empty one
  // and count as offline.
  const waits = named('waits', { newUrl, onlineUrl: 'up/old-edit.jpg' });
  // 'there' is put on the target line first, so the copy that is added later stands at index 1.
  const report = inTurn(
    placeMedia(LIBRARY, [waits, named('missing', { newUrl: outside })]),
    placeMedia(LINE, [named('there')]),
    placeMedia({ type: 'details', at: GUTTERS }, [named('stuck')]),
  )(sampleReport());
  await showReportScreens({ Reportwriter }, { report });
  // The update has no condition and so must come after both inserts. A `retryCount` of 1 is what
  // `useFailedUploads` takes for a failure.
  await runStatements([
    queueUpload({ guid: GUID, item: waits, mediatype: 'RML' }),
    queueUpload({ guid: GUID, item: named('stuck'), mediatype: 'details' }),
    { sql: 'UPDATE uploadMedia SET retryCount = 1', args: [] },
  ]);

  // 'waits' is offered in spite of its failed upload because it is one of the library's own files.
  await press('button', 'Library');
  await press('checkbox', /waits, upload failed/);
  await screen.findByRole('button', { name: 'ADD ( 1 )' });
  await press('checkbox', /missing/);
  await toasted('File Not found');

  // Another kind redraws the grid, but the choice must survive, as the dialog holds it and the
  // grid does not.
  await press('radio', 'Images');
  await screen.findByRole('checkbox', { name: /waits/, checked: true });
  await press('button', 'ADD ( 1 )');
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  const copy = mediaOf(peekDocument(GUID) as Report, LINE)[1];
  expect(copy).toMatchObject({ uuid: waits.uuid, online: 'offline', onlineUrl: '', newUrl });
  // The first two rows are the ones queued above. The new row is keyed by the copy's `id`, while
  // the copy's own `uuid` is still that of the photo it was made from.
  expect((await readUploads()).slice(2)).toMatchObject([
    { uuid: copy?.id, mediatype: 'details', line_id: SHINGLES.line },
  ]);

  // The reopened dialog starts on 'Unused' again. Under 'Used', 'there' is refused since the
  // target has it, and 'stuck' is left out since it is a placed photo with a failed upload.
  await press('button', 'Library');
  await press('combobox', 'Filter: Unused');
  await press('option', 'Used');
  await press('checkbox', /there/);
  await toasted('Media already added.');
  await waitFor(() => expect(screen.queryByRole('checkbox', { name: /stuck/ })).toBeNull());
});
