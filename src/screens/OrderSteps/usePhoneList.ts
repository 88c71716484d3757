import { useEffect, useState } from 'react';

/** A list of the phone's copy once it is read; nothing before that, after a failure, or when it is not wanted. */
export function usePhoneList<Entry>(read: () => Promise<Entry[]>, isWanted = true): Entry[] | undefined {
  const [list, setList] = useState<Entry[]>();
  useEffect(() => {
    // The database logs its own failures.
    if (isWanted) read().then(setList, () => undefined);
  }, [read, isWanted]);
  return list;
}
