import { useEffect, useState } from 'react';

/** A list from the phone's database; undefined until it is read, after a failure, and while `isWanted` is false. */
export function usePhoneList<Entry>(read: () => Promise<Entry[]>, isWanted = true): Entry[] | undefined {
  const [list, setList] = useState<Entry[]>();
  useEffect(() => {
    // The database logs its own failures.
    if (isWanted) read().then(setList, () => undefined);
  }, [read, isWanted]);
  return list;
}
