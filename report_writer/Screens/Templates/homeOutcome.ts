/** What the home screen does when the device has no report for the order. */
export type HomeOutcome = 'opened' | 'empty' | 'failed' | 'needsConnection';

/**
 * `found` is the service's answer, or 'offline' when it was not asked. When the order is known to have a report, a
 * missing answer is never taken for "none": the inspector would start a second report over it.
 */
export function homeOutcome(found: 'loaded' | 'none' | 'failed' | 'offline', isKnown: boolean): HomeOutcome {
  if (found === 'loaded') return 'opened';
  if (found === 'none' || !isKnown) return 'empty';
  return found === 'offline' ? 'needsConnection' : 'failed';
}
