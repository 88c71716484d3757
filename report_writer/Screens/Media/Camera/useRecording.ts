/*
 * Keeps the running recording and its time in state; `watch` starts both, and the end of the
 * recording clears them.
 */
import { useEffect, useState } from 'react';
import type { Recording } from '@/platform/CameraView/types';
import { LONGEST_RECORDING_S } from './cameraRules';

/** Times a recording, and stops it at its longest. */
export function useRecording() {
  const [recording, setRecording] = useState<Recording>();
  const [seconds, setSeconds] = useState(0);
  useEffect(() => {
    if (!recording) return;
    const start = Date.now();
    const timer = setInterval(() => {
      // Measured from the clock, so late ticks lose no time. The cap makes the comparison below
      // hold even when a tick jumps from 118 to 120.
      const elapsed = Math.min(Math.round((Date.now() - start) / 1000), LONGEST_RECORDING_S);
      setSeconds(elapsed);
      if (elapsed === LONGEST_RECORDING_S) recording.stop();
    }, 1000);
    return () => {
      clearInterval(timer);
      setSeconds(0);
    };
  }, [recording]);

  /** Gives its file, however it ends. */
  const watch = (started: Recording) => {
    setRecording(started);
    return started.finished.finally(() => setRecording(undefined));
  };
  return { recording, seconds, watch };
}
