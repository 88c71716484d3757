import { useEffect, useState } from 'react';
import type { Place } from '../document/find';
import { findMasterLine, type MasterLine } from '../library/masterLines';
import { documentOf, useReportStore } from './hooks';

/** The master of a category or line: `undefined` while it is read, null when there is none. */
export function useMasterLine({ template, category, line }: Place): MasterLine | null | undefined {
  const store = useReportStore();
  const [found, setFound] = useState<MasterLine | null>();
  useEffect(() => {
    void findMasterLine(documentOf(store.getState()), { template, category, line }).then((master) =>
      setFound(master ?? null),
    );
  }, [store, template, category, line]);
  return found;
}
