import { useNavigation } from '@react-navigation/native';
import { useEffect, useRef, useState } from 'react';
import { INSPECTION_DETAILS_SCREEN } from '@/foundation/constants/routeNames';
import { logError } from '@/foundation/logger';
import type { Navigation } from '@/navigation/moves';
import { type ReportUpload, uploadReport } from '@/orders/documents/reportUpload';
import { notDone, TRY_AGAIN } from '@/orders/outcome';
import type { ShownOrder } from '@/orders/requests/officeOrderId';
import { files } from '@/platform/files';
import { listeners } from '@/platform/listeners';
import { notices } from '@/platform/notices';
import type { Picked } from '@/platform/pickers/types';
import { refreshOrder } from '@/store/orders/refreshOrder';
import { useAppDispatch } from '@/store/selectors';

const ends = listeners<[]>();

/**
 * Subscribes to the end of uploads that have, or may have, added a report. The page that started one may be closed by
 * then.
 */
export const onUploadEnded = ends.add;

/**
 * The upload that the page starts. It continues when the back arrow closes the page; only "Discard Changes" aborts
 * it.
 */
export function useReportUpload(order: ShownOrder, file: Picked | undefined) {
  const dispatch = useAppDispatch();
  const navigation = useNavigation<Navigation>();
  const running = useRef<{ abort: AbortController; ended: Promise<void> }>(undefined);
  /** The fraction that is sent; unset while nothing runs. */
  const [progress, setProgress] = useState<number>();
  const [problem, setProblem] = useState('');

  // Not `isFocused`: behind another tab the page is still open, and must close after the upload, or it would offer
  // the same file again.
  const isOpen = useRef(false);
  useEffect(() => {
    isOpen.current = true;
    const stop = navigation.addListener('beforeRemove', ({ data: { action } }) => {
      isOpen.current = false;
      if ((action.payload as { name?: string })?.name === INSPECTION_DETAILS_SCREEN)
        running.current?.abort.abort();
    });
    return () => {
      isOpen.current = false;
      stop();
    };
  }, [navigation]);

  // The picked file is a temporary copy. It is deleted when neither the page nor an upload needs it.
  const url = file?.url;
  useEffect(() => {
    if (!url) return;
    return () => {
      Promise.resolve(running.current?.ended)
        .then(() => files.remove(url))
        .catch((error) => logError(`A picked report could not be removed: ${error}`));
    };
  }, [url]);

  async function send(upload: ReportUpload, signal: AbortSignal) {
    const onProgress = (sent: number, expected: number) => setProgress(expected > 0 ? sent / expected : 0);
    const { success, message, unanswered } = await uploadReport(order, {
      ...upload,
      onProgress,
      signal,
    }).catch((error) => {
      logError(`in uploadReport: ${error}`);
      return notDone(TRY_AGAIN);
    });
    running.current = undefined;
    setProgress(undefined);
    if (success || unanswered) ends.tell();
    // An upload completes the inspection.
    if (success) void dispatch(refreshOrder(order.id));
    if (signal.aborted) return;
    if (success) return isOpen.current ? navigation.goBack() : undefined;
    setProblem(message);
    if (!navigation.isFocused()) notices.alert('Upload Report', message);
  }

  return {
    progress,
    problem,
    clearProblem: () => setProblem(''),
    start(upload: ReportUpload) {
      if (running.current) return;
      const abort = new AbortController();
      setProblem('');
      setProgress(0);
      running.current = { abort, ended: send(upload, abort.signal) };
    },
  };
}
