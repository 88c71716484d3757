import { notices } from '@/platform/notices';
import { logFailure, messageOf } from '../../foundation/errorLog';
import { NotStoredError } from '../../reports/documents';

/** For a set-up, an addition or an import of which nothing was saved. The sheet stays, with its choices. */
export function setUpFailed(error: unknown, fileName: string, methodName: string): void {
  logFailure(error, fileName, methodName);
  notices.alert('Create Template Failed', messageOf(error), [{ text: 'Close' }]);
}

/** A change whose write failed is in the report all the same, and is written again. */
export const unlessKept = (error: unknown) => {
  if (!(error instanceof NotStoredError)) throw error;
};
