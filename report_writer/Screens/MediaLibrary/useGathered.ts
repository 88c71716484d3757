import { useMemo } from 'react';
import type { Report } from '../../document/types';
import { useDocument } from '../../store/hooks';

/** Walks the report once for each of its versions. A selector would do so at every action of the store. */
export function useGathered<T>(gather: (report: Report) => T): T {
  const report = useDocument((whole) => whole, Object.is);
  return useMemo(() => gather(report), [gather, report]);
}
