/*
 * Handles taps on a media item and its caption, and supplies the popups they need. Three pieces of
 * state each stand for one popup: the item being captioned, the edited item awaiting a choice, and
 * the running download. An item that was edited before first offers to continue or to restore the
 * original, while others go straight to the editor. The editor needs a file on the device, so
 * `openEditor` downloads a missing one first.
 */
import { useState } from 'react';
import { notices } from '@/platform/notices';
import { changeMedia, isVideo } from '../../document/media/items';
import type { MediaTarget } from '../../document/media/targets';
import type { MediaItem } from '../../document/types';
import { logFailure } from '../../foundation/errorLog';
import { type ItemPlace, RevertFile } from '../../media/edits';
import { CheckLocalFile, DownloadFile } from '../../media/localFiles';
import { useReportNavigation } from '../../navigation/hooks';
import { NotStoredError } from '../../reports/documents';
import { useEdit } from '../../store/hooks';
import { DescriptionPopup } from './DescriptionPopup';
import { announce } from './mediaTexts';
import { OptionSheet } from './OptionSheet';
import { useMediaHome } from './useMediaUrl';
import { EditorLoading } from './waitCovers';

/**
 * A false result means there was no original to go back to, and the user is told so. Errors end
 * here, because the caller does not wait for the result.
 */
async function RevertFiles(place: ItemPlace): Promise<void> {
  try {
    if (await RevertFile(place)) announce(place.target, 'File Reverted.');
    else notices.toast('The original is not on this device.', 'long');
  } catch (error) {
    // This error ends quietly, with neither a log entry nor a notice from here.
    if (error instanceof NotStoredError) return;
    logFailure(error, '(RW) EditMediaFile', 'EditmediaFile-->RevertFiles()', 'RevertFiles error  ===> ');
    notices.toast('This change could not be saved.', 'long');
  }
}

/** What a tap on an item and on its caption does. Draw `sheets` anywhere. */
export function useMediaEdit(target: MediaTarget) {
  const navigation = useReportNavigation();
  const home = useMediaHome();
  const edit = useEdit('Media, UpdateFileDescription');
  const [captioned, editCaption] = useState<MediaItem>();
  const [chosen, setChosen] = useState<MediaItem>();
  const [download, setDownload] = useState<AbortController>();

  const openEditor = async (item: MediaItem) => {
    let file = await CheckLocalFile(home, item);
    if (!file.status) {
      // The controller doubles as the sign that a download is running: while it is in state, the
      // cover shows, and "Cancel" aborts through it.
      const running = new AbortController();
      setDownload(running);
      file = await DownloadFile(home, item, running.signal);
      setDownload(undefined);
    }
    // A download takes time, and the user may have gone to another screen meanwhile. The editor
    // must not open on top of that one.
    if (file.status && navigation.isFocused())
      navigation.navigate('EditMedia', { target, id: item.id, file: file.url });
  };

  const editItem = (item: MediaItem) => (item.edited ? setChosen(item) : void openEditor(item));

  const saveCaption = async (id: string, description: string) => {
    // The popup closes before the edit is awaited. The toast waits for the edit and comes only if
    // it succeeded.
    editCaption(undefined);
    if (await edit(changeMedia(target, id, (item) => ({ ...item, description }))))
      announce(target, 'Caption Updated');
  };

  const sheets = (
    <>
      {captioned && (
        <DescriptionPopup
          caption={captioned.description ?? ''}
          onSubmit={(caption) => void saveCaption(captioned.id, caption)}
          onClose={() => editCaption(undefined)}
        />
      )}
      {chosen && (
        <OptionSheet
          onClose={() => setChosen(undefined)}
          options={[
            ['MaterialCommunityIcons/pencil', 'Continue to edit', () => void openEditor(chosen)],
            [
              'MaterialIcons/undo',
              isVideo(chosen) ? 'Restore to Original Video' : 'Restore to Original Image',
              () => void RevertFiles({ guid: home.guid, target, id: chosen.id }),
            ],
          ]}
        />
      )}
      {download && <EditorLoading onCancel={() => download.abort()} />}
    </>
  );
  return { editItem, editCaption, sheets };
}
