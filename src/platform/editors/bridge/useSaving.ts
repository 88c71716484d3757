import { useEffect, useState } from 'react';
import type { WritePart } from '../../files/types';
import { type OnProgress, writerOf } from './pieces';
import type { Bridge } from './types';

export interface ExportJob {
  write: WritePart;
  signal: AbortSignal;
  onProgress: OnProgress;
}

/** Runs an export and saves its result through the app. After a failure or a cancel the user can go on editing. */
export function useSaving(bridge: Bridge) {
  const [running, setRunning] = useState<AbortController>();
  // Undefined while the export can't be cancelled: before its first progress, and while the app stores the result.
  const [share, setShare] = useState<number>();
  useEffect(() => () => running?.abort(), [running]);

  async function run(extension: string, exportTo: (job: ExportJob) => Promise<void>, signal: AbortSignal) {
    await bridge.beginResult(extension);
    await exportTo({
      write: writerOf(bridge),
      signal,
      onProgress: (now) => setShare(Math.floor(now * 100) / 100),
    });
    if (signal.aborted) throw new Error('The export was cancelled');
    setShare(undefined);
    await bridge.saveResult();
  }

  function save(extension: string, exportTo: (job: ExportJob) => Promise<void>) {
    const controller = new AbortController();
    setRunning(controller);
    setShare(undefined);
    void run(extension, exportTo, controller.signal)
      .catch(async (error) => {
        await bridge.dropResult();
        if (!controller.signal.aborted) await bridge.reportFailure('Edit failed.', String(error));
      })
      .finally(() => setRunning(undefined));
  }

  const cancel = share === undefined ? undefined : () => running?.abort();
  return { save, wait: running && { text: 'Saving', share, cancel } };
}
