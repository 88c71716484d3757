/*
 * Lets the user gather entries of the report's library and puts copies of them at one target. A
 * press on a cell makes the copy at once and keeps it under the entry's key, and a second press
 * drops it. Saving places the gathered copies and queues their uploads in a single edit. The grid
 * stays as it was at mount, while checks against the target read the newest document.
 */
import { useState } from 'react';
import { notices } from '@/platform/notices';
import { isUploaded, mediaOf } from '../../document/media/items';
import type { MediaTarget } from '../../document/media/targets';
import { placeCopies } from '../../document/mediaLibrary/changes';
import { type LibraryEntry, libraryOf, mediaKey } from '../../document/mediaLibrary/entries';
import type { MediaItem } from '../../document/types';
import { copyFromLibrary } from '../../media/libraryCopies';
import { rowOf } from '../../media/rowOf';
import { queueUpload } from '../../media/uploadQueue';
import { SaveRecentFile } from '../../store/actions';
import { documentOf, useEdit, useGuid, useReportStore } from '../../store/hooks';
import { PlainColorButton } from '../buttons/buttons';
import { CustomModalSmall } from '../modals/CustomModal';
import { ReportMedias } from './ReportMedias';

/** Places photos and videos of the report's library at a target. It shows while it is mounted. */
export function AddMediaLibrary({ target, onClose }: { target: MediaTarget; onClose: () => void }) {
  const guid = useGuid();
  const store = useReportStore();
  const edit = useEdit('AddMediaLibrary, saveAddMedias');
  // Read at each call and not at render, because the document may change while a copy or a write
  // is awaited.
  const newest = () => documentOf(store.getState());
  // Gathered once: a pull must not move the cells under the inspector's finger.
  const [entries] = useState(() => libraryOf(newest()));
  // Kept in the order of choosing, which is also the order in which the copies are handed to
  // `placeCopies`.
  const [chosen, setChosen] = useState<{ key: string; copy: MediaItem }[]>([]);
  const [isSaving, setSaving] = useState(false);

  // Copying takes time, so two quick presses on one cell can both get past the first check.
  // `others` removes the key before the copy is added, so an entry is still held once. The updater
  // form matters too: other entries may have been chosen during the wait.
  const addMedia = async (entry: LibraryEntry) => {
    const { key, item } = entry;
    const others = (list: typeof chosen) => list.filter((one) => one.key !== key);
    if (chosen.some((one) => one.key === key)) return setChosen(others);
    if (mediaOf(newest(), target).some((placed) => mediaKey(placed) === mediaKey(item)))
      return notices.toast('Media already added.', 'short');
    const copy = await copyFromLibrary(guid, entry);
    if (copy) setChosen((list) => [...others(list), { key, copy }]);
    else notices.toast('File Not found', 'long');
  };

  const saveAddMedias = async () => {
    const copies = chosen.map(({ copy }) => copy);
    // A copy that is already uploaded is placed without a row, so it is not sent again.
    const rows = copies
      .filter((copy) => !isUploaded(copy))
      .map((copy) => queueUpload(rowOf(newest(), target, copy)));
    setSaving(true);
    // All copies go in by one change, so finding the first stands for all. If it is not found, the
    // dialog stays open with the choices kept and the button free for another try.
    await edit(placeCopies(target, copies), rows);
    // After a failed write the copies are in the report too: `editDocument` keeps them in memory and writes them
    // later.
    if (!mediaOf(newest(), target).some(({ id }) => id === copies[0]?.id)) return setSaving(false);
    store.dispatch(SaveRecentFile(copies.map(({ id }) => id)));
    onClose();
  };

  return (
    <CustomModalSmall
      isVisible
      fill
      title="REPORT MEDIA LIBRARY"
      onClose={onClose}
      footer={
        <PlainColorButton
          name={`ADD ( ${chosen.length} )`}
          disabled={chosen.length === 0}
          loading={isSaving}
          onItemClick={saveAddMedias}
        />
      }
    >
      <ReportMedias
        entries={entries}
        numColumns={2}
        selectedFilter="Unused"
        selectedData={chosen.map(({ key }) => key)}
        onPress={addMedia}
      />
    </CustomModalSmall>
  );
}
