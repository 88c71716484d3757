import { companyOfReports, countUnsentReports, stopReportSync } from '@field-app/report-writer/sync';
import { removeDetailSnapshots } from '@/calendar/keepDetailSnapshots';
import { endSessionWork } from '@/database/sessionWork';
import { displayLoader } from '@/foundation/actions';
import { ask } from '@/foundation/ask';
import { logError } from '@/foundation/logger';
import { files } from '@/platform/files';
import {
  emptyLocalCopy,
  fetchUnsentChanges,
  noteOwnerOfLocalCopy,
  ownerOfLocalCopy,
} from '@/session/localCopy';
import type { AppThunk } from '@/store/thunks';
import { syncDatabase } from '@/sync/syncDatabase';
import { clearLocalDBOfRW } from './clearLocalDBOfRW';

const askToDiscard = (count: number, companyKey: string): Promise<boolean> => {
  const changes = count === 1 ? '1 change' : `${count} changes`;
  return ask(
    'Discard unsent changes?',
    `This device holds ${changes} made for ${companyKey} that never reached the office. To send them, go back and log in to ${companyKey}.`,
    [
      { text: 'Go back', style: 'cancel' },
      { text: 'Discard them', style: 'destructive', agrees: true },
    ],
  );
};

/**
 * Makes the phone's copy that of a company, which empties it when it belongs to another one. Gives false when
 * the user rather keeps changes that were never sent; nothing has changed then.
 */
export const takeOverLocalCopy =
  (companyKey: string): AppThunk<Promise<boolean>> =>
  async (dispatch) => {
    // An old install may have noted the company only with its reports. The next report sync would delete them unasked.
    const known = (await ownerOfLocalCopy()) ?? (await companyOfReports());
    if (known && known !== companyKey) {
      await Promise.all([syncDatabase.stop(), endSessionWork(), stopReportSync()]);
      const unsent = (await fetchUnsentChanges()).length + (await countUnsentReports());
      if (unsent > 0) {
        dispatch(displayLoader(false));
        if (!(await askToDiscard(unsent, known))) return false;
        dispatch(displayLoader(true));
      }
      // The database last: it says whose the rest is, should the app be closed in between.
      await clearLocalDBOfRW(true);
      await removeDetailSnapshots();
      // Opened reports and agreements. One that can't be removed must not keep the user from logging in.
      await files
        .remove(files.downloads)
        .catch((error) => logError(`Removing the downloads failed: ${error}`));
      await emptyLocalCopy(known);
    }
    await noteOwnerOfLocalCopy(companyKey);
    return true;
  };
