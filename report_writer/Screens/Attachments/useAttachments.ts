/*
 * Holds the state and actions behind the attachments screen: picking, naming, uploading, renaming
 * and deleting. Adding and renaming both open the naming sheet by setting `naming`, whose `save`
 * closure knows what to do with the typed title. All writes go through `run`, which closes the
 * sheet, shows the loader and turns a failure into a log entry and a toast. A picked file stays on
 * the device until it is refused or the sheet is closed, so that a failed upload can be tried
 * again.
 */
import { useState } from 'react';
import { notices } from '@/platform/notices';
import { pickers } from '@/platform/pickers';
import type { Picked } from '@/platform/pickers/types';
import type { ReportAttachment } from '../../document/types';
import { logFailure } from '../../foundation/errorLog';
import { deleteAttachment, updateAttachment } from '../../media/attachments';
import { UnlinkFile } from '../../media/folders';
import { NotStoredError } from '../../reports/documents';
import { useGuid } from '../../store/hooks';
import { saveAttachments } from '../../sync/send/saveAttachments';

const MOST_BYTES = 20_000_000;

/**
 * For each step: the lead-in of the log entry, the text of the toast and how long the toast stays.
 * The keys also serve as the names under which `run` logs a failure.
 */
const STEPS = {
  saveAttachments: ['save attechments error-------> ', 'Error Uploading File', 'short'],
  updateAttachment: [
    'Error updating file error-------> ',
    'Error updating file. Please try again later',
    'long',
  ],
  deleteAttachment: ['DeleteAttachment error-------> ', 'This change could not be saved.', 'long'],
} as const;

/**
 * Returns the text to show when a file is refused, or undefined when it may be used. "image/png"
 * and "application/pdf" pass the type check, "text/plain" does not. A file without a known size
 * counts as 0 bytes.
 */
function refusalOf({ type, size = 0 }: Picked): string | undefined {
  // A browser's file dialog lets any file through.
  if (!type.startsWith('image/') && type !== 'application/pdf') return 'The file format is invalid.';
  if (size > MOST_BYTES) return 'Selected file is larger than 2MB!';
}

/**
 * Yields undefined in three cases: nothing was picked, the file was refused, or picking failed.
 * The last two have already shown a toast, so the caller just stops.
 */
async function pickImage(): Promise<Picked | undefined> {
  try {
    const result = await pickers.document(['image/*', 'application/pdf']);
    // Thrown to the catch below, so a picker that reports an error and one that throws end in the
    // same log entry and toast.
    if (result.kind === 'error') throw new Error(result.code);
    const picked = result.kind === 'picked' ? result.files[0] : undefined;
    const refusal = picked && refusalOf(picked);
    if (!refusal) return picked;
    notices.toast(refusal, 'short');
    // A refused file is of no further use, so the picked copy is removed.
    await UnlinkFile(picked.url);
  } catch (error) {
    logFailure(error, '(RW) attachments', 'pickImage()', 'pick image error-------> ');
    notices.toast('Failed to pick file.', 'long');
  }
}

/** What the naming sheet is open for. */
interface Naming {
  fileName: string;
  title: string;
  save(title: string): void;
  /**
   * Gives up the picked file when the sheet is closed. Absent for a rename, which has no such
   * file.
   */
  drop?(): void;
  /** The upload has failed, perhaps for want of a connection: the question about that may come up over the sheet. */
  isRetry?: boolean;
}

/** The actions of the attachments screen. */
export function useAttachments() {
  const guid = useGuid();
  const [naming, setNaming] = useState<Naming>();
  const [isBusy, setBusy] = useState(false);

  /** False when it has failed and will not be tried again. */
  const run = async (step: keyof typeof STEPS, work: () => Promise<unknown>): Promise<boolean> => {
    // Clears the sheet without calling `drop`, because the upload about to start still needs the
    // picked file.
    setNaming(undefined);
    setBusy(true);
    // Three outcomes meet here. A NotStoredError gives undefined, any other error gives false, and
    // otherwise the work's own result stands.
    const result = await work().catch((error) => {
      // A failed write has been logged and shown already, and is tried again.
      if (error instanceof NotStoredError) return;
      const [leadIn, text, length] = STEPS[step];
      logFailure(error, '(RW) attachments', `${step}()`, leadIn);
      notices.toast(text, length);
      return false;
    });
    setBusy(false);
    // Only an explicit false counts as failure. Work that returns nothing, such as a rename, gives
    // undefined and so true.
    return result !== false;
  };

  // Opens the sheet for a picked file. It calls itself after a failed upload, with the text typed
  // last as the new starting title.
  const askForTitle = (picked: Picked, title: string, isRetry: boolean) =>
    setNaming({
      fileName: picked.name,
      title,
      isRetry,
      async save(typed) {
        const isSaved = await run('saveAttachments', async () => {
          const isTaken = await saveAttachments(guid, picked, typed);
          // An upload can fail without throwing. `run` shows no toast for a returned false, so it
          // is shown here.
          if (!isTaken) notices.toast('Error uploading file', 'long');
          return isTaken;
        });
        // Runs after `run` has cleared the sheet and the loader; opened any earlier, the sheet
        // would be cleared again.
        if (!isSaved) askForTitle(picked, typed, true);
      },
      drop: () => UnlinkFile(picked.url),
    });

  const add = async () => {
    const picked = await pickImage();
    if (picked) askForTitle(picked, '', false);
  };

  const rename = ({ id, name, description }: ReportAttachment) =>
    setNaming({
      fileName: name ?? '',
      title: description ?? '',
      save: (title) =>
        run('updateAttachment', async () => {
          // The success toast follows the awaited write inside the work, so a write that throws
          // skips it.
          await updateAttachment(guid, id, title);
          notices.toast('File updated', 'long');
        }),
    });

  const askToDelete = ({ id, name }: ReportAttachment) => {
    // Nothing is deleted until the alert's Delete button calls this.
    const onPress = () =>
      run('deleteAttachment', async () => {
        await deleteAttachment(guid, id);
        notices.toast('Attachment removed', 'short');
      });
    notices.alert('Are you sure you want to delete this file ?', name ?? '', [
      { text: 'Cancel', style: 'cancel' },
      { text: 'Delete', style: 'destructive', onPress },
    ]);
  };

  const closeNaming = () => {
    // Must come before the state is cleared. For an upload it removes the picked file; for a
    // rename there is nothing to drop.
    naming?.drop?.();
    setNaming(undefined);
  };

  return { naming, closeNaming, isBusy, add, rename, askToDelete };
}
