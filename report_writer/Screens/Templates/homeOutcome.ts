/** What the home screen does when the device has no report for the order. */
export type HomeOutcome = 'opened' | 'empty' | 'failed' | 'needsConnection';

/**
 * `found` is the service's answer, or 'offline' when it was not asked. When the order is known to have a report, a
 * missing answer is never taken for "none": the inspector would start a second report over it.
 */
export function homeOutcome(
  found: 'loaded' | 'none' | 'failed' | 'offline',
  create_rw?: number,
): HomeOutcome {
  if (found === 'loaded') return 'opened';
  if (found === 'none' || !Number(create_rw)) return 'empty';
  return found === 'offline' ? 'needsConnection' : 'failed';
}
